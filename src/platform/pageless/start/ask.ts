/** Asks the host for something that may fail. A function that breaks instead of answering has failed, too. */
export function ask<Question extends { fail: () => void }>(
  call: (question: Question) => unknown,
  question: Question,
): void {
  try {
    call(question);
  } catch {
    question.fail();
  }
}
