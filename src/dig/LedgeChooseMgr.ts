import { Player } from '../data/player/Player';
import { RpcServer } from '../data/records/RpcServer';
import { parkTargetSlot } from '../data/services';
import { TableServer } from '../data/tables/TableServer';
import { EventDispatcher } from '../foundation/EventDispatcher';
import { GameDataKey } from '../foundation/storageKeys';
import { isNull } from '../foundation/values';
import { StorageEntry } from '../link/store/StorageEntry';
import { NotifyMgr } from '../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../ui/notify/NotifyNodeID';

/** Which dig levels are open. They open in the order of their ids, so the open ones are 1 to `getUnlockNum()`. */
export class LedgeChooseMgr extends EventDispatcher {
  /** The park level has risen, and with it perhaps the number of open levels. */
  static readonly ParkLevelUp = 'ParkLevelUp';

  /** How far the list of levels can be pulled beyond its ends. */
  static readonly dragDis = 100;

  private static _me: LedgeChooseMgr | null = null;

  private constructor() {
    super();
    parkTargetSlot.use.onLevelUp(this, () => {
      NotifyMgr.me.invalidNode(NotifyNodeID.digEnter);
      this.event(LedgeChooseMgr.ParkLevelUp);
    });
  }

  static get me(): LedgeChooseMgr {
    LedgeChooseMgr._me ??= new LedgeChooseMgr();
    return LedgeChooseMgr._me;
  }

  /** Where the player dug last; missing before the first dig. */
  get lastDigLevel(): number | undefined {
    return StorageEntry.remote.getValue(GameDataKey.LastEnterLevel);
  }

  set lastDigLevel(level: number) {
    StorageEntry.remote.setValue(GameDataKey.LastEnterLevel, level);
  }

  /** How many levels the player has seen open. */
  get lastShowUnlockNum(): number {
    return StorageEntry.remote.getValue(GameDataKey.LastShowUnlockNum, 0);
  }

  set lastShowUnlockNum(levels: number) {
    StorageEntry.remote.setValue(GameDataKey.LastShowUnlockNum, levels);
  }

  getUnlockNum(): number {
    return openLevels().length;
  }

  /** The open levels, and up to two that come next. */
  getBlockShowNum(): number {
    return Math.min(this.getUnlockNum() + 2, TableServer.digLevelTable.getAllLedgeNum());
  }

  ledgeUnlocked(level: number | null | undefined): boolean {
    return !isNull(level) && level <= this.getUnlockNum();
  }

  /** Whether there is an open level where the player has never dug. */
  refreshReminder(): boolean {
    return openLevels().some(({ id }) => RpcServer.digData.getDigCountByStage(id) === 0);
  }
}

function openLevels() {
  return TableServer.digLevelTable.digLevelDic.values().filter(({ unlockLv }) => unlockLv <= Player.level);
}
