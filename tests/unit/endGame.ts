type Fields = Record<string, PropertyDescriptor>;

/** The way back for each module, by its file. */
const ways = new Map<string, (() => void)[]>();

/** What the process itself offers is nobody's state. */
const known = new WeakSet<object>(
  Object.values(Object.getOwnPropertyDescriptors(globalThis))
    .flatMap(({ value }) => [value, value?.prototype])
    .filter(isThing),
);

/**
 * Ends the game that runs in this process, with all it has made: every module holds again what it held when it was loaded, be
 * it in a variable, a static field or deep inside an object. So nobody has to declare what lives as long as a game.
 */
export function endGame(): void {
  for (const goBack of [...ways.values()].flat()) goBack();
}

/** Each module of ours calls it when it has been loaded, see `keepBeginnings`. */
export function noteBeginning(
  file: string,
  held: unknown[],
  variables: [() => unknown, (value: unknown) => void][],
): void {
  const back: (() => void)[] = [];
  ways.set(file, back);
  for (const [get, set] of variables) {
    const first = get();
    held.push(first);
    back.push(() => set(first));
  }
  // The list grows on the way: what hangs on a thing belongs to it.
  for (const thing of held) {
    if (!isThing(thing) || known.has(thing) || ArrayBuffer.isView(thing) || isMethod(thing)) continue;
    known.add(thing);
    const fields: Fields = Object.getOwnPropertyDescriptors(thing);
    for (const name in fields) held.push(fields[name].value);
    back.push(() => putBack(thing, fields));
    if (thing instanceof Map) {
      const entries = [...thing];
      held.push(...entries.flat());
      back.push(() => {
        thing.clear();
        for (const [key, value] of entries) thing.set(key, value);
      });
    }
    if (thing instanceof Set) {
      const values = [...thing];
      held.push(...values);
      back.push(() => {
        thing.clear();
        for (const value of values) thing.add(value);
      });
    }
  }
}

function isThing(value: unknown): value is object {
  return typeof value === 'function' || (typeof value === 'object' && value !== null);
}

/** They are most of what there is, and hold nothing. */
const isMethod = (thing: object): boolean => typeof thing === 'function' && !Object.hasOwn(thing, 'prototype');

function putBack(thing: object, fields: Fields): void {
  for (const name of Object.getOwnPropertyNames(thing)) {
    if (!Object.hasOwn(fields, name)) Reflect.deleteProperty(thing, name);
  }
  for (const name in fields) {
    const field = fields[name];
    if (field.writable && Reflect.get(thing, name) !== field.value) Reflect.defineProperty(thing, name, field);
  }
}
