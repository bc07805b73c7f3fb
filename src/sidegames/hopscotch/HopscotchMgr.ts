import type { HopscotchCfg, HopscotchLevel } from '../../../world/tables/types';
import { book, type Receipt } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { FuncData } from '../../data/records/FuncData';
import { RpcServer } from '../../data/records/RpcServer';
import { RewardVO } from '../../data/rewards';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { GameDataKey } from '../../foundation/storageKeys';
import { toInt, toNumber } from '../../foundation/values';
import { StorageEntry } from '../../link/store/StorageEntry';
import { GeneralRewardDlg } from '../../park/home/GeneralRewardDlg';
import { ItemFly } from '../../park/home/ItemFly';
import { flies } from '../../park/home/showGain';
import { functionSlot } from '../../park/services';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';

/** What a row pays, and how a special block looks. */
export const HopscotchRewardType = { startBlock: 0, item: 1, block: 2 } as const;

/** What a row of the type `block` does to the walk. */
export const HopscotchBlockEffectType = { addDice: 1, moveForword: 2, moveBack: 3 } as const;

type RewardRow = HopscotchCfg['rewards'][number];
export type SpecialBlock = HopscotchLevel['spBlock'][number];
/** What lies on a block: a row of the rewards, paid to who stays there and to who passes by. */
export type BlockReward = Pick<SpecialBlock['reward'][number], 'id'> & { stayNum?: number; passNum?: number };

/** What a block has brought. */
export interface Landing {
  receipt: Receipt;
  /** So far it sends the chess on, or back below 0. */
  hops: number;
  dice: { id: number; num: number; icon: string } | null;
}

/** The hopscotch board of the day: which it is, what lies on it, and what its blocks pay. */
export class HopscotchMgr extends EventDispatcher {
  static readonly Event = { diceTimesChange: 'diceTimesChange' } as const;
  /** Its row has the picture of the dice. */
  static readonly diceRewardId = 11;

  private static _me: HopscotchMgr | null = null;

  private constructor() {
    super();
    RpcServer.funcData.on(FuncData.Event.Unlock, this, (name: string) => {
      if (Cfg.FuncList[name] === Cfg.FuncList.hopscotch) NotifyMgr.me.invalidNode(NotifyNodeID.hopscotch);
    });
  }

  static get me(): HopscotchMgr {
    HopscotchMgr._me ??= new HopscotchMgr();
    return HopscotchMgr._me;
  }

  // The board of the day.

  get hopscotchLv(): number {
    const { randomLvPool } = Cfg.HopscotchLevelCfg;
    const today = toNumber(StorageEntry.today.getValue(GameDataKey.HopscotchLv));
    if (randomLvPool.includes(today)) return today;
    const lv = randomLvPool[_Math.random_range_int(0, randomLvPool.length)];
    StorageEntry.today.setValue(GameDataKey.HopscotchLv, lv);
    return lv;
  }

  /** Not any more for one that was left open at midnight: the new day has a board of its own. */
  get isBoardOfToday(): boolean {
    return StorageEntry.today.getValue(GameDataKey.HopscotchLv) !== undefined;
  }

  /** The block on which the chess stands. */
  get place(): number {
    return Math.max(0, toInt(StorageEntry.today.getValue(GameDataKey.CurJumpBlock, 0)));
  }

  set place(block: number) {
    if (this.isBoardOfToday) StorageEntry.today.setValue(GameDataKey.CurJumpBlock, block);
  }

  /** How far the last throw still leads, below 0 back. Whoever leaves the game in the middle of a walk goes on where he was. */
  get hopsLeft(): number {
    return toNumber(StorageEntry.remote.getValue(GameDataKey.HopscotchWalk, 0));
  }

  set hopsLeft(hops: number) {
    StorageEntry.remote.setValue(GameDataKey.HopscotchWalk, hops || null);
  }

  /** What today's special blocks hold. */
  get spHopscotchBlock(): { id: number; cfg: BlockReward }[] {
    const blocks: { id: number; cfg: BlockReward }[] = StorageEntry.today.getValue(GameDataKey.SpHopscotchBlock, []);
    return blocks.filter((block) => this.getRewardCfg(block?.cfg?.id));
  }

  set spHopscotchBlock(blocks: { id: number; cfg: BlockReward }[]) {
    if (this.isBoardOfToday) StorageEntry.today.setValue(GameDataKey.SpHopscotchBlock, blocks);
  }

  tryGetSpHopscotchBlock(index: number): BlockReward | undefined {
    return this.spHopscotchBlock.find(({ id }) => id === index)?.cfg;
  }

  freshSpHopscotchBlcok(index: number, cfg: BlockReward): void {
    const blocks = this.spHopscotchBlock;
    const block = blocks.find(({ id }) => id === index);
    if (block) block.cfg = cfg;
    else blocks.push({ id: index, cfg });
    this.spHopscotchBlock = blocks;
  }

  getSpBlockCfgByIdx(lv: number, index: number): SpecialBlock | undefined {
    return Cfg.HopscotchLevelCfg[`lv${lv}`]?.spBlock.find(({ block }) => block === index);
  }

  getRewardCfg(id: number): RewardRow | undefined {
    return Cfg.HopscotchCfg.rewards.find((row) => row.id === id);
  }

  // Dice.

  /** Thrown today. */
  get diceTimesToday(): number {
    return toNumber(StorageEntry.today.getValue(GameDataKey.DiceTimes, 0));
  }

  set diceTimesToday(times: number) {
    StorageEntry.today.setValue(GameDataKey.DiceTimes, times);
    this.event(HopscotchMgr.Event.diceTimesChange);
  }

  /** Left today. */
  get diceNum(): number {
    return toNumber(StorageEntry.today.getValue(GameDataKey.DiceNum, Cfg.HopscotchCfg.startDiceNum));
  }

  set diceNum(num: number) {
    StorageEntry.today.setValue(GameDataKey.DiceNum, num);
  }

  refreshReminder(): boolean {
    return functionSlot.use.isFuncOpen(Cfg.FuncList.hopscotch) && this.diceNum > 0;
  }

  // Rewards.

  /** Books what a row pays; `mark` notes the hop that leads there. The answer is shown when the chess has landed. */
  tryGetReward(id: number, num: number, mark: () => void): Landing {
    const row = this.getRewardCfg(id);
    const isItem = row?.type === HopscotchRewardType.item && ItemBag.me.getItemBase(row.itemId) !== undefined;
    const effect = row?.type === HopscotchRewardType.block ? row.itemId : 0;
    const { addDice, moveForword, moveBack } = HopscotchBlockEffectType;
    const hops = { [moveForword]: num, [moveBack]: -num }[effect] ?? 0;
    const receipt = book({
      gain: isItem ? [RewardVO.item(row.itemId, num)] : [],
      mark: () => {
        mark();
        if (hops) this.hopsLeft = hops;
        if (effect === addDice) this.diceNum += num;
      },
    });
    return { receipt, hops, dice: effect === addDice ? { id: 0, num, icon: row!.icon } : null };
  }

  /** `from` is the point of the stage where coins and diamonds start to fly. */
  showReward({ receipt, dice }: Landing, from: { x: number; y: number }): void {
    if (dice) GeneralRewardDlg.showRewardNotItem([dice]);
    else if (!receipt.every(flies)) GeneralRewardDlg.show(receipt);
    else for (const gain of receipt) ItemFly.flyGain(gain, ItemFly.globalToLocal(from));
  }
}
