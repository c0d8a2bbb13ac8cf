/*
 * Feeds the markup of a restaurant's disclaimers from the app state to whichever subclass displays
 * it. Each new store id starts a request, whose answer lands in a signal, and a computed rewrites
 * its texts from there. Choosing another store abandons the request still under way, so a slow
 * answer can't overwrite a newer one.
 */
import { Directive, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, filter, map, switchMap } from 'rxjs';
import { OloOrderingService } from '../../core/clients/ordering-client';
import { sameId } from '../../core/models/ids';
import type { DisclaimerLinkReplacement, MenuDisclaimers } from '../../core/models/menu/menu-parts';
import { environment } from '../../core/settings/environment';
import { AppStateSelectors } from '../../state/app/app-state-selectors';
import { replaceCode, replaceLink } from './disclaimer-markup';

/** The disclaimers of the chosen restaurant's menu, as markup with icons and links. */
@Directive()
export abstract class NutritionalInfoBase {
  private readonly ordering = inject(OloOrderingService);

  protected readonly disclaimerLinkReplacements: DisclaimerLinkReplacement[] = [];

  /** A restaurant without disclaimers, or whose request fails, leaves those of the one before. */
  protected readonly disclaimer = toSignal(
    inject(AppStateSelectors).selectedLocation.pipe(
      map((store) => store?.id),
      distinctUntilChanged((before, now) => sameId(before, now)),
      switchMap((id) => this.load(id).catch(() => undefined)),
      filter(Boolean),
    ),
  );

  protected readonly disclaimerTexts = computed(() => {
    const target = environment.isMobileApp ? '_system' : '_blank';
    // Codes go first, then each replacement works on the markup left by the one before, so their
    // order counts. The result is undefined until a first answer arrives.
    return this.disclaimer()?.disclaimers?.map((disclaimer) =>
      this.disclaimerLinkReplacements.reduce(
        (markup, replacement) => replaceLink(markup, replacement, target),
        replaceCode(disclaimer),
      ),
    );
  });

  private async load(storeId: number | string | null | undefined): Promise<MenuDisclaimers | undefined> {
    // A failure here rejects the whole load, so the global menu is asked only after an answer
    // without disclaimers or when there is no store id.
    const own = storeId ? await this.ordering.disclaimers(storeId) : undefined;
    if (own?.disclaimers?.length) return own;
    return environment.globalMenuId ? this.ordering.disclaimers(environment.globalMenuId) : undefined;
  }
}
