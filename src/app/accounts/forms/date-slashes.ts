/**
 * A date that is being typed, with the slashes after month and day: "12" gives "12/", and so does "12//", from a guest
 * who types the slash too. A month of one digit turns the help off.
 */
export function withDateSlashes(text: string, isMonthAndDay = false): string {
  const withMonth = text.replace(/^(\d\d)\/*/, '$1/');
  return isMonthAndDay ? withMonth : withMonth.replace(/^(\d\d\/\d\d)\/*/, '$1/');
}
