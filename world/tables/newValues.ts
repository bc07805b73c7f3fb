/** What the open pages of whoever develops the game hear of new values by. */
export const newValuesEvent = 'world:values';

/** The way to a value within the configuration, and the value that stands there now. */
export type NewValue = [way: string[], value: unknown];

/** What is different in a configuration; null when it's more than values: rows or names that have come, gone or moved. */
export function newValues(before: unknown, after: unknown, way: string[] = []): NewValue[] | null {
  if (Object.is(before, after)) return [];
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
