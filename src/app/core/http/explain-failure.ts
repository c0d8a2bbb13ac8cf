const messages: Record<string, string> = {
  400: 'Bad request',
  401: 'Unauthorized',
  403: 'Forbidden',
  404: 'Not found',
  429: 'Rate limit',
};

const unknownReason = 'Unknown error occurred';

/** Whether a text is one of those below. They name a status for developers. */
export const isExplanation = (text: string): boolean =>
  text === unknownReason || Object.values(messages).includes(text);

const isEmpty = (body: any) =>
  !body || (Object.getPrototypeOf(body) === Object.prototype && !Object.keys(body).length);

/** Gives a failure that says nothing itself a message; the result is its status if it did. */
export function explainFailure(failure: any): unknown {
  if (!failure || typeof failure !== 'object' || !isEmpty(failure.error)) return undefined;
  const statusCode = failure.status || (failure.statusCode ?? 500);
  failure.error = { error: { message: messages[statusCode] ?? unknownReason, statusCode } };
  return statusCode;
}
