let source: () => number = Math.random;

/** The game's one source of chance: a number from 0 up to, not including, 1. */
export function random(): number {
  return source();
}

/** Puts another source in its place (tests seed the dice); without one, the device's own comes back. */
export function setRandomSource(next?: () => number): void {
  source = next ?? Math.random;
}
