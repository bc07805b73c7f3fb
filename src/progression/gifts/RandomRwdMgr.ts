import type { RandomRwdEvent } from '../../../world/tables/types';
import { ItemBag } from '../../data/items/ItemBag';
import { FuncData } from '../../data/records/FuncData';
import { RpcServer } from '../../data/records/RpcServer';
import { sheets } from '../../engine/load/sheets';
import { AppSetting } from '../../foundation/AppSetting';
import { Cfg } from '../../foundation/Cfg';
import { GameDataKey } from '../../foundation/storageKeys';
import { TimerServer } from '../../foundation/TimerServer';
import { TimeUtil } from '../../foundation/TimeUtil';
import { isArray, isNumber } from '../../foundation/values';
import { ShareUtil } from '../../link/ShareUtil';
import { StorageEntry } from '../../link/store/StorageEntry';
import { MainDlg } from '../../park/home/MainDlg';
import { FreePromote, type Promote } from '../../shop/promotions/FreePromote';
import { DlgMgr } from '../../ui/DlgMgr';

const noneYet = -1;
const unlimited = -1;

/** The functions of the game for which some of the rewards are. */
const functionOf: Record<number, string | undefined> = {
  [ItemBag.FishingTicket]: 'fish',
  [ItemBag.InviteLetter]: 'explore',
};

/** Lets a bubble with a reward come to the home screen now and then; the rewards take turns by their ids. */
export class RandomRwdMgr {
  private static _me: RandomRwdMgr | null = null;

  /** Seconds until the next bubble; fewer with each one. */
  private _interval = 60;
  private _timer: number | null = null;
  private _event: RandomRwdEvent | null = null;
  private _appearTime = 0;
  /** Nothing was open when the next reward was looked for. */
  private _interrupt = false;

  static get me(): RandomRwdMgr {
    RandomRwdMgr._me ??= new RandomRwdMgr();
    return RandomRwdMgr._me;
  }

  /** Once, when the game starts. The home screen plans the first bubble. */
  init(): void {
    this._interval = Cfg.RandomRwdCfg.initInterval;
    RpcServer.funcData.on(FuncData.Event.Unlock, this, this._handleUnlock);
  }

  /** The one that comes next, or is there. */
  get randomRwdCfg(): RandomRwdEvent | null {
    return this._event;
  }

  /** When the last one came, in seconds of the game clock. */
  get appearTime(): number {
    return this._appearTime;
  }

  planNextRandomEvent(): void {
    this.stopPlan();
    this._event = this._chooseNext();
    this._interrupt = !this._event;
    if (this._event) this._timer = TimerServer.me.delay(this._interval, this, this._generateRandomRwd);
  }

  stopPlan(): void {
    this._timer = TimerServer.me.destroy(this._timer);
  }

  cutDownInterval(): void {
    const { minInterval, cutDown } = Cfg.RandomRwdCfg;
    this._interval = Math.max(minInterval, this._interval - cutDown);
  }

  /** The player has claimed it once more today. */
  gainRandomReward({ id }: RandomRwdEvent): void {
    const claims = new Map(this._claims).set(id, this.getTodayRandomEventGainCount(id) + 1);
    StorageEntry.today.setValue(GameDataKey.RandomRwdGain, [...claims]);
  }

  getTodayRandomEventGainCount(id: number): number {
    return new Map(this._claims).get(id) ?? 0;
  }

  /** The reward point that pays for a bubble with that item. */
  getPromoteCfg(itemID: number): Promote | undefined {
    const { RandomRwd_coin, RandomRwd_Diamond, RandomRwd_fishing, RandomRwd_explore } = Cfg.FreePromoteCfg;
    const entries: Record<number, Promote | undefined> = {
      [ItemBag.MoneyId]: RandomRwd_coin,
      [ItemBag.MoneyBagId]: RandomRwd_coin,
      [ItemBag.DiamondId]: RandomRwd_Diamond,
      [ItemBag.FishingTicket]: RandomRwd_fishing,
      [ItemBag.InviteLetter]: RandomRwd_explore,
    };
    return entries[itemID];
  }

  /** Pairs of an event's id and its claims of today. */
  private get _claims(): [number, number][] {
    const saved: unknown[] = StorageEntry.today.getValue(GameDataKey.RandomRwdGain, []);
    return saved.filter((pair): pair is [number, number] => isArray(pair) && isNumber(pair[1]));
  }

  private _chooseNext(): RandomRwdEvent | null {
    const events = Cfg.RandomRwdCfg.events.filter((event) => this._isOpen(event)).sort((a, b) => a.id - b.id);
    const lastId: number = StorageEntry.today.getValue(GameDataKey.RandomRwdLastId, noneYet);
    return events.find(({ id }) => id > lastId) ?? events[0] ?? null;
  }

  private _isOpen({ id, type, itemId, max = unlimited }: RandomRwdEvent): boolean {
    const func = functionOf[itemId];
    if (func && !RpcServer.funcData.isFuncOpen(func)) return false;
    if (max >= 0 && this.getTodayRandomEventGainCount(id) >= max) return false;
    if (type === 'share') return !ShareUtil.occluded && !AppSetting.isReview;
    return Boolean(FreePromote.me.getNextPromote(this.getPromoteCfg(itemId)));
  }

  private _generateRandomRwd(): void {
    if (!sheets.areComplete) {
      // While the game's pictures are on their way, its icon would come late.
      this._timer = TimerServer.me.delay(1, this, this._generateRandomRwd);
      return;
    }
    this._timer = null;
    this._appearTime = TimeUtil.nowTime;
    DlgMgr.getDlg(MainDlg)?.showRandomRwdBtn();
    StorageEntry.today.setValue(GameDataKey.RandomRwdLastId, this._event!.id);
  }

  private _handleUnlock(name: string): void {
    const isWaitedFor = this._interrupt && Object.values(functionOf).includes(name);
    if (name === 'randomRwd' || isWaitedFor) this.planNextRandomEvent();
  }
}
