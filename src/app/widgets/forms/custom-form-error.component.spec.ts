/*
 * Follows one required control through three states, pristine and empty, dirty and empty, then
 * filled, and expects the message only in the second.
 */
import { TestBed } from '@angular/core/testing';
import { Component } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import { CustomFormErrorComponent } from './custom-form-error.component';

@Component({
  template: '<app-custom-form-error [control]="name">Enter your name</app-custom-form-error>',
  imports: [CustomFormErrorComponent],
})
class Host {
  readonly name = new FormControl('', Validators.required);
}

it('says what is wrong once the guest has changed the field', async () => {
  const fixture = TestBed.createComponent(Host);
  const { name } = fixture.componentInstance;
  const text = async () => {
    await fixture.whenStable();
    return fixture.nativeElement.textContent.trim();
  };
  expect(await text()).toBe('');
  // The value was empty and invalid from the start; only the dirty flag changes here, and that
  // alone brings the message.
  name.markAsDirty();
  expect(await text()).toBe('Enter your name');
  name.setValue('Ann');
  expect(await text()).toBe('');
});
