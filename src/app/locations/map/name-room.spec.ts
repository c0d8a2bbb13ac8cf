/*
 * Checks on which side of its pin a name lands, in a frame 500 wide.
 */
import { placeNames } from './name-room';

const pin = (x: number, y = 100) => ({ x, y, nameWidth: 100, nameHeight: 16 });

// At x 400 a name on the right would span 424 to 524, past the frame, so it goes left.
it.each([
  ['far apart', [pin(30), pin(330)], ['right', 'right']],
  ['at the edge of the frame', [pin(400)], ['left']],
  ['a pin in the way on the right', [pin(200), pin(260)], ['left', 'right']],
  ['two names for one place', [pin(30), pin(30, 110)], ['right', 'hidden']],
])('puts names where they can be read: %s', (_case, pins, expected) => {
  const places = placeNames(pins, 500);
  expect(places.map(({ isLeft, hasRoom }) => (hasRoom ? (isLeft ? 'left' : 'right') : 'hidden'))).toEqual(
    expected,
  );
});
