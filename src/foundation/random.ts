let source: () => number = Math.random;

/** The game's one source of chance: a number from 0 up to, not including, 1. */
export function random(): number {
  return source();
}

/** Puts another source in its place (tests seed the dice); without one, the device's own comes back. */
export function setRandomSource(next?: () => number): void {
  source = next ?? Math.random;
}

/** Dice that fall alike for the same seed. */
export function seededDice(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}
