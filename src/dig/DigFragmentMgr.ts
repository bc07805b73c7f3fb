import type { PresetDig } from '../../world/tables/types';
import { book } from '../data/booking';
import { ItemBag } from '../data/items/ItemBag';
import type { GotFragments } from '../data/records/DigData';
import { RpcServer } from '../data/records/RpcServer';
import type { DigStart } from '../data/records/SimuRpcProxy';
import type { DigDraws } from '../data/services';
import { CollectionBuffType } from '../data/tables/CollectionTable';
import type { DigLevelBase } from '../data/tables/DigLevelTable';
import type { Weighted } from '../data/tables/SheetRow';
import { TableServer } from '../data/tables/TableServer';
import { _Math } from '../foundation/_Math';
import { Cfg } from '../foundation/Cfg';
import { Apc, type ApcBase } from '../foundation/ferrun/Apc';
import { GameDataKey } from '../foundation/storageKeys';
import { toNumber } from '../foundation/values';
import { xlaya } from '../foundation/xlaya';
import { StorageEntry } from '../link/store/StorageEntry';
import { functionSlot } from '../park/services';
import { DlgMgr } from '../ui/DlgMgr';
import { guideSlot } from '../ui/services';
import { type Board, blockSize, handleOffsetY, stoneOffsetX } from './board';
import { CollectionMgr } from './CollectionMgr';
import { Dig } from './Dig';
import { dealBoard } from './dealBoard';
import { FossilPools, type PoolID } from './FossilPools';
import { isPlayable, type UnfinishedDig } from './presets';
import { DigFragmentDlg } from './screen/DigFragmentDlg';

/** Pieces that lie badly leave no room for a big one now and then; never so often in a row. */
const mostDeals = 100;
/** After a dig without a fossil. */
const compensation = 0.2;

/** Draws what lies in the ground, and keeps what the screens of a dig share. */
export class DigFragmentMgr implements DigDraws {
  /** Side of a cell. */
  static readonly blockSize = blockSize;
  /** Stones are wider than their cells. */
  static readonly stoneOffsetX = stoneOffsetX;
  /** What the player drags floats above the finger. */
  static readonly handleOffsetY = handleOffsetY;

  private static _me: DigFragmentMgr | null = null;

  /** The level where the player digs. */
  curStageIdx: number | undefined;
  /** The fossils drawn last, in the order of their pools. */
  private _curSelectFragment: number[] = [];

  static get me(): DigFragmentMgr {
    DigFragmentMgr._me ??= new DigFragmentMgr();
    return DigFragmentMgr._me;
  }

  /** How often the player can still get chisels without a video. */
  get chiselDurTime(): number {
    return toNumber(StorageEntry.remote.getValue(GameDataKey.ChiselDurTime, 0));
  }

  set chiselDurTime(times: number) {
    StorageEntry.remote.setValue(GameDataKey.ChiselDurTime, times);
  }

  get isGuiding(): boolean {
    return guideSlot.use.checkIsGuiding(Cfg.GuideName.Dig);
  }

  // Bombs.

  get boomItemId(): number {
    return Cfg.DigCfg.boomCostItem;
  }

  get boomNum(): number {
    return ItemBag.me.getItemNum(this.boomItemId);
  }

  /** False when there are too few. */
  useBoom(num = 1): boolean {
    return book({ pay: [{ id: this.boomItemId, num }] }) !== null;
  }

  // What lies in the ground.

  /** One fossil of each of the first two pools, and sometimes one of the third. */
  randomFossilByScene(level: number | string): number[] | null {
    const row = levelRow(level);
    if (!row) return null;
    const rate = row.threeFossilRate + (RpcServer.digData.digCompensation ? compensation : 0);
    const pools: PoolID[] = _Math.expect(rate) ? [1, 2, 3] : [1, 2];
    const [first, second, third] = pools.map((pool) => FossilPools.draw(row.id, pool));
    if (!first || !second) return null;
    const all = third ? [first, second, third] : [first, second];
    const fragments = all.reduce((sum, id) => sum + TableServer.fossilTable.getFossil(id)!.part.length, 0);
    this._curSelectFragment = fragments > row.maxFragmen ? [first, second] : all;
    this.curStageIdx = row.id;
    return this._curSelectFragment;
  }

