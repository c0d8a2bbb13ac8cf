/*
 * Renders the disclaimers component over a stubbed ordering service and inspects the elements that
 * come out. A test chooses a restaurant through the store and then settles that request by hand,
 * which lets it decide the order in which answers arrive.
 */
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { OloOrderingService } from '../../core/clients/ordering-client';
import { MenuDisclaimers } from '../../core/models/menu/menu-parts';
import { Restaurant } from '../../core/models/restaurant/restaurant';
import { RootStore, provideRootState } from '../../state/root-state';
import { CustomNutritionalInfoComponent } from './custom-nutritional-info.component';

describe('The disclaimers below a product', () => {
  // The quotes and the tag would break out of an image attribute if they weren't escaped; the row
  // that expects no `b` element notices that.
  const icon = { groupname: 'desktop-disclaimer', url: '/nut.png', description: 'Nutrition "nut" <b>' };

  function show() {
    // Keeps the resolver of the latest request for each id, so `answer` throws unless `choose` has
    // led to a request for that id.
    const answers = new Map<number, (disclaimers: MenuDisclaimers) => void>();
    const disclaimers = (id: number) => new Promise((resolve) => answers.set(id, resolve));
    TestBed.configureTestingModule({
      providers: [
        provideRootState(),
        { provide: OloOrderingService, useValue: { disclaimers } },
        { provide: ModalController, useValue: {} },
      ],
    });
    const block = TestBed.createComponent(CustomNutritionalInfoComponent);
    return {
      element: block.nativeElement as HTMLElement,
      choose: (id: number) => TestBed.inject(RootStore).dispatch('SET_LOCATION', new Restaurant({ id })),
      async answer(id: number, ...records: object[]) {
        answers.get(id)!(new MenuDisclaimers({ disclaimers: records }));
        // A zero timeout runs after the pending promise callbacks, so the loaded value has reached
        // the signal before the wait for rendering.
        await new Promise((resolve) => setTimeout(resolve));
        await block.whenStable();
      },
    };
  }

  it.each([
    ['one break for a run of line feeds', 'a\n\n\nb', 'br', 1],
    ['two breaks for a carriage return and a line feed', 'a\r\nb', 'br', 2],
    ['no break inside a tag', '<b\nclass="x">a</b>', 'b.x', 1],
    ['an icon for every code', '*+ a *+ b *+', 'img.disclaimer-icon', 3],
    ['no icon inside a tag', '<b title="> *+">a</b>', 'img', 0],
    ['a link for the first of each word', 'Nutrition Allergen Nutrition', 'a[target]', 2],
    [
      "no link inside an icon's description or another link",
      '*+ <a href="/x">Allergen</a>',
      'a[target], b',
      0,
    ],
    [
      'nothing that runs',
      '<img src="x" onerror="alert(1)"><script>alert(1)</script>',
      '[onerror], script',
      0,
    ],
  ])('have %s', async (_, disclaimer, selector, count) => {
    const { element, choose, answer } = show();
    choose(1);
    await answer(1, { code: '*+', disclaimer, images: [icon] });
    // Proves that the text was rendered at all; otherwise the rows that expect 0 matches would
    // pass on an empty block.
    expect(element.querySelectorAll('p')).toHaveLength(1);
    expect(element.querySelectorAll(selector)).toHaveLength(count);
  });

  it('ignore the late answer of another restaurant, and an empty one', async () => {
    const { element, choose, answer } = show();
    choose(1);
    choose(2);
    await answer(2, { disclaimer: 'Second' });
    await answer(1, { disclaimer: 'First' });
    choose(3);
    // Without records the list is empty, and a request for a global menu would stay unanswered
    // here, so nothing replaces 'Second'.
    await answer(3);
    expect(element.textContent).toBe('Second');
  });
});
