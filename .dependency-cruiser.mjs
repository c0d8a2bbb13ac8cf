/**
 * Lint rules that turn an order of folders under src/app into import bans: a floor's place in the
 * list decides what it may import. Every floor but the last gets a rule against all that follow
 * it, so wallet may use core but not loyalty or shell.
 */
const areas = ['wallet', 'loyalty', 'locations', 'accounts', 'menu', 'basket', 'orders', 'checkout'];
/** Each imports only from those before it. */
const floors = [
  ...['native', 'core', 'state', 'device', 'guards', 'analytics', 'widgets', 'open-order'],
  ...areas,
  'shell',
];
/**
 * Takes one folder name or several joined with |: 'menu|basket' matches files under either.
 */
const room = (names) => `^src/app/(${names})/`;
/**
 * Leaves import() and type-only imports out of a rule, as neither pulls the other file in at load
 * time.
 */
const atOnce = { dependencyTypesNot: ['dynamic-import', 'type-only'] };
const no = (name, comment, from, to) => ({ name, comment, severity: 'error', from, to });

export default {
  forbidden: [
    ...floors
      .slice(0, -1)
      .map((floor, i) =>
        no(
          'look-down',
          'A room imports only from those named before it in ARCHITECTURE.md.',
          { path: room(floor) },
          { path: room(floors.slice(i + 1).join('|')) },
        ),
      ),
    no(
      'lazy-areas',
      'The shell loads areas with import().',
      { path: room('shell') },
      { path: room(areas.join('|')), ...atOnce },
    ),
    no(
      'brand',
      'Platform files never import the brand (custom-…).',
      { path: room('.*'), pathNot: '/custom-|/shell/' },
      { path: '/custom-[^/]+$' },
    ),
    no(
      'flows-behind-index',
      'Outside state/, the flows are reached only through AppStateActions.',
      { pathNot: room('state') },
      { path: room('state/flows') },
    ),
    no(
      'circle',
      'No file reaches itself through static imports.',
      { pathNot: room('core/models') },
      { circular: true, viaOnly: atOnce },
    ),
  ],
  options: {
    tsPreCompilationDeps: true,
    tsConfig: { fileName: 'tsconfig.app.json' },
    exclude: { path: '\\.spec\\.ts$' },
    doNotFollow: { path: 'node_modules' },
  },
};
