/*
 * Settles each load by hand through the stylesheet link's events, since the library counts as
 * loaded only with its styles.
 */
import { TestBed } from '@angular/core/testing';
import { MapLibrary } from './map-library';

const styles = () => document.head.querySelectorAll<HTMLLinkElement>('link[href$="maplibre-gl.css"]');

it('fetches the library once for all who ask, and anew after a failure', async () => {
  const library = TestBed.inject(MapLibrary);
  const failed = library.load();
  styles()[0].dispatchEvent(new Event('error'));
  await expect(failed).rejects.toThrow();

  const asked = [library.load(), library.load()];
  // The failed link has left the head, so the only one belongs to the second attempt, which both
  // callers share.
  expect(styles()).toHaveLength(1);
  styles()[0].dispatchEvent(new Event('load'));
  const [first, second] = await Promise.all(asked);
  expect(first).toBe(second);
  expect(first.getWorkerUrl()).toMatch(/^\/assets\/map\/maplibre-gl-worker\.mjs\?v=\d/);
});
