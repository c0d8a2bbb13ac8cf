import type { GeoJSONSource, Map as LibreMap } from 'maplibre-gl';

/** A point of the map, and the pixels above, right of, below and left of it that something covers. */
export interface Covered {
  at: [longitude: number, latitude: number];
  room: [top: number, right: number, bottom: number, left: number];
}

const id = 'covered';

/**
 * Keeps the map's labels from running under the markers. Markers are DOM elements that the map's collision detection
 * can't see, so an invisible symbol under each of them reserves the space.
 */
export class LabelRoom {
  private covered: Covered[] = [];

  constructor(private readonly map: LibreMap) {
    map.on('style.load', () => {
      map.addImage(id, { width: 1, height: 1, data: new Uint8Array(4) });
      map.addSource(id, { type: 'geojson', data: this.data() });
      map.addLayer({
        id,
        type: 'symbol',
        source: id,
        layout: { 'icon-image': id, 'icon-allow-overlap': true, 'icon-padding': ['get', 'room'] },
      });
    });
  }

  cover(covered: Covered[]): void {
    if (JSON.stringify(covered) === JSON.stringify(this.covered)) return;
    this.covered = covered;
    void this.map.getSource<GeoJSONSource>(id)?.setData(this.data());
  }

  private data() {
    const features = this.covered.map(({ at, room }) => ({
      type: 'Feature' as const,
      geometry: { type: 'Point' as const, coordinates: at },
      properties: { room },
    }));
    return { type: 'FeatureCollection' as const, features };
  }
}
