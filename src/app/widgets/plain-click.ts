/** False when the guest asks the browser to open a link in a tab or window of its own. */
export const isPlainClick = ({ ctrlKey, metaKey, shiftKey }: MouseEvent) => !(ctrlKey || metaKey || shiftKey);
