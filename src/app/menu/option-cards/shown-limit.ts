import type { GroupValue } from '../product-form/rules/form-values';
import { findMaxAvailable } from '../product-form/rules/group-rules';

/** The most that a guest is told to choose in a group. A bound of 0 limits nothing, and is never shown. */
export const findShownLimit = (group: GroupValue): number =>
  group.maxaggregatequantity || group.maxselects || findMaxAvailable(group) || group.options.length;
