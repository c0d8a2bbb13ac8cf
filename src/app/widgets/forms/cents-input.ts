const maxCents = 99_999;

/** Reads the digits of a text as cents, as a till does: "125" gives "1.25". The maximum is "999.99". */
export function digitsAsDollars(text: string): string {
  const cents = Math.min(Number(text.replace(/\D/g, '')), maxCents);
  return (cents / 100).toFixed(2);
}

/** Lets digits come in from the right: typed in front of "2.00", a 4 would make it 42.00. A selection stays. */
export function moveCaretToEnd(field: HTMLInputElement): void {
  if (field.selectionStart === field.selectionEnd)
    field.setSelectionRange(field.value.length, field.value.length);
}
