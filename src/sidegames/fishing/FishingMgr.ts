import type { FishingReward, ItemCount } from '../../../world/tables/types';
import { ItemBag } from '../../data/items/ItemBag';
import { Player } from '../../data/player/Player';
import { RpcServer } from '../../data/records/RpcServer';
import { TableServer } from '../../data/tables/TableServer';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { GameDataKey } from '../../foundation/storageKeys';
import { toNumber } from '../../foundation/values';
import { StorageEntry } from '../../link/store/StorageEntry';
import { functionSlot } from '../../park/services';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { FishingPools, levelCfg, type Quality } from './FishingPools';

/** In the tables, one fossil of any vorn whose dig level is open. */
const anyFossil = 999;

/** Something that floats in the water. */
export interface FishingItemArgs {
  /** Of its row among the rewards, or the fossil's own. */
  id: number;
  num: number;
  /** Which marker of the board it comes from; nothing where all are taken. */
  pos?: number;
  quality: number;
  /** One of the rare finds, which leave their deck when they are landed. */
  isLimit?: boolean;
}

/** The rules of fishing: what floats in which water, how often the player has fished, and the holy vorns that are won by it. */
export class FishingMgr extends EventDispatcher {
  static readonly Event = {
    /** (runs of today). */
    FishingCountChange: 'fishing_count_change',
  } as const;

  static readonly moneyRewardId = 7;
  static readonly diamondRewardId = 8;

  private static _me: FishingMgr | null = null;

  private readonly _pools = new FishingPools();

  private constructor() {
    super();
    ItemBag.me.on(ItemBag.Event_Add, this, (id: number) => {
      if (id === ItemBag.FishingTicket) NotifyMgr.me.invalidNode(NotifyNodeID.fishBtn);
    });
  }

  static get me(): FishingMgr {
    FishingMgr._me ??= new FishingMgr();
    return FishingMgr._me;
  }

  // What floats in the water.

  /** Draws the things of one quality for a run; the rare ones come first. None leaves its deck by that. */
  randomQuality(lv: number, quality: Quality): FishingItemArgs[] {
    const cfg = levelCfg(lv)?.[`quality${quality}`];
    if (!cfg) {
      console.error('钓鱼随机品质错误', lv, quality);
      return [];
    }
    const { limit, normal } = cfg.rewards;
    const places = [...cfg.pos];
    const total = _Math.random_closed_int(cfg.itemNum.min, cfg.itemNum.max);
    const wanted = _Math.random_closed_int(limit.randomNum.min, limit.randomNum.max);
    const rare = drawRare(this._pools.left(lv, quality), Math.min(wanted, total));
    const items: FishingItemArgs[] = rare.map((id) => {
      return { id: realId(id), num: 1, pos: takeAny(places), quality, isLimit: true };
    });
    const common = normal.filter(canBeDrawn);
    while (items.length < total && common.length) {
      if (!places.length) {
        console.log('普通随机道具没位置随机');
        break;
      }
      const { id, num } = common[_Math.rand_weights_by(common, 'wight')];
      items.push({ id: realId(id), num, pos: takeAny(places), quality });
    }
    return items;
  }

  /** A fossil that no row names gets one of its own. */
  getRewardCfg(id: number): FishingReward | undefined {
    const row = Cfg.FishingCfg.rewards.find((reward) => reward.id === id);
    if (row) return row;
    const fossil = TableServer.fossilTable.getFossil(id);
    return fossil && { id: anyFossil, itemId: id, name: '', icon: [fossil.fossilRes] };
  }

  get moneyRewardCfg(): FishingReward | undefined {
    return this.getRewardCfg(FishingMgr.moneyRewardId);
  }

  get diamondRewardCfg(): FishingReward | undefined {
    return this.getRewardCfg(FishingMgr.diamondRewardId);
  }

  /** A rare find has been landed. */
  deductItemFromPool(lv: number, quality: Quality, id: number, num: number): void {
    this._pools.take(lv, quality, id, num);
  }

  // Runs.

  /** All that were ever started. */
  get fishingCount(): number {
    return toNumber(StorageEntry.remote.getValue(GameDataKey.FishingCount, 0));
  }

  set fishingCount(count: number) {
    StorageEntry.remote.setValue(GameDataKey.FishingCount, count);
  }

  get fishingCountToday(): number {
    return toNumber(StorageEntry.today.getValue(GameDataKey.FishingCount, 0));
  }

  set fishingCountToday(count: number) {
    if (count === this.fishingCountToday) return;
    StorageEntry.today.setValue(GameDataKey.FishingCount, count);
    this.event(FishingMgr.Event.FishingCountChange, count);
  }

  refreshReminder(): boolean {
    return this.isFishingUnlocked() && ItemBag.me.hasItem(ItemBag.FishingTicket);
  }

  isFishingUnlocked(): boolean {
    return functionSlot.use.isFuncOpen(Cfg.FuncList.fish);
  }

  /** The park level that opens fishing. */
  getFinshingUnlockLevel(): number {
    return Cfg.FuncList.fish.condition?.parkLevel ?? 0;
  }

  // Holy vorns: fished, where others are dug up.

  getSpVornCfgByLv(lv: number) {
    return Cfg.SpVornCfg.spVorn.find(({ fishLv }) => fishLv === lv);
  }

  getSpVornCfgByVorn(id: number) {
    return Cfg.SpVornCfg.spVorn.find((row) => row.id === id);
  }

  isSpVorn(vornId: number): boolean {
    return TableServer.vornTable.isSpecialVorn(TableServer.vornTable.getVornType(vornId));
  }

  /** Whether the park is large enough for its water. */
  isSpVornUnlocked(spId: number): boolean {
    const row = this.getSpVornCfgByVorn(spId);
    return row !== undefined && Player.level >= row.unlock;
  }
}

const anyOf = <T>(list: readonly T[]) => _Math.random_range_int(0, list.length);

/** Nothing when the list is empty. */
function takeAny<T>(list: T[]): T | undefined {
  return list.length ? list.splice(anyOf(list), 1)[0] : undefined;
}

/** Each kind has the same chance, however many of it there are. */
function drawRare(deck: readonly ItemCount[], most: number): number[] {
  const left = deck.filter(canBeDrawn).map(({ id, num }) => ({ id, num }));
  const drawn: number[] = [];
  while (drawn.length < most && left.length) {
    const index = anyOf(left);
    const entry = left[index];
    drawn.push(entry.id);
    entry.num -= 1;
    if (entry.num <= 0) left.splice(index, 1);
  }
  return drawn;
}

/** Before the first dig level has opened, there is no fossil to stand for. */
function canBeDrawn({ id }: ItemCount): boolean {
  return id !== anyFossil || RpcServer.vornData.getAllUnlockCfg().length > 0;
}

function realId(id: number): number {
  return id === anyFossil ? randomOneUnlockFossil() : id;
}

/** The fossils of which a skeleton has more come more often. */
function randomOneUnlockFossil(): number {
  const vorns = RpcServer.vornData.getAllUnlockCfg();
  const { parts } = vorns[anyOf(vorns)];
  return parts[Math.max(0, _Math.rand_weights_by(parts, 'num'))].id;
}
