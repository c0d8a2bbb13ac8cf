/*
 * Has the DOM parse the styles for two screen heights, so a malformed width or font shows up as a
 * missing value.
 */
import { HostedFieldStyles } from './hosted-field-styles';

it.each([
  [568, '90%'],
  [844, '91%'],
])('on a screen %i pixels high the card fields are %s wide', (height, width) => {
  const field = document.createElement('input');
  for (const text of Object.values(HostedFieldStyles.forScreen(height))) {
    field.style.cssText = text;
    expect(field.style.width).toBe(width);
    expect(field.style.lineHeight).toBe('1.375');
  }
});
