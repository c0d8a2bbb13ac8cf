import type { TranslateService } from '@ngx-translate/core';
import { extractErrorMessage } from '../../core/http/failures';
import type { HeadsUp } from '../../state/notices/heads-up';

/** Tells the guest that no order began, why if that is known, and what it has done to the open one. */
export function tellStartFailure(
  notice: HeadsUp,
  translate: TranslateService,
  failure?: unknown,
  consequences: string[] = [],
): void {
  notice.tell(
    [extractErrorMessage(failure) ?? translate.instant('Error.order_not_started'), ...consequences],
    {
      title: translate.instant('Error.something_wrong'),
    },
  );
}
