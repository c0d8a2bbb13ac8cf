/** Window widths, in pixels, at which layouts change. */
export enum Breakpoint {
  xs = 320,
  sm = 425,
  md = 768,
  lg = 1024,
  xl = 1440,
  xxl = 2560,
}
