import type { TranslateService } from '@ngx-translate/core';
import { extractErrorMessage } from '../../core/http/failures';
import type { AppStateActions } from '../../state/app/app-state-actions';

/** Tells the guest that no order began, why if that is known, and what it has done to the open one. */
export function tellStartFailure(
  actions: AppStateActions,
  translate: TranslateService,
  failure?: unknown,
  consequences: string[] = [],
): void {
  actions.openAlertModalWith(
    translate.instant('Error.something_wrong'),
    [extractErrorMessage(failure) ?? translate.instant('Error.order_not_started'), ...consequences],
    translate.instant('Common.Labels.Okay'),
  );
}
