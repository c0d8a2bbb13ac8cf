/*
 * Turns lists of coordinates into one map style whose sources carry their GeoJSON inline. Some
 * helpers wrap points, lines and rings as sources; others build layers, which name a source by its
 * key in `mapStyle.sources`, so a key renamed there must change in the layers too. Layers paint in
 * list order: parks lie under rivers and streets, and the names come last, on top.
 */
import { lanes, motorways, parks, quarters, rivers, water, waterNames } from '../data/map.ts';
import { type Point, streets } from '../data/places.ts';

type Geometry = { type: string; coordinates: unknown };

/**
 * GeoJSON requires `properties` on a feature, so one without them gets an empty object.
 */
const source = (features: { geometry: Geometry; properties?: object }[]) => ({
  type: 'geojson',
  data: {
    type: 'FeatureCollection',
    features: features.map(({ geometry, properties = {} }) => ({ type: 'Feature', geometry, properties })),
  },
});
const lines = (coordinates: Point[][]) => source([{ geometry: { type: 'MultiLineString', coordinates } }]);
/**
 * Makes each ring a polygon of its own, without holes. GeoJSON wants a ring to end where it began,
 * so [a, b, c] becomes [a, b, c, a].
 */
const areas = (rings: Point[][]) =>
  source([{ geometry: { type: 'MultiPolygon', coordinates: rings.map((ring) => [[...ring, ring[0]]]) } }]);
/**
 * The text before the coordinates becomes the `name` property, which the layers made by `text`
 * read.
 */
const names = (places: [name: string, ...Point][]) =>
  source(
    places.map(([name, ...coordinates]) => ({
      geometry: { type: 'Point', coordinates },
      properties: { name },
    })),
  );

/** A width in pixels at zoom 10 and at zoom 16, growing evenly with the map. */
const width = (small: number, large: number) => [
  'interpolate',
  ['exponential', 1.6],
  ['zoom'],
  10,
  small,
  16,
  large,
];
/**
 * `more` is spread last, at the layer's top level: `{ minzoom: 11 }` hides the lanes below zoom
 * 11, while a `paint` there would replace the colour and widths.
 */
const line = (id: string, source: string, color: string, widths: unknown, more: object = {}) => ({
  id,
  source,
  type: 'line',
  layout: { 'line-cap': 'round', 'line-join': 'round' },
  paint: { 'line-color': color, 'line-width': widths },
  ...more,
});
/**
 * The id doubles as the source's key.
 */
const fill = (id: string, color: string) => ({
  id,
  source: id,
  type: 'fill',
  paint: { 'fill-color': color },
});

/** Without glyphs in the style, the map draws its text in the page's own fonts. */
const font = ['Hanken Grotesk Medium', 'Hanken Grotesk'];
/**
 * Entries of `layout` win over the defaults, as the size 12 of the water names does over 11.
 */
const text = (source: string, color: string, layout: object, minzoom = 10) => ({
  id: `${source}-names`,
  source,
  type: 'symbol',
  minzoom,
  layout: { 'text-field': ['get', 'name'], 'text-font': font, 'text-size': 11, ...layout },
  paint: { 'text-color': color, 'text-halo-color': '#fdf8f6', 'text-halo-width': 1.5 },
});

/** A style for the open map library that needs no account and no tiles. */
export const mapStyle = {
  version: 8,
  name: 'Vellani',
  center: [-87.6473, 41.9243],
  zoom: 12,
  sources: {
    water: areas(water),
    parks: areas(parks),
    rivers: lines(rivers),
    motorways: lines(motorways),
    lanes: lines(lanes),
    streets: source(
      streets.map(({ name, corners }) => ({
        geometry: { type: 'LineString', coordinates: corners.map(([, ...point]) => point) },
        properties: { name },
      })),
    ),
    quarters: names(quarters),
    waterNames: names(waterNames),
  },
  layers: [
    { id: 'ground', type: 'background', paint: { 'background-color': '#fcf6f4' } },
    line('lanes', 'lanes', '#ffffff', width(0.4, 12), { minzoom: 11 }),
    fill('parks', '#e5ecda'),
    line('rivers', 'rivers', '#d6e5e9', width(2, 40)),
    line('streets', 'streets', '#ffffff', width(1, 24)),
    fill('water', '#d6e5e9'),
    line('motorway-edges', 'motorways', '#efdfd9', width(2.4, 34)),
    line('motorways', 'motorways', '#ffffff', width(1.2, 28)),
    text('streets', '#806f6b', { 'symbol-placement': 'line', 'symbol-spacing': 400 }, 12),
    text(
      'quarters',
      '#806f6b',
      { 'text-transform': 'uppercase', 'text-letter-spacing': 0.1, 'text-padding': 8 },
      11,
    ),
    text('waterNames', '#4a7a8a', { 'text-size': 12 }),
  ],
};
