/** A telephone number as a guest reads it, with the address that calls it; null without a number. */
export function phoneLink(number: string | null | undefined): { link: string; text: string } | null {
  if (!number) return null;
  const digits = number.replace(/\D/g, '').slice(-10);
  return { link: `tel:+1${digits}`, text: number.replace(/^(\d{3})(\d{3})(\d{4})$/, '($1) $2-$3') };
}
