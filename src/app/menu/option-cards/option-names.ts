/** "Ranch " of "Ranch (2 oz)". */
export function splitLabel(name: string | null | undefined): string | undefined {
  return name ? name.split('(')[0] : undefined;
}

/** "2 oz" of "Ranch (2 oz)"; words after the bracket follow behind a bar. */
export function splitSubLabel(name: string | null | undefined): string | undefined {
  return name?.split('(')[1]?.split(')').filter(Boolean).join(' | ');
}

/** The element id of an option's input, by which the focus finds back to it after a dialog. */
export function optionInputId(
  option: { name?: string | null; optiongroup_id?: string | number | null } | undefined,
): string | undefined {
  if (!option?.name || !option.optiongroup_id) return undefined;
  return `${option.name.replace(/\s+/g, '-')}-${option.optiongroup_id}-checkbox`;
}

export const labelId = (label: string | null | undefined) => `${label}-checkbox-label`.toLowerCase();
