import { HostedFieldStyles } from './hosted-field-styles';

type PerField = Record<'cardNumber' | 'cvv', string>;

/** How each provider draws its fields. `styles` holds CSS text by target, such as "cvv" or "cvv::placeholder". */
export interface CardFieldLook {
  vault: { styles: Record<string, string>; placeholders: PerField };
  frame: {
    styles: Record<string, string>;
    placeholders: PerField;
    /** Whether the frame is told the basket from the start; the order names it in any case. */
    namesBasket: boolean;
  };
}

/** The same style for both of the vault's fields. */
export const vaultStyles = (field: string, placeholder: string) => ({
  cardNumber: field,
  cvv: field,
  'cardNumber::placeholder': placeholder,
  'cvv::placeholder': placeholder,
});

export const platformLook = (screenHeight: number): CardFieldLook => ({
  vault: {
    styles: vaultStyles('font-family:sans-serif; font-size: 1rem; padding: 0', 'color: rgb(56, 47, 45)'),
    placeholders: { cardNumber: 'Credit Card Number*', cvv: 'CVV*' },
  },
  frame: {
    styles: HostedFieldStyles.forScreen(screenHeight),
    placeholders: { cardNumber: 'Credit Card Number', cvv: 'CVV' },
    namesBasket: true,
  },
});
