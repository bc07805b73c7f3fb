import { Refusal } from './Refusal';

/** Everything that a player has reached, key by key. */
export type RoleData = Record<string, unknown>;

/**
 * A player's data, and who may write them. Each start of the game, on whatever device, gets the next number; the game with the
 * highest one writes, and all older ones are refused.
 */
export interface RoleCopy {
  role: RoleData;
  /** Number of the game that was started last. */
  run?: number;
}

/** What only the server writes. */
const serverKeys = new Set([
  'Run',
  'Share',
  'Package',
  'Wallet',
  'WangZhuan',
  'InviteNew',
  'DailyInvite',
  'DailyClick',
  'FriendsHelp',
  'HelpFeed',
]);

/** A game starts: from now on it writes, and no older one. */
export function startRun(copy: RoleCopy): void {
  copy.run = nextRun(copy);
}

/** It tells the time: so it is a new one, and the highest, also for a server that has lost the last starts. */
function nextRun(copy: RoleCopy): number {
  return Math.max(runOf(copy) + 1, Date.now());
}

/** Number of the game that may write. */
export function runOf({ run, role }: RoleCopy): number {
  return Math.max(toCount(run), toCount(role.__run));
}

/** How often the player has changed something. */
export function savesOf(copy?: RoleCopy): number {
  return toCount(copy?.role.__save_count);
}

/** Everything begins anew with this role, and no older copy on any device takes its place. */
export function beginAnew(role: RoleData, before: RoleCopy | undefined): RoleCopy {
  const run = before ? nextRun(before) : 0;
  return { role: { ...role, __run: run }, run };
}

/** Takes over changed keys; null deletes one. `base` is the save count of the copy in which they are the changed ones. */
export function changeRole(copy: RoleCopy, changes: RoleData, base: unknown = 0): void {
  const { role } = copy;
  const isNewGame = toCount(changes.__run) > toCount(role.__run);
  if ('__run' in changes && toCount(changes.__run) < runOf(copy)) throw new Refusal('replaced');
  // A request that was held up on its way. The game sends the keys again, with their present values.
  if (!isNewGame && '__save_count' in changes && toCount(changes.__save_count) < toCount(role.__save_count)) {
    throw new Refusal('outdated');
  }
  // Ours comes from a backup, or an older game has written since this one began: with these keys it would be half of each.
  const lead = toCount(role.__save_count) - toCount(base);
  if (lead < 0 || (lead > 0 && isNewGame && base)) throw new Refusal('setBack');
  for (const [key, value] of Object.entries(changes)) {
    if (serverKeys.has(key)) continue;
    if (value === null) delete role[key];
    // Also "__proto__" is only a key.
    else Object.defineProperty(role, key, { value, writable: true, enumerable: true, configurable: true });
  }
}

function toCount(value: unknown): number {
  const count = Number(value ?? 0);
  return Number.isSafeInteger(count) ? Math.max(0, count) : 0;
}
