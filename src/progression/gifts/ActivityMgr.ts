import type { ActivityCfg, CalendarTime, ItemCount } from '../../../world/tables/types';
import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { RewardVO } from '../../data/rewards';
import { Cfg } from '../../foundation/Cfg';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { GameDataKey } from '../../foundation/storageKeys';
import { TimeUtil } from '../../foundation/TimeUtil';
import { ttt } from '../../foundation/text';
import { StorageEntry } from '../../link/store/StorageEntry';
import { GeneralRewardDlg } from '../../park/home/GeneralRewardDlg';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';

export type Activity = ActivityCfg['newYear'];
export type ActivityReward = Activity['rewardList'][number];

interface ActivityData {
  /** How often each prize was taken, by its number. */
  getTime?: (number | null)[];
  /** The year in which the activity began that these counts are for; without it, they are for the present one. */
  year?: number;
}

/** Activities that come and go with the calendar: what they ask for can be earned until one day, and exchanged until another. */
export class ActivityMgr extends EventDispatcher {
  static readonly ActivityType = { newYear: 'newYear' } as const;
  /** Something was exchanged. */
  static readonly Event = { Exchange: 'Exchange' } as const;

  private static _me: ActivityMgr | null = null;

  /** In this run. */
  newYearDlgOpened = false;

  private constructor() {
    super();
    ItemBag.me.on(ItemBag.Event_Num, this, () => NotifyMgr.me.invalidNode(NotifyNodeID.newYearActivity));
  }

  static get me(): ActivityMgr {
    ActivityMgr._me ??= new ActivityMgr();
    return ActivityMgr._me;
  }

  // The calendar.

  /** Whether what it asks for can be earned now. */
  checkActivityIntime(activity: Activity): boolean {
    const { start, end } = momentsOf(activity);
    return isBetween(start, end);
  }

  /** Whether its prizes can be had now. */
  checkEntryInTime(activity: Activity): boolean {
    const { start, entryEnd } = momentsOf(activity);
    return isBetween(start, entryEnd);
  }

  /** Seconds. */
  getActivityRestTime(activity: Activity): number {
    return secondsUntil(momentsOf(activity).end);
  }

  /** Seconds. */
  getActivityEntryRestTime(activity: Activity): number {
    return secondsUntil(momentsOf(activity).entryEnd);
  }

  // The exchange.

  get newYearData(): ActivityData {
    return readActivities().newYear ?? {};
  }

  set newYearData(data: ActivityData) {
    StorageEntry.remote.setValue(GameDataKey.Activity, { ...readActivities(), newYear: data });
  }

  /** How often the player has taken that prize. */
  getRewardGetTime(id: number, name: string): number {
    return name === ActivityMgr.ActivityType.newYear ? (this._counts[id] ?? 0) : 0;
  }

  /** Each winter has its own. */
  private get _counts(): readonly (number | null)[] {
    const thisWinter = yearOf(Cfg.ActivityCfg.newYear);
    const { getTime = [], year = thisWinter } = this.newYearData;
    return year === thisWinter ? getTime : [];
  }

  /** Answers whether the player got the prize; if not, a tip has said why. */
  tryGetReward(id: number, activity: Activity): boolean {
    const prize = activity.rewardList[id];
    if (!prize) return false;
    const times = this.getRewardGetTime(id, activity.name);
    if (prize.limit && times >= prize.limit) {
      MessageTip.popTip(ttt('该道具已兑换完，请兑换其他道具'));
      return false;
    }
    const receipt = book({
      pay: prize.costList,
      gain: [new RewardVO(prize.rewardId, prize.rewardNum, prize.rewardType)],
      mark: () => {
        const getTime = [...this._counts];
        getTime[id] = times + 1;
        this.newYearData = { getTime, year: yearOf(Cfg.ActivityCfg.newYear) };
      },
    });
    if (!receipt) {
      MessageTip.popTip(ttt('道具不足'));
      return false;
    }
    GeneralRewardDlg.show(receipt);
    this.event(ActivityMgr.Event.Exchange);
    return true;
  }

  /** Shows until the player has had a look, and whenever the first prize can be paid. */
  refreshNewYearReminder(): boolean {
    const first = Cfg.ActivityCfg.newYear.rewardList.find(({ id }) => id === 0);
    return (first !== undefined && isCovered(first.costList)) || !this.newYearDlgOpened;
  }
}

const readActivities = (): { newYear?: ActivityData } => StorageEntry.remote.getValue(GameDataKey.Activity) ?? {};

const isCovered = (costs: readonly ItemCount[]) => costs.every(({ id, num }) => ItemBag.me.checkItem(id, num, false));

const now = () => TimeUtil.now.getTime();
const isBetween = (start: number, end: number) => start <= now() && now() <= end;
const secondsUntil = (moment: number) => Math.max(0, moment - now()) / 1000;

const yearOf = (activity: Activity) => new Date(momentsOf(activity).start).getFullYear();

interface Moments {
  start: number;
  end: number;
  entryEnd: number;
}

/** In milliseconds. An activity without years comes every year: then it is the one that has begun last. */
function momentsOf(activity: Activity): Moments {
  const thisYear = TimeUtil.now.getFullYear();
  const next = momentsFrom(activity, thisYear);
  return next.start <= now() ? next : momentsFrom(activity, thisYear - 1);
}

function momentsFrom({ startTime, endTime, entryEndTime }: Activity, year: number): Moments {
  const start = toMoment(startTime, year);
  const after = (time: CalendarTime) => {
    const moment = toMoment(time, year);
    return moment < start ? toMoment(time, year + 1) : moment;
  };
  return { start, end: after(endTime), entryEnd: after(entryEndTime) };
}

function toMoment({ year, mon, day, hour, min, sec }: CalendarTime, fallback: number): number {
  return new Date(year ?? fallback, mon - 1, day, hour, min, sec).getTime();
}
