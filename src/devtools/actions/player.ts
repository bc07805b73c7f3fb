/*
 * Panel actions that change what is stored for the player, such as items, stamina, login days,
 * missions and the park's level. Each entry pairs a label with a function that passes the change
 * on to the manager or store holding the data, so hardly any logic lives here. The exact keys
 * survive the type check at the end of the table, and the list of button names relies on them.
 */
import { BattleMgr } from '../../battle/BattleMgr';
import { ItemBag } from '../../data/items/ItemBag';
import { Player } from '../../data/player/Player';
import { RpcServer } from '../../data/records/RpcServer';
import { TableServer } from '../../data/tables/TableServer';
import { GameDataKey } from '../../foundation/storageKeys';
import { StorageEntry } from '../../link/store/StorageEntry';
import { SevenDayLoginMgr } from '../../progression/calendar/SevenDayLoginMgr';
import { GuideMgr } from '../../progression/guides/GuideMgr';
import { DailyMissionMgr } from '../../progression/missions/DailyMissionMgr';
import { ParkTargetMgr } from '../../progression/targets/ParkTargetMgr';
import { InviteFriendsMgr } from '../../social/friends/InviteFriendsMgr';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import type { PanelAction } from './action';

const bomb = 4;
/**
 * Written over whatever count is there, while the stamina below is added to the present amount.
 */
const plentyOfDice = 999;
const fullStamina = 99;

/**
 * An unset flag reads as false, which means visitors do come.
 */
const areVisitorsOff = (): boolean => StorageEntry.remote.getValue(GameDataKey.CloseCustomerBorn, false);

/** What the player has, and how far the player has come. */
export const playerActions = {
  newPlayer: { label: '一键新手', run: () => Player.clearAsNewPlayer() },
  addCoins: { label: '金币加999999', run: () => void ItemBag.me.addItem(ItemBag.MoneyId, 999_999) },
  clearCoins: {
    label: '金币清空',
    // Adds the negative of the whole amount, so 250 coins become 250 - 250 = 0.
    run: () => void ItemBag.me.addItem(ItemBag.MoneyId, -ItemBag.me.getItemNum(ItemBag.MoneyId)),
  },
  addLoginDay: { label: '7日登陆加1天', run: addLoginDay },
  clearLoginDays: {
    label: '清空7日登陆数据',
    run() {
      SevenDayLoginMgr.me.clearSevenDayData();
      // Counts today again after the clearing, so the player stands at day 1 and not at 0.
      addLoginDay();
    },
  },
  skipGuides: { label: '跳过所有引导', run: () => GuideMgr.me.skipAllGuides() },
  addBombs: { label: '增加炸弹', run: () => void ItemBag.me.addItem(bomb, 100) },
  clearBattles: {
    label: '战斗数据清空',
    run(panel) {
      panel.Close();
      BattleMgr.me.revert();
    },
  },
  highestLevel: { label: '一键满级', run: () => ParkTargetMgr.me.gmOneKeyUpgrade() },
  nextLevel: { label: '升一级', run: () => ParkTargetMgr.me.gmUpgradeOneLevel() },
  clearStamina: {
    label: '清空体力',
    run(panel) {
      panel.Close();
      // Spends exactly what is there, which leaves 0.
      RpcServer.powerData.usePower(RpcServer.powerData.curPower);
    },
  },
  addStamina: { label: '加体力', run: () => RpcServer.powerData.addPower(fullStamina) },
  fakeFriend: { label: '假好友', run: () => InviteFriendsMgr.me.addOneFakeFriend() },
  clearMissions: { label: '清空每日任务', run: () => DailyMissionMgr.me.clearDailyReward() },
  addDice: { label: '添加骰子', run: () => StorageEntry.today.setValue(GameDataKey.DiceNum, plentyOfDice) },
  visitors: {
    // Names what a press will do, not how things stand: while the flag is true, it offers to let
    // visitors in again.
    label: () => (areVisitorsOff() ? '开启游客产生' : '关闭游客产生'),
    run: () => StorageEntry.remote.setValue(GameDataKey.CloseCustomerBorn, !areVisitorsOff()),
  },
  everyVorn: { label: '一键各等级沃恩', run: () => TableServer.vornTable.oneKeyLevelVorns() },
} satisfies Record<string, PanelAction>;

/** Counts today's login once more. */
function addLoginDay(): void {
  // Today's mark has to be gone before init runs, or the day would already count as done. The
  // notification node is invalidated last, when the new day is known.
  StorageEntry.today.setValue(GameDataKey.SevenDayLogin, false);
  SevenDayLoginMgr.me.init();
  NotifyMgr.me.invalidNode(NotifyNodeID.sevenDay);
}
