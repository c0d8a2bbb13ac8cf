/**
 * Sets inline styles on the elements of the vault's page, which are found by id. An absent element
 * is skipped, so the caller can repeat the call while the page is still loading, and again
 * whenever the button is to change between enabled and disabled.
 */
type Style = Partial<CSSStyleDeclaration>;

const form: Style = {
  width: 'calc(100% - 66px)',
  height: '375px',
  margin: '16px 16px 0',
  padding: '16px 16px 0',
  border: '2px solid #EACFC9',
  borderRadius: '8px',
  background: 'white',
};
const cardDetails: Style = { width: '100%', height: '100%', background: 'white' };
const button: Style = {
  width: '100%',
  marginTop: '24px',
  border: 'none',
  borderRadius: '100px',
  boxShadow: 'none',
  textTransform: 'uppercase',
};
const enabledButton: Style = { cursor: 'pointer', opacity: '1', background: '#B5121B' };
const disabledButton: Style = { cursor: 'not-allowed', opacity: '0.5', background: '#A0A0A0' };

/** Restyles the vault's page, which no style sheet of ours reaches. True once its submit button is there. */
export function setUpIframeStyles(
  page: Document,
  { enabled, animated }: { enabled: boolean; animated: boolean },
): boolean {
  // Later styles win over earlier ones. The element is returned, or null when the page has none of
  // that id.
  const restyle = (id: string, ...styles: Style[]) => {
    const element = page.getElementById(id);
    if (element) Object.assign(element.style, ...styles);
    return element;
  };
  restyle('payment-form', form);
  restyle('frame_card_details', cardDetails);
  restyle('frame_carddetails', cardDetails);
  // An empty `transition` removes the inline one, so the button takes its first look without a
  // fade.
  const submit = restyle('buttonSubmit', button, enabled ? enabledButton : disabledButton, {
    transition: animated ? 'all 0.5s' : '',
  });
  // The attribute disables by its mere presence, whatever its value, so enabling has to remove it.
  if (enabled) submit?.removeAttribute('disabled');
  else submit?.setAttribute('disabled', 'true');
  return !!submit;
}
