import type { Basket } from '../models/basket/basket';
import type { CustomField } from '../models/basket/basket-parts';

/** Whether the restaurant asks this of curbside guests alone: such fields make up the curbside form. */
export const isCurbsideField = ({ scope }: CustomField): boolean => scope === 'curbsidepickupordersonly';

/** Whether every required curbside question has an answer. One about "other" details may stay open. */
export const customFieldsComplete = (basket: Pick<Basket, 'customfields'> | null | undefined): boolean =>
  !basket?.customfields?.some(
    ({ value, isrequired, scope, label }) =>
      !value && isrequired && scope?.includes('curbside') && !label?.toLowerCase().includes('other'),
  );
