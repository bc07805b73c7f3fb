/** An error whose message is all that the reader needs: it's shown without a stack. */
export function refusal(message: string): Error {
  const error = new Error(message);
  error.name = 'Refusal';
  return error;
}
