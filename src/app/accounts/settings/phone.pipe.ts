/*
 * Cuts at fixed positions without checking the length, so "12345" becomes "(123) 45-".
 */
import { Pipe, type PipeTransform } from '@angular/core';

/** Writes "2345678901" as "(234) 567-8901". */
@Pipe({ name: 'phone' })
export class PhonePipe implements PipeTransform {
  transform(digits: string): string {
    return `(${digits.slice(0, 3)}) ${digits.slice(3, 6)}-${digits.slice(6)}`;
  }
}
