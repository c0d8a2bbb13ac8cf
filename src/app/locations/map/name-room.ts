/** Where a marker's foot stands on the screen, and how large the name beside its pin is. */
export interface NamedPin {
  x: number;
  y: number;
  nameWidth: number;
  nameHeight: number;
}

interface Box {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** Tells for each marker whether its name can stand there without touching a pin or the name of an earlier one. */
export function namesWithRoom(pins: NamedPin[]): boolean[] {
  const taken = pins.map(({ x, y }) => ({ left: x - 20, right: x + 20, top: y - 48, bottom: y }));
  return pins.map(({ x, y, nameWidth, nameHeight }) => {
    const middle = y - 28;
    const name = {
      left: x + 24,
      right: x + 24 + nameWidth,
      top: middle - nameHeight / 2,
      bottom: middle + nameHeight / 2,
    };
    if (taken.some((box) => overlap(box, name))) return false;
    taken.push(name);
    return true;
  });
}

const overlap = (a: Box, b: Box) =>
  a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom;
