/** What is there at once, or comes later. */
export type Later<T> = T | Promise<T>;

/** Goes on with a value, and inside the call when it is there: who plays the game on a clock of its own can't wait. */
export function andThen<T, R>(value: Later<T>, next: (value: T) => Later<R>): Later<R> {
  return value instanceof Promise ? value.then(next) : next(value);
}

/** What the work answers; when it fails, now or later, what is made of the error. */
export function orElse<T>(work: () => Later<T>, mend: (error: unknown) => T): Later<T> {
  try {
    const value = work();
    return value instanceof Promise ? value.catch(mend) : value;
  } catch (error) {
    return mend(error);
  }
}
