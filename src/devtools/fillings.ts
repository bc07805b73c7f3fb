/*
 * Connects two interfaces, declared by the foundation and the battle code, to the developers'
 * tools. Flag calls go to the GMUtil singleton, and the fight switches open or close the panel of
 * a battle.
 */
import type { FightSwitches } from '../battle/services';
import { AppSetting } from '../foundation/AppSetting';
import type { DeveloperFlags } from '../foundation/developerFlags';
import { DlgMgr } from '../ui/DlgMgr';
import { BattleGMPanel } from './BattleGMPanel';
import { GMUtil } from './GMUtil';

/**
 * Where hasGm is false, local flags read as the caller's default, while temporary ones still come
 * through.
 */
export const developerFlags: DeveloperFlags = {
  getTempFlag: (name, unset) => GMUtil.me.getTempFlag(name, unset),
  // A published game doesn't heed what a test build has left on the device.
  getLocalFlag: (name, unset) => (AppSetting.hasGm ? GMUtil.me.getLocalFlag(name, unset) : unset),
  onChange: (caller, listener) => void GMUtil.me.on(GMUtil.Event.Flag, caller, listener),
};

export const fightSwitches: FightSwitches = {
  show: (battleground) => DlgMgr.fetchDlg(BattleGMPanel, (panel) => panel.setBattleground(battleground)),
  hide: () => DlgMgr.closeDlg(BattleGMPanel),
};
