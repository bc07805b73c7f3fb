import { GameDataKey } from '../foundation/storageKeys';
import { StorageEntry } from '../link/store/StorageEntry';
import { ItemBag } from './items/ItemBag';
import { RpcServer } from './records/RpcServer';
import { VornData } from './records/VornData';
import { RewardType } from './rewards';
import { TableServer } from './tables/TableServer';

export interface Credit {
  id: number;
  num: number;
  /** Items go without. */
  type?: RewardType;
}

/**
 * What was booked for the player and has yet to count: it flies, or is still being shown. It is noted in the role data, beside
 * what has earned it: whenever the game ends, both are kept or neither is, and the next run pays. Whoever takes a note away
 * pays it.
 */
export class PendingCredits {
  /** The notes of this run. All others were left behind by an earlier one. */
  private static _own = new Set<string>();
  private static _count = 0;

  /** Answers the note's key. */
  static note(credit: Credit): string {
    // One of an earlier run must not be written over.
    PendingCredits.payLeftovers();
    PendingCredits._count += 1;
    const key = `due${PendingCredits._count}`;
    PendingCredits._own.add(key);
    write({ ...read(), [key]: credit });
    return key;
  }

  static take(key: string): Partial<Credit> | null | undefined {
    PendingCredits._own.delete(key);
    const { [key]: credit, ...others } = read();
    write(others);
    return credit;
  }

  /** Pays what an earlier run has left behind. */
  static payLeftovers(): void {
    for (const key of Object.keys(read())) {
      const left = PendingCredits._own.has(key) ? null : PendingCredits.take(key);
      if (isSound(left)) pay(left);
    }
  }

  static get all(): Credit[] {
    return Object.values(read()).filter(isSound);
  }
}

/** Puts it where it belongs. `housed` is for the camera: it runs when a vorn has its habitat, and nobody has moved in yet. */
export function pay({ id, num, type }: Credit, housed?: () => void): void {
  if (type === RewardType.Vorn) RpcServer.vornData.addVorn(id, num, housed);
  else if (type === RewardType.Fossil) {
    RpcServer.me!.syncMsg(GameDataKey.Bag_Data, VornData.bagMsg.addFossilNum, { id, num });
  } else ItemBag.me.addItem(id, num);
}

function read(): Record<string, Partial<Credit> | null> {
  return StorageEntry.remote.getValue(GameDataKey.MissingItemOnFly) ?? {};
}

function write(credits: Record<string, Partial<Credit> | null>): void {
  StorageEntry.remote.setValue(GameDataKey.MissingItemOnFly, credits);
}

/** Players can write into the store of their device what they like. */
function isSound(left: Partial<Credit> | null | undefined): left is Credit {
  const { id = 0, num = 0, type } = left ?? {};
  return Number.isFinite(num) && num > 0 && isKnown(id, type);
}

function isKnown(id: number, type?: RewardType): boolean {
  if (type === RewardType.Vorn) return TableServer.vornTable.getVorn(id) !== undefined;
  if (type === RewardType.Fossil) return TableServer.fossilTable.getFossil(id) !== undefined;
  return Boolean(ItemBag.me.getItemBase(id)?.id);
}
