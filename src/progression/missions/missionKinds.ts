/*
 * Tells for each kind of daily mission how its count is read and cleared, which function it needs,
 * and where its lead goes. The counts stay fields of the objects that own the deeds; this table
 * only reaches into them. A lead's answer matters to the caller: false keeps the mission dialog
 * open, anything else lets it close. The helpers written as constants have to stand above the
 * table, since it calls them while it is built; the functions below it are hoisted.
 */
import type { DailyMissionKind, DailyPlayCfg } from '../../../world/tables/types';
import { BattleMgr } from '../../battle/BattleMgr';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import { TableServer } from '../../data/tables/TableServer';
import { VornPuzzleDlg } from '../../dig/revival/VornPuzzleDlg';
import { VornChooseMgr } from '../../dig/VornChooseMgr';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import { HabitatDlg } from '../../park/dialogs/HabitatDlg';
import { MainDlg } from '../../park/home/MainDlg';
import { VornPark } from '../../park/VornPark';
import { ShopDlg } from '../../shop/ShopDlg';
import { DailyPlayDlg } from '../../sidegames/DailyPlayDlg';
import { FishingMgr } from '../../sidegames/fishing/FishingMgr';
import { HopscotchMgr } from '../../sidegames/hopscotch/HopscotchMgr';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { RandomEventMgr } from '../../visitors/events/RandomEventMgr';
import { goDigging, goOnDigging, goToLowestHabitat } from '../ways';

export interface MissionKind {
  /** How often the player has done it today; whoever owns the deed counts it. */
  times: { get(): number; clear(): void };
  /** The function without which it can't be done. */
  func?: string;
  /** Leads to where it is done. An answer of false leaves the missions open. */
  lead(): unknown;
}

/**
 * The owner comes as a function, so it is looked up at each call and not while this module loads.
 * The type ties the key to a numeric field of that owner.
 */
const counter = <Key extends string>(owner: () => Record<Key, number>, key: Key): MissionKind['times'] => ({
  get: () => owner()[key],
  clear() {
    // Writes straight to the owner's field. The cast is needed because the compiler won't take a
    // number for a generic key.
    (owner() as Record<string, number>)[key] = 0;
  },
});

const openShop = () => DlgMgr.fetchDlg(ShopDlg);

/**
 * Returns the lead and doesn't run it; the config is read only when the player goes there.
 */
const play = (func: keyof DailyPlayCfg['funcType']) => () => {
  const type = Cfg.DailyPlayCfg.funcType[func];
  // Scrolling and the pointing hand need the dialog, so they wait in its callback.
  DlgMgr.fetchDlg(DailyPlayDlg, (dlg) => {
    dlg.scrollToFunc(type, true);
    dlg.showGuidHand(type);
  });
};

/** All that the missions of a day can ask for. */
export const missionKinds: Record<DailyMissionKind, MissionKind> = {
  dig: {
    times: counter(() => RpcServer.digData, 'dayDigCount'),
    lead: () => goOnDigging(ttt('请继续挖化石吧')),
  },
  fishing: { times: counter(() => FishingMgr.me, 'fishingCountToday'), func: 'fish', lead: play('fishing') },
  explore: {
    times: counter(() => RpcServer.exploreData, 'exploreCountToday'),
    func: 'explore',
    lead: play('explore'),
  },
  power: { times: counter(() => RpcServer.powerData, 'powerBuyCountToday'), lead: openShop },
  randomEvent: {
    times: counter(() => RandomEventMgr.me, 'todaySolveTimes'),
    func: 'randomEvent',
    lead: helpOut,
  },
  coin: { times: counter(() => ItemBag.me, 'cionBuyTimesToday'), lead: openShop },
  diamond: { times: counter(() => ItemBag.me, 'diamondBuyTimesToday'), lead: openShop },
  vornAwake: { times: counter(() => RpcServer.vornData, 'addVornTimesToday'), lead: revive },
  vornMerge: { times: counter(() => RpcServer.vornData, 'mergeCountToday'), lead: merge },
  habitatUp: { times: counter(() => RpcServer.parkData, 'habitatUpgradeTimesToday'), lead: goToLowestHabitat },
  battle: { times: counter(() => BattleMgr.me, 'dayChallengeTimes'), func: 'battle', lead: play('battle') },
  hopscotch: {
    times: counter(() => HopscotchMgr.me, 'diceTimesToday'),
    func: 'hopscotch',
    lead: play('hopscotch'),
  },
};

/**
 * Goes to the first one that can be revived. An id of 0 or less means there is none, and then
 * digging is where the missing pieces come from.
 */
function revive(): void {
  const vorn = VornChooseMgr.me.findFirstCanAliveVorn();
  if (vorn > 0) VornPuzzleDlg.show(vorn);
  else goDigging(ttt('暂无可复活的沃恩，继续挖掘吧'));
}

function merge(): void {
  const vorns = RpcServer.vornData.findCanMergeVorn();
  // An empty list has to be caught here, because Math.min of nothing would give Infinity as an id.
  if (!vorns.length) {
    goDigging(ttt('暂无可进化的沃恩，继续挖掘吧'));
    return;
  }
  // Of several that can be merged, the lowest id is taken, and its type leads to the building it
  // lives in.
  const type = TableServer.vornTable.getVornType(Math.min(...vorns));
  const index = RpcServer.vornData.getBuildingIndex(type);
  // No building for that type: nothing is opened, but as the answer isn't false, the missions
  // still close.
  if (index < 0) return;
  // The park moves to the building first, so that it is the one behind the dialog.
  VornPark.me.locateBuilding(index);
  HabitatDlg.show(index);
}

/**
 * Without an event there is nowhere to go, so a tip says so and the answer of false keeps the
 * missions open. With one, they close and the hand on the main screen can be seen.
 */
function helpOut(): boolean {
  const isNeeded = RandomEventMgr.me.randomEvents.length > 0;
  if (isNeeded) DlgMgr.getDlg(MainDlg)?.showRandomBtnGuidHand();
  else MessageTip.popLittleTip(ttt('暂无紧急事件'));
  return isNeeded;
}
