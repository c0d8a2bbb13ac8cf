const field = (width: string, paddingRight: string) => `
  width: ${width};
  height: 42px;
  padding-left: 0.75rem;
  padding-right: ${paddingRight};
  border: 1px solid #D1D0CE;
  border-radius: 8px;
  background: transparent;
  font: 400 1rem/1.375 "D-Din", "Helvetica Neue", Arial, sans-serif;
  color: #2D2A26;
`;

const preset = (width: string) => ({ cardNumber: field(width, '0.70rem'), cvv: field(width, '0.75rem') });

/** The looks of a card's fields. They lie in frames of the card vault, where no style sheet of ours reaches. */
export const HostedFieldStyles = {
  /** The smallest phones draw them a little too wide. */
  forScreen: (height: number) => preset(height === 568 ? '90%' : '91%'),
};
