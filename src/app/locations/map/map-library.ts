import { DOCUMENT, Injectable, inject } from '@angular/core';
import { loadPart } from '../../core/load-part';
import { environment } from '../../core/settings/environment';

export type MapLibraryModule = typeof import('maplibre-gl');

const assets = '/assets/map/maplibre-gl';

/** Fetches the library that draws maps when the first map is wanted, once for all of them. */
@Injectable({ providedIn: 'root' })
export class MapLibrary {
  private readonly document = inject(DOCUMENT);
  private loading?: Promise<MapLibraryModule>;

  load(): Promise<MapLibraryModule> {
    return (this.loading ??= this.fetch().catch((failure) => {
      this.loading = undefined;
      throw failure;
    }));
  }

  private async fetch(): Promise<MapLibraryModule> {
    const { mapboxVersionUrlJs, mapboxVersionUrlCss } = environment;
    const [library] = await Promise.all([
      mapboxVersionUrlJs ? import(/* @vite-ignore */ mapboxVersionUrlJs) : this.ownCopy(),
      this.addStyles(mapboxVersionUrlCss ?? `${assets}.css`),
    ]);
    return library;
  }

  private async ownCopy(): Promise<MapLibraryModule> {
    const library = await loadPart(() => import('maplibre-gl'));
    // The version keeps a browser from pairing the library with the worker of an older release.
    library.setWorkerUrl(`${assets}-worker.mjs?v=${library.getVersion()}`);
    return library;
  }

  private addStyles(href: string): Promise<void> {
    return new Promise((resolve, reject) => {
      const link = this.document.createElement('link');
      link.rel = 'stylesheet';
      link.href = href;
      link.onload = () => resolve();
      link.onerror = () => {
        link.remove();
        reject(new Error('The look of the map could not be loaded.'));
      };
      // Before the app's own styles, which refine these.
      this.document.head.prepend(link);
    });
  }
}
