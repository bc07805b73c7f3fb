import { inKey } from '../../foundation/storageKeys';
import { isNull, toInt } from '../../foundation/values';
import { xlaya } from '../../foundation/xlaya';
import { Platform } from '../../platform/Platform';
import { BGAsk } from '../BGAsk';
import { BGLoginData } from '../BGLoginData';

// biome-ignore lint/suspicious/noExplicitAny: each key's owner knows what lies there
export type RoleData = Record<string, any>;

/** What only the server writes. */
export const SvrKey = ['Run', 'Share', 'Package', 'Wallet', 'WangZhuan', 'InviteNew', 'FriendsHelp', 'HelpFeed'];

/** Where on this device a copy of the server's lies that nobody could read. */
const brokenCopyKey = '__broken_role_data';

export function isRoleData(data: unknown): data is RoleData {
  return typeof data === 'object' && data !== null && !Array.isArray(data);
}

/** How many changes a copy has seen. */
export function saveCountOf(data: RoleData | null): number {
  return data ? Math.max(0, toInt(data[inKey.SaveCount])) : -1;
}

/** Of two copies, the one of the game that was started later is the newer; of one game's, the one with more changes. */
export function isNewer(copy: RoleData | null, than: RoleData | null): boolean {
  const lead = runOf(copy) - runOf(than);
  return lead ? lead > 0 : saveCountOf(copy) > saveCountOf(than);
}

function runOf(data: RoleData | null): number {
  return Math.max(0, toInt(data?.[inKey.Run]));
}

/** The number that the server gives to this run. Should it have lost its count, the copy on this device knows better. */
export function numberOfRun({ Run }: RoleData, ours: RoleData | null): number | undefined {
  return isNull(Run) ? undefined : Math.max(toInt(Run), runOf(ours) + 1);
}

/** The server's copy out of its reply. One that can't be read counts as empty, and is put aside for somebody who can. */
export function readReply(reply: unknown): RoleData {
  const data = typeof reply === 'string' && reply ? parse(reply) : reply;
  const copy = isRoleData(data) ? data : {};
  copy[inKey.SaveCount] ??= 0;
  return copy;
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    xlaya.error('[G_ERR]', 'UserData', `no JSON, ${text.length} characters`);
    // The first one holds the most: after it, the player has begun anew.
    if (!Platform.inst.getLocalStorage(brokenCopyKey)) Platform.inst.setLocalStorage(brokenCopyKey, text);
    return null;
  }
}

/** Whether the device's copy is this player's; somebody else may have played here before. */
export function isOwnCopy(copy: RoleData, theirs: RoleData): boolean {
  const here = new BGLoginData(copy[inKey.CRC]);
  const there = new BGLoginData(theirs[inKey.CRC]);
  if (here.openID && there.openID && here.openID !== there.openID) {
    xlaya.error('[G_ERR]', 'UserData.CRC', String(here), String(there));
  }
  return !here.openID || here.openID === BGAsk.openID;
}

/** Whether the login of this run was the last to work on the copy. */
export function isStampedByThisLogin(copy: RoleData): boolean {
  const { openID, uniqueID, crc } = BGAsk.loginData.stamp;
  const last = copy[inKey.CRC] ?? {};
  return last.openID === openID && last.uniqueID === uniqueID && last.crc === crc;
}
