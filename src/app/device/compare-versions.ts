/** Compares part by part as numbers; a part that is missing or no number counts as 0. */
export function compareVersions(a: string, operator: string, b: string): boolean {
  const [left, right] = [a, b].map((version) => version.split('.').map((part) => Number.parseInt(part) || 0));
  const longer = left.length > right.length ? left : right;
  const order = longer.map((_, i) => (left[i] ?? 0) - (right[i] ?? 0)).find((difference) => difference) ?? 0;
  const answers: Record<string, boolean> = {
    '=': order === 0,
    '==': order === 0,
    '===': order === 0,
    '!=': order !== 0,
    '!==': order !== 0,
    '<': order < 0,
    '<=': order <= 0,
    '>': order > 0,
    '>=': order >= 0,
  };
  return answers[operator] ?? false;
}
