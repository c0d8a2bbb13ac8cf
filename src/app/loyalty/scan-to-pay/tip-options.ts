/** Label and value of the option that opens the field for an amount. */
export const tipCustomLabel = 'Custom';

/** The tips on offer; "no tip" comes last, wherever the settings have their zero. */
export function buildTipOptions(dollars: readonly number[]): { label: string; value: string }[] {
  return [
    ...dollars.filter(Boolean).map((amount) => ({ label: `$${amount.toFixed(2)}`, value: String(amount) })),
    { label: tipCustomLabel, value: tipCustomLabel },
    { label: 'Not Now', value: '0' },
  ];
}
