/** A number that whoever runs a test may choose, as in SEED=7. With a misspelt one the test would do nothing, and pass. */
export function chosen(name: string, usual: number): number {
  const text = process.env[name]?.trim();
  if (!text) return usual;
  if (!/^\d+(\.\d+)?$/.test(text)) throw new Error(`${name}=${text} is no number.`);
  return Number(text);
}

/** What decides over chance: CI meets the same each time. */
export const seed = chosen('SEED', process.env.CI ? 1 : Date.now() % 1_000_000);
