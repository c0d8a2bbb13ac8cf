const messages: Record<string, string> = {
  400: 'Bad request',
  401: 'Unauthorized',
  403: 'Forbidden',
  404: 'Not found',
  429: 'Rate limit',
};

const isEmpty = (body: any) =>
  !body || (Object.getPrototypeOf(body) === Object.prototype && !Object.keys(body).length);

/** Gives a failure that says nothing itself a message for the guest; the result is its status if it did. */
export function explainFailure(failure: any): unknown {
  if (!failure || typeof failure !== 'object' || !isEmpty(failure.error)) return undefined;
  const statusCode = failure.status || (failure.statusCode ?? 500);
  failure.error = { error: { message: messages[statusCode] ?? 'Unknown error occurred', statusCode } };
  return statusCode;
}
