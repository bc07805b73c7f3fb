import { Refusal } from './Refusal';

/** Everything that a player has reached, key by key. */
export type RoleData = Record<string, unknown>;

/**
 * A player's data, once for each login whose game plays on another state than the newest. So two devices that play at the
 * same time never mix: each one's changes go onto the state that it has loaded, and the one with more changes counts.
 */
export interface RoleCopies {
  role: RoleData;
  /** By login; null plays on the newest state. */
  logins: Record<string, RoleData | null>;
}

const loginsAtMost = 3;

/** What only the server writes. */
const serverKeys = new Set([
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

/** Lets another login play; the oldest one ends when there are too many. Answers its name. */
export function addLogin(copies: RoleCopies): string {
  const names = Object.keys(copies.logins).map(Number);
  const name = String(Math.max(0, ...names) + 1);
  copies.logins[name] = null;
  for (const old of names.sort((a, b) => a - b).slice(0, 1 - loginsAtMost)) delete copies.logins[old];
  return name;
}

/** This login plays on the newest state from now on. */
export function loadRole(copies: RoleCopies, login: string): void {
  copies.logins[login] = null;
}

/** Takes over changed keys; null deletes one. */
export function changeRole(copies: RoleCopies, login: string, changes: RoleData): void {
  const before = copies.logins[login] ?? copies.role;
  // A request that was held up on its way. The game sends the keys again, with their present values.
  if ('__save_count' in changes && saveCount(changes) < saveCount(before)) throw new Refusal('outdated');
  const after = merge(before, changes);
  if (before !== copies.role && saveCount(after) < saveCount(copies.role)) {
    copies.logins[login] = after;
    return;
  }
  for (const [other, copy] of Object.entries(copies.logins)) copies.logins[other] = copy ?? copies.role;
  copies.role = after;
  copies.logins[login] = null;
}

function merge(role: RoleData, changes: RoleData): RoleData {
  const wanted = Object.entries(changes).filter(([key]) => !serverKeys.has(key));
  const all = { ...role, ...Object.fromEntries(wanted) };
  return Object.fromEntries(Object.entries(all).filter(([, value]) => value !== null));
}

function saveCount(role: RoleData): number {
  return Number(role.__save_count ?? 0);
}
