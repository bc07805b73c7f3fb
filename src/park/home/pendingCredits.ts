import { ItemBag } from '../../data/items/ItemBag';
import { GameDataKey } from '../../foundation/storageKeys';
import { StorageEntry } from '../../link/store/StorageEntry';

/** By play id: what that flight brings. */
type PendingCredits = Record<string, { id: number; num: number }>;

// What flights are still to credit, noted on this device, so that a run that ends in mid-flight costs the player nothing.
// The role data are kept at the same moments: otherwise a sudden end could leave a reward paid that can be claimed again, or
// one that is neither here nor there.

export function notePending(playID: number, id: number, num: number): void {
  StorageEntry.remote.keepNow();
  write({ ...read(), [playID]: { id, num } });
}

/** Puts the amount into the bag. The note goes first: whatever fails after that, nothing is paid twice. */
export function credit(playID: number, id: number, num: number): void {
  forget(playID);
  ItemBag.me.addItem(id, num);
  StorageEntry.remote.keepNow();
}

/** Credits what flights have left behind that are no more. */
export function creditLeftovers(isFlying: (playID: number) => boolean): void {
  for (const [key, left] of Object.entries(read())) {
    const playID = Number(key);
    if (isFlying(playID)) continue;
    if (isSound(left)) credit(playID, left.id, left.num);
    else forget(playID);
  }
}

function forget(playID: number): void {
  const { [playID]: _, ...others } = read();
  write(others);
}

function read(): PendingCredits {
  return StorageEntry.local.getValue(GameDataKey.MissingItemOnFly) ?? {};
}

function write(credits: PendingCredits): void {
  StorageEntry.local.setValue(GameDataKey.MissingItemOnFly, credits);
}

/** Players can write into the store of their device what they like. */
function isSound(left: Partial<PendingCredits[string]> | null): left is PendingCredits[string] {
  const { id = 0, num = 0 } = left ?? {};
  return Boolean(ItemBag.me.getItemBase(id)?.id) && Number.isFinite(num) && num > 0;
}
