/** Rewriting a number moves the caret to its end. This puts it back behind the digit at which the guest was editing. */
export function keepCaret(field: HTMLInputElement, reformat: () => void): void {
  const { value: typed, selectionStart } = field;
  reformat();
  if (selectionStart === null || selectionStart === typed.length || field.value === typed) return;
  const digitsBefore = typed.slice(0, selectionStart).replace(/\D/g, '').length;
  const caret = new RegExp(`^(\\D*\\d){0,${digitsBefore}}`).exec(field.value)![0].length;
  field.setSelectionRange(caret, caret);
}
