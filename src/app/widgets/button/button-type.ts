/** The button looks of the style kit; each value ends the class name `btn--…`. */
export enum ButtonType {
  primary = 'primary',
  secondary = 'secondary',
  primaryWhite = 'primary--white',
  secondaryWhite = 'secondary--white',
  white = 'white',
  round = 'round',
  close = 'close',
  close32 = 'close32',
  back32 = 'back32',
  favorite = 'favorite',
  text = 'text',
}
