import { namesWithRoom } from './name-room';

const pin = (x: number, y: number) => ({ x, y, nameWidth: 100, nameHeight: 16 });

it.each([
  ['far apart', [pin(0, 100), pin(300, 100)], [true, true]],
  ['a pin where the name would stand', [pin(0, 100), pin(60, 100)], [false, true]],
  ['two names in one place', [pin(0, 100), pin(0, 110)], [true, false]],
])('shows names that can be read: %s', (_case, pins, shown) => {
  expect(namesWithRoom(pins)).toEqual(shown);
});
