/*
 * Checks that a stack line in either format gives one frame, that the message line gives none, and
 * that a frame without a function has an undefined name.
 */
import { parseStack } from './crash-reports';

describe('parseStack', () => {
  it.each([
    ['Error: no\n    at Page.open (https://localhost/main.js:10:20)', 'Page.open'],
    ['Error: no\n    at https://localhost/main.js:10:20', undefined],
    ['open@capacitor://localhost/main.js:10:20', 'open'],
  ])('reads %j', (stack, functionName) => {
    const fileName = expect.stringMatching(/^\w+:\/\/localhost\/main\.js$/);
    expect(parseStack(stack)).toEqual([{ functionName, fileName, lineNumber: 10, columnNumber: 20 }]);
  });
});
