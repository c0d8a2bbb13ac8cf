import {
  Directive,
  ElementRef,
  Injector,
  OnChanges,
  OnInit,
  afterNextRender,
  inject,
  input,
} from '@angular/core';
import { AbstractControl, NG_VALIDATORS, NgControl, ValidationErrors, Validator } from '@angular/forms';

const patterns: Record<string, RegExp> = {
  us: /\d{5}/,
  ca: /[a-z]\d[a-z][ -]?\d[a-z]\d/i,
};

/** Writes a postal code in its country's form while the guest types it: "12345" or "K1A-0B1". */
@Directive({
  selector: 'input[zip-code]',
  providers: [{ provide: NG_VALIDATORS, useExisting: ZipCodeDirective, multi: true }],
})
export class ZipCodeDirective implements OnInit, OnChanges, Validator {
  /** Codes of these countries are valid ("us", "ca"); without any, every text is. */
  readonly countries = input<string[]>([]);

  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private previous = '';
  private revalidate?: () => void;

  constructor() {
    afterNextRender(() => this.formatFirstText());
  }

  ngOnInit(): void {
    // While capturing, so that the form reads the field only after it was formatted.
    this.field.addEventListener('input', () => this.format(), { capture: true });
  }

  ngOnChanges(): void {
    this.revalidate?.();
  }

  registerOnValidatorChange(revalidate: () => void): void {
    this.revalidate = revalidate;
  }

  validate({ value }: AbstractControl): ValidationErrors | null {
    const countries = this.countries();
    const isValid = !countries.length || countries.some((country) => patterns[country]?.test(value ?? ''));
    return isValid ? null : { pattern: true };
  }

  private format(): void {
    this.previous = formatPostalCode(this.field.value, this.previous);
    if (this.field.value !== this.previous) this.field.value = this.previous;
  }

  /** What the form filled in is formatted too, and the form told. */
  private formatFirstText(): void {
    const text = this.field.value;
    this.format();
    if (this.previous === text) return;
    // Looked up late: the control itself asks for its validators, this directive among them.
    this.injector.get(NgControl, null, { self: true, optional: true })?.control?.setValue(this.previous);
  }
}

function formatPostalCode(text: string, previous: string): string {
  const code = text.replace(/[^a-z\d]/gi, '').toUpperCase();
  if (code.length < 3 || !/[A-Z]/.test(code)) return code.slice(0, 5);
  // The guest has just deleted the hyphen: putting it back would hold the cursor there for ever.
  if (text.length === 3 && text.length < previous.length && previous.startsWith(code)) return code;
  return `${code.slice(0, 3)}-${code.slice(3, 6)}`;
}
