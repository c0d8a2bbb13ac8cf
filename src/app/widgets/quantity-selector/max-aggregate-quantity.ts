interface CountedOption {
  quantity?: number | null;
  maxaggregatequantity?: number | null;
}

/** True when the chosen options of a group together have reached the group's limit, so that none may grow. */
export function maxAggregateQuantityDisabled(
  option: CountedOption | undefined,
  options: CountedOption[] | undefined,
): boolean {
  const limit = option?.maxaggregatequantity ?? 0;
  if (limit <= 0 || !Array.isArray(options)) return false;
  return options.reduce((sum, { quantity }) => sum + (quantity ?? 0), 0) >= limit;
}
