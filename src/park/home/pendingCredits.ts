import { ItemBag } from '../../data/items/ItemBag';
import { GameDataKey } from '../../foundation/storageKeys';
import { StorageEntry } from '../../link/store/StorageEntry';

interface Credit {
  id: number;
  num: number;
}

// What flights are still to credit, noted on this device by their play ids, so that a run that ends in mid-flight costs the
// player nothing. Whoever has taken a note away pays it. The role data are kept at the same moments: otherwise a sudden end
// could leave a reward paid that can be claimed again, or one that is neither here nor there.

export function notePending(playID: number, credit: Credit): void {
  StorageEntry.remote.keepNow();
  write({ ...read(), [playID]: credit });
}

export function takeNote(playID: number): Partial<Credit> | null | undefined {
  const { [playID]: credit, ...others } = read();
  write(others);
  return credit;
}

export function pay({ id, num }: Credit): void {
  ItemBag.me.addItem(id, num);
  StorageEntry.remote.keepNow();
}

/** Pays what flights have left behind that are no more. */
export function payLeftovers(isFlying: (playID: number) => boolean): void {
  for (const playID of Object.keys(read()).map(Number)) {
    const left = isFlying(playID) ? null : takeNote(playID);
    if (isSound(left)) pay(left);
  }
}

function read(): Record<string, Partial<Credit> | null> {
  return StorageEntry.local.getValue(GameDataKey.MissingItemOnFly) ?? {};
}

function write(credits: Record<string, Partial<Credit> | null>): void {
  StorageEntry.local.setValue(GameDataKey.MissingItemOnFly, credits);
}

/** Players can write into the store of their device what they like. */
function isSound(left: Partial<Credit> | null | undefined): left is Credit {
  const { id = 0, num = 0 } = left ?? {};
  return Boolean(ItemBag.me.getItemBase(id)?.id) && Number.isFinite(num) && num > 0;
}
