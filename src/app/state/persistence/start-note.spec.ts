/*
 * Checks that the note of an order start is kept in local storage for the phone app and in session
 * storage for the web site.
 */
import { Basket } from '../../core/models/basket/basket';
import { environment } from '../../core/settings/environment';
import { keepStartNote, readStartNote } from './start-note';

const settings = { ...environment };
// The environment is one shared object, so a changed setting would reach the next case.
afterEach(() => Object.assign(environment, settings));

it.each([
  { build: 'phone app', isMobileApp: true, outlasts: 'outlasts' },
  { build: 'web site', isMobileApp: false, outlasts: 'ends with' },
])("the $build's note of an order start $outlasts the session", ({ isMobileApp }) => {
  environment.isMobileApp = isMobileApp;
  keepStartNote(new Basket({ products: [{ name: 'Soup' }] }));
  expect(readStartNote()).toMatchObject({ lineNames: ['Soup'] });
  sessionStorage.clear();
  expect(!!readStartNote()).toBe(isMobileApp);
});