  /** One collectible at most. The first ones are for sure, until the player knows what they are for. */
  randomCollects(level: number | string): number[] {
    const { collectionGet, collection } = Cfg.FuncList;
    if (!functionSlot.use.isFuncOpen(collectionGet)) return [];
    if (!functionSlot.use.isFuncOpen(collection)) return [Cfg.CollectionCfg.firstFreeCollection];
    const { collectProb, collectPool } = levelRow(level)!;
    const more = CollectionMgr.me.getBuffByType(CollectionBuffType.digMore);
    return _Math.expect(collectProb * (1 + more)) ? [pick(collectPool)] : [];
  }

  randomLimitItem(level: number | string): number | undefined {
    const { limitRate, limitPool } = levelRow(level)!;
    return _Math.expect(limitRate) ? pick(limitPool) : undefined;
  }

  randomFakeNum(level: number | string): number {
    const { minFakeFragment, maxFakeFragment } = levelRow(level)!;
    return _Math.random_closed_int(minFakeFragment, maxFakeFragment);
  }

  /** Fills the board up to the number of objects that it should have. */
  randomItem(level: number | string, otherNum: number): ReturnType<DigDraws['randomItem']> {
    const { minItem, maxItem, itemPool } = levelRow(level)!;
    const room = Math.max(0, _Math.random_closed_int(minItem, maxItem) - otherNum);
    const goods = Array.from({ length: room }, () => pick(itemPool));
    const { MoneyId, DiamondId, InviteLetter } = ItemBag;
    const count = (id: number) => goods.filter((one) => one === id).length;
    return {
      money: count(MoneyId),
      diamond: count(DiamondId),
      hireTicket: count(InviteLetter),
      other: goods.filter((id) => id !== MoneyId && id !== DiamondId && id !== InviteLetter),
    };
  }

  randomStone(level: number | string): number {
    const { gapStone, normalStone } = Cfg.DigCfg;
    const stones = _Math.expect(levelRow(level)!.gapStoneRate) ? gapStone : normalStone;
    return stones[_Math.random_range_int(0, stones.length)];
  }

  /** Draws a dig and lays it out. The continuation gets the `Board`, or null when there is nothing to dig. */
  randomEveryPos(level: number): ApcBase {
    return Apc.process((complete) => {
      RpcServer.digData.askDig(level).then((start: DigStart, success: boolean) => {
        complete(success ? this._dealBoard(level, start) : null);
      });
    });
  }

  // What comes out of it.

  /** These fossils were drawn, perhaps before the game was left. */
  resume(level: number, fossils: number[]): void {
    this.curStageIdx = level;
    this._curSelectFragment = fossils;
  }

  getIdByIdx(place: number): number | undefined {
    return this._curSelectFragment[place];
  }

  /** Takes the fossil at that place of the last draw out of its pool; answers what to store for that pool. */
  getFragment(place: number): GotFragments | undefined {
    const fossil = this.getIdByIdx(place);
    if (!fossil || !this.curStageIdx) return undefined;
    return FossilPools.take(this.curStageIdx, (place + 1) as PoolID, fossil);
  }

  /** What to tell of an item when it is found for the first time. */
  getIntroduceItemCfgById(item: number): { id: number; desc: string } | undefined {
    return Cfg.DigCfg.introduceItems.find(({ id }) => id === item);
  }

  // The dig that isn't over. Whoever leaves the game in the middle of it finds it again.

  startCfgLevel(level: number, cfg: PresetDig, state: Partial<UnfinishedDig> = {}): void {
    StorageEntry.remote.setValue(GameDataKey.CurCfgLevel, { ...state, level, cfg });
  }

  endCfgLevel(): void {
    StorageEntry.remote.setValue(GameDataKey.CurCfgLevel, undefined);
  }

  /** Goes back to the one that was left. Answers whether there is one. */
  checkCurCfgLevel(): boolean {
    const saved: unknown = StorageEntry.remote.getValue(GameDataKey.CurCfgLevel, null);
    if (isPlayable(saved)) {
      if (!DlgMgr.getDlg(DigFragmentDlg)) DigFragmentDlg.resume(new Dig(saved));
      return true;
    }
    if (saved !== null) this.endCfgLevel();
    return false;
  }

  private _dealBoard(level: number, start: DigStart): Board | null {
    for (let deal = 0; deal < mostDeals; deal += 1) {
      const board = dealBoard(start, levelRow(level)!, () => this.randomStone(level));
      if (board) return board;
    }
    xlaya.error('[G_ERR]', `dig level ${level} has more to lay out than its board holds`);
    return null;
  }
}

function levelRow(level: number | string): DigLevelBase | undefined {
  return TableServer.digLevelTable.getDigLevel(level);
}

function pick(pool: Weighted[]): number {
  return pool[_Math.rand_weights_by(pool, 'rate')].id;
}
