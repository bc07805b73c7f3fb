import { book, type Receipt } from '../data/booking';
import { DigData } from '../data/records/DigData';
import { RpcServer } from '../data/records/RpcServer';
import { VornWhere } from '../data/records/VornSpeci';
import { RewardType, RewardVO } from '../data/rewards';
import { TableServer } from '../data/tables/TableServer';
import { EventDispatcher } from '../foundation/EventDispatcher';
import { GameDataKey } from '../foundation/storageKeys';
import { VornPark } from '../park/VornPark';
import { VornChooseMgr } from './VornChooseMgr';

/** One kind of fossil of a skeleton, and how many of it the player holds. */
export class FragmentItemData {
  constructor(
    readonly id: number,
    readonly icon: string,
    readonly num: number,
  ) {}
}

/** A place in a skeleton. "2-3" is the third of the second kind; the skeleton's picture calls its buttons so. */
export interface Slot {
  fossil: number;
  pos: string;
}

/** The skeletons, and which fossils the player has set into them. */
export class VornPuzzleMgr extends EventDispatcher {
  /** ({id}): a fossil has been set into that vorn. */
  static readonly Event_VornInset = 'Event_VornInset';

  private static _me: VornPuzzleMgr | null = null;

  private constructor() {
    super();
    // Whoever hears of a revived vorn may ask here: a second one would revive it again.
    VornPuzzleMgr._me = this;
    this._finishRevivals();
  }

  /** The first call finishes revivals that the end of the last run has cut off. */
  static get me(): VornPuzzleMgr {
    return VornPuzzleMgr._me ?? new VornPuzzleMgr();
  }

  getVornFossilPosIsInset(vornID: number, fossil: number, pos: string): boolean {
    return RpcServer.digData.getVornFossilPosIsInset(vornID, fossil, pos) ?? false;
  }

  setVornFossilPosIsInset(vornID: number, fossil: number, pos: string, inset = true): void {
    const change = { vorn: vornID, fossil, pos, inset };
    RpcServer.me!.syncMsg(GameDataKey.Dig_Data, DigData.digMsg.fossilPosInset, change);
  }

  /** All places of a skeleton, kind by kind. */
  slotsOf(vornID: number): Slot[] {
    return slotsOf(vornID);
  }

  /** Empties the skeleton. */
  resetVornInsetData(vornID: number): void {
    for (const { fossil, pos } of slotsOf(vornID)) this.setVornFossilPosIsInset(vornID, fossil, pos, false);
  }

  /** The skeleton is whole: it becomes a vorn, and its places are empty for the next one. */
  revive(vornID: number): Receipt {
    const mark = () => {
      this.resetVornInsetData(vornID);
      RpcServer.vornData.addVornTimesToday += 1;
    };
    return book({ gain: [new RewardVO(vornID, 1, RewardType.Vorn)], mark });
  }

  /** How many fossils are set in, and how many the skeleton has. */
  getVornInsetFossilNum(vornID: number): { insetNum: number; confAllNum: number } {
    const confAllNum = slotsOf(vornID).length;
    return { insetNum: confAllNum - this._emptySlots(vornID).length, confAllNum };
  }

  /** Which part of the skeleton the fossil is, from 1, and how many of it there are; zeros when it is none. */
  getFossilIdxAndNum(vornID: number, fossil: number): { idx: number; num: number } {
    const parts = partsOf(vornID);
    const idx = parts.findLastIndex(({ id }) => id === fossil) + 1;
    return { idx, num: parts[idx - 1]?.num ?? 0 };
  }

  /** How many fossils the player holds that still fit in. */
  getVornFossilNum(vornID: number): number {
    const empty = this._emptySlots(vornID).map(({ fossil }) => fossil);
    return [...new Set(empty)].reduce((sum, fossil) => {
      const room = empty.filter((id) => id === fossil).length;
      return sum + Math.min(RpcServer.vornData.getFossilNum(fossil), room);
    }, 0);
  }

  getVornFossilAndNumByID(vornID: number): FragmentItemData[] {
    return partsOf(vornID).map(({ id }) => {
      const held = RpcServer.vornData.getFossilNum(id);
      return new FragmentItemData(id, `fossil/${id}${held > 0 ? 'p' : 'i'}.png`, held);
    });
  }

  private _emptySlots(vornID: number): Slot[] {
    return slotsOf(vornID).filter(({ fossil, pos }) => !this.getVornFossilPosIsInset(vornID, fossil, pos));
  }

  private _finishRevivals(): void {
    for (const { id } of VornChooseMgr.me.chooseItemArray) {
      const { insetNum, confAllNum } = this.getVornInsetFossilNum(id);
      if (confAllNum === 0 || insetNum < confAllNum) continue;
      for (const vorn of this.revive(id)) vorn.credit(showFirstEggs);
    }
  }
}

function partsOf(vornID: number) {
  return TableServer.vornTable.getVorn(vornID)?.parts ?? [];
}

function slotsOf(vornID: number): Slot[] {
  return partsOf(vornID).flatMap(({ id, num }, part) =>
    Array.from({ length: num }, (_, i) => ({ fossil: id, pos: `${part + 1}-${i + 1}` })),
  );
}

/** Takes the player to the first habitat while its vorns still wait in their box. */
function showFirstEggs(): void {
  const { vornData } = RpcServer;
  const type = vornData.getVornTypeByBuilding(1);
  if (!type || !vornData.getVornNum(VornWhere.Box, type) || vornData.getVornNum(VornWhere.Habitat, type)) return;
  VornPark.me.locateBuilding(1, false);
}
