import { xlaya } from '../../foundation/xlaya';

/** Asks the host to call back before it shows the next picture; most hosts hand over a time stamp in milliseconds. */
export type RequestFrame = (callback: (time?: number) => void) => unknown;

const prefixes = ['webkit', 'moz', 'o', 'ms'];

/** Where this device's frames come from. A host that keeps its frame function elsewhere puts its own in place. */
export const frames: { find: () => RequestFrame } = { find: () => findRequestFrame() };

/** The host's own frame function by any of its names; without one, a guarded timer of the same pace. */
export function findRequestFrame(host: object = globalThis): RequestFrame {
  const names = ['requestAnimationFrame', ...prefixes.map((prefix) => `${prefix}RequestAnimationFrame`)];
  const members = host as Record<string, RequestFrame | undefined>;
  const found = names.find((name) => typeof members[name] === 'function');
  if (found) return (callback) => members[found]?.(callback);
  return (callback) => xlaya.setTimeout(() => callback(), 1000 / 60);
}
