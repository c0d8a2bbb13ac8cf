/** Where a marker's foot stands in the map's frame, and how large the name beside its pin is. */
export interface NamedPin {
  x: number;
  y: number;
  nameWidth: number;
  nameHeight: number;
}

export interface NamePlace {
  isLeft: boolean;
  /** False where the name would lie over a pin or another name. */
  hasRoom: boolean;
}

interface Box {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** Half the width of a pin, its height, and from where on its name stands. */
export const pinSize = { half: 20, height: 48, name: 24 };

/** Puts each name to the right of its pin, or to the left where the frame ends or others stand in the way. */
export function placeNames(pins: NamedPin[], frameWidth: number): NamePlace[] {
  const { half, height } = pinSize;
  const taken = pins.map(({ x, y }) => ({ left: x - half, right: x + half, top: y - height, bottom: y }));
  return pins.map((pin) => {
    const inFrame = [false, true].filter((isLeft) => {
      const { left, right } = nameBox(pin, isLeft);
      return left >= 0 && right <= frameWidth;
    });
    const free = inFrame.find((isLeft) => !taken.some((box) => overlap(box, nameBox(pin, isLeft))));
    if (free === undefined) return { isLeft: inFrame[0] ?? false, hasRoom: false };
    taken.push(nameBox(pin, free));
    return { isLeft: free, hasRoom: true };
  });
}

function nameBox({ x, y, nameWidth, nameHeight }: NamedPin, isLeft: boolean): Box {
  const near = isLeft ? x - pinSize.name - nameWidth : x + pinSize.name;
  const middle = y - 28;
  return {
    left: near,
    right: near + nameWidth,
    top: middle - nameHeight / 2,
    bottom: middle + nameHeight / 2,
  };
}

const overlap = (a: Box, b: Box) =>
  a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom;
