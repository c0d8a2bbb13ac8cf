/*
 * Keeps one circle and one centre marker on the map, both placed anew from the current centre and
 * zoom at each call. The first call on a map adds the source and its layers; later calls replace
 * just the source's data, which the layers then redraw. Nothing happens unless the setting is on
 * and the map has its style.
 */
import { Injectable } from '@angular/core';
import type { GeoJSONSource, Marker } from 'maplibre-gl';
import type { MapPoint } from '../../core/providers/map-provider';
import { environment } from '../../core/settings/environment';
import type { MapSlot } from './map-slot';
import { getRadiusOnZoom } from './search-radius';

const milesPerDegree = 69.09;
const steps = 50;

/** The points, as [longitude, latitude], of a closed polygon that approximates a circle. */
function circleAround({ lat, lng }: MapPoint, miles: number): [number, number][] {
  const height = miles / milesPerDegree;
  // Degrees of longitude shrink towards the poles, so the width in degrees grows: at latitude 60
  // the cosine is 0.5 and the width is twice the height.
  const width = height / Math.cos((lat * Math.PI) / 180);
  return Array.from({ length: steps + 1 }, (_, step) => {
    // The modulo turns step 50 back into angle 0, so the last point equals the first exactly, as a
    // closed GeoJSON ring requires.
    const angle = ((step % steps) / steps) * 2 * Math.PI;
    return [lng + width * Math.cos(angle), lat + height * Math.sin(angle)];
  });
}

/** Draws the search radius on a map, as a debugging aid for tuning the radii. */
@Injectable({ providedIn: 'root' })
export class SearchCircle {
  private debugMarker?: Marker;

  printDebugMap({ map, library }: MapSlot): void {
    const features = environment.enhancedMapFeatures;
    if (!features?.showSearchRadius || !map || !library || !map.getStyle()) return;
    const center = map.getCenter().wrap();
    const circle = {
      type: 'Feature' as const,
      properties: {},
      geometry: {
        type: 'Polygon' as const,
        coordinates: [circleAround(center, getRadiusOnZoom(map.getZoom()))],
      },
    };
    const source = map.getSource<GeoJSONSource>('polygon');
    if (source) {
      // Adding a source under an id already in use would fail.
      void source.setData(circle);
    } else {
      const hollow = features.searchRadiusHollow;
      const color = features.searchRadiusFillColor ?? 'rgba(0, 0, 255, 0.2)';
      const width = features.searchRadiusBorderThickness ?? 30;
      map.addSource('polygon', { type: 'geojson', data: circle });
      map.addLayer({
        id: 'polygon',
        type: 'fill',
        source: 'polygon',
        paint: { 'fill-color': hollow ? 'rgba(0, 0, 0, 0)' : 'rgba(0, 0, 255, 0.2)' },
      });
      if (hollow) {
        const paint = { 'line-color': color, 'line-width': width };
        map.addLayer({ id: 'outline', type: 'line', source: 'polygon', paint });
      }
    }
    this.debugMarker?.remove();
    this.debugMarker = new library.Marker().setLngLat(center).addTo(map);
  }
}
