import type { Overlays } from './overlay';

/** A deployment's values, which `npm run build:live` takes in place of the stand-in's. docs/deployment.md lists them. */
const live: Overlays = {
  both: {
    mapPins: {
      selected: '/assets/icons/map-pin-vl-chosen.svg',
      hover: '/assets/icons/map-pin-vl-hover.svg',
    },
  },
  web: {},
  phone: {},
};

export default live;
