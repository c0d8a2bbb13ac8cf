/*
 * Holds one fixed look for the card fields of both providers. With `namesBasket` off, the frame is
 * initialized without a basket and learns it from the submitted order.
 */
import { type CardFieldLook, vaultStyles } from './card-field-look';

/**
 * Ends with a semicolon, so that `cvv` can append its margin.
 */
const underlined = `
  width: 100%;
  height: 22px;
  border: 0;
  border-bottom: 1px solid #BFBFBF;
  border-radius: 0;
  background: #FFFFFF;
  font: 400 14.2383px/22px "Helvetica", Arial, sans-serif;
  color: #252525;
`;

export const brandCardFieldLook: CardFieldLook = {
  vault: {
    styles: vaultStyles('font-family: sans-serif;font-size: 1rem;padding: 0 8px;', 'color: rgb(89, 89, 89);'),
    placeholders: { cardNumber: 'Card Number*', cvv: 'CVV*' },
  },
  frame: {
    styles: {
      cardNumber: underlined,
      cvv: `${underlined} margin-top: 25px;`,
      'cvv::placeholder': 'color: #000000;',
    },
    placeholders: { cardNumber: 'Card Number', cvv: 'CVV' },
    namesBasket: false,
  },
};
