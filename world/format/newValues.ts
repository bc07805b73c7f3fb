/** What the open pages of whoever develops the game hear of: new values, and that all files are made. */
export const worldNews = { values: 'world:values', made: 'world:made' } as const;

/** The way to a value within plain data, and the value that stands there now. */
export type NewValue = [way: string[], value: unknown];

/** What is different in plain data; null when it's more than values: something has come, gone or moved. */
export function newValues(before: unknown, after: unknown, way: string[] = []): NewValue[] | null {
  if (Object.is(before, after)) return [];
  if (before === undefined || after === undefined) return null;
  if (!isNode(before) || !isNode(after)) return isNode(before) || isNode(after) ? null : [[way, after]];
  const names = Object.keys(after);
  if (names.join() !== Object.keys(before).join()) return null;
  const found: NewValue[] = [];
  for (const name of names) {
    const inner = newValues(before[name], after[name], [...way, name]);
    if (!inner) return null;
    found.push(...inner);
  }
  return found;
}

const isNode = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null;
