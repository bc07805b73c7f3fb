import { BattleMgr } from '../battle/BattleMgr';
import { ItemBag } from '../data/items/ItemBag';
import { RpcServer } from '../data/records/RpcServer';
import { VornData } from '../data/records/VornData';
import { TableServer } from '../data/tables/TableServer';
import { EventDispatcher } from '../foundation/EventDispatcher';
import { GameDataKey } from '../foundation/storageKeys';
import { TimeUtil } from '../foundation/TimeUtil';
import { ttt } from '../foundation/text';
import { escapeMarks } from '../kit/richText';
import { StorageEntry } from '../link/store/StorageEntry';
import { Gate } from '../park/Gate';
import { VornPark } from '../park/VornPark';
import { MessageTip } from '../ui/dialogs/MessageTip';
import { DragManager } from '../ui/widgets/DragManager';
import type { GMD } from './GMCmd';
import { GMUtil } from './GMUtil';

const commands = [
  'dragk',
  'eventTest',
  'setTime',
  'addFossil',
  'vornAdd',
  'addItem',
  'setC',
  'delItem',
  'clearItem',
  'gateOpen',
  'addVorn',
] as const;

const usualVorn = '10011';

/** Says in the console what it hears. */
class GMEvent extends EventDispatcher {
  constructor() {
    super();
    for (const name of ['A', 'B']) this.on(name, this, () => console.log(`handle ${name}`));
  }
}

/** What developers can type. A command that lacks words does nothing. */
export class IdleVornGM {
  static canteenAutoWork = true;
  static transporterAutoWork = true;

  /** Off, no server time moves the game's clock any more. */
  static get useServerTime(): boolean {
    return TimeUtil.useServerTime;
  }

  static set useServerTime(use: boolean) {
    TimeUtil.useServerTime = use;
  }

  static handleGM(command: GMD): boolean {
    const name = commands.find((one) => one === command.cmd);
    return name ? IdleVornGM[name](command) : false;
  }

  /** How slowly a dragged object follows. */
  static dragk({ arg }: GMD): boolean {
    if (arg) DragManager.inst.trackFactor = Number.parseInt(arg, 10);
    return true;
  }

  static eventTest(_command: GMD): boolean {
    const events = new GMEvent();
    events.event('B');
    events.event('A');
    return true;
  }

  /** Moves the game's clock on this device: date and time, as in "2030-01-31 18:00". */
  static setTime({ args }: GMD): boolean {
    if (args.length >= 2) {
      // Not every engine reads the dashes as a time of this device's zone.
      const seconds = Date.parse(`${args[0].replaceAll('-', '/')} ${args[1]}`) / 1000;
      if (!Number.isFinite(seconds)) return refuse(args.slice(0, 2));
      StorageEntry.local.setValue(GameDataKey.TimeOffset, seconds - TimeUtil.localSeconds);
    }
    MessageTip.popLittleTip(ttt('当前时间: {0}', TimeUtil.now));
    return true;
  }

  static addFossil({ args }: GMD): boolean {
    return withNumbers(args, 2, (id, num) => {
      RpcServer.me!.syncMsg(GameDataKey.Bag_Data, VornData.bagMsg.addFossilNum, { id, num });
      MessageTip.popLittleTip(ttt('添加化石 {0} + {1}', id, num));
    });
  }

  static vornAdd({ args: [id = usualVorn, num = '1'] }: GMD): boolean {
    return withNumbers([id, num], 2, (vorn, count) => RpcServer.vornData.addVorn(vorn, count));
  }

  static addItem({ args }: GMD): boolean {
    return withNumbers(args, 2, (id, num) => {
      ItemBag.me.addItem(id, num);
      MessageTip.popSuccessTip(ttt('添加道具 {0} + {1}', id, num));
    });
  }

  /** Goes to a chapter of the battles, and there to a level, counted from 1. */
  static setC({ args: [chapter, level = '1'] }: GMD): boolean {
    if (!chapter) return true;
    return withNumbers([chapter, level], 2, (id, place) => {
      const row = TableServer.battleTable.getChapterByID(id);
      if (!row || !Number.isInteger(place) || place < 1) {
        refuse([chapter, level]);
        return;
      }
      BattleMgr.me.chapterId = id;
      BattleMgr.me.levelProgress = Math.min(place, row.levelCount) - 1;
      MessageTip.popSuccessTip(ttt('关卡进度设置为') + id);
    });
  }

  static delItem({ args }: GMD): boolean {
    return withNumbers(args, 2, (id, num) => {
      ItemBag.me.removeItem(id, num);
      MessageTip.popSuccessTip(ttt('删除道具 {0} - {1}', id, num));
    });
  }

  static clearItem({ args }: GMD): boolean {
    return withNumbers(args, 1, (id) => {
      ItemBag.me.clearItem(id);
      MessageTip.popSuccessTip(ttt('清理道具 {0}', id));
    });
  }

  /** Opens the gate for good, or with "false" closes it, until the game ends. */
  static gateOpen({ arg }: GMD): boolean {
    const isOpen = arg !== 'false';
    GMUtil.me.setTempFlag('gate.open', isOpen);
    if (isOpen) VornPark.me.gate.event(Gate.Event.GateOpen);
    return true;
  }

  static addVorn({ args }: GMD): boolean {
    return withNumbers(args, 2, (id, num) => {
      RpcServer.vornData.addVorn(id, num);
      MessageTip.popLittleTip(ttt('添加沃恩成功'));
    });
  }
}

/** Calls with the first words as numbers. If one isn't any, it says so: whatever is typed here would be saved. */
function withNumbers(words: readonly string[], count: number, run: (...numbers: number[]) => void): boolean {
  if (words.length < count) return true;
  const numbers = words.slice(0, count).map(Number);
  if (!numbers.every(Number.isFinite)) return refuse(words);
  run(...numbers);
  return true;
}

function refuse(words: readonly string[]): true {
  MessageTip.popErrorTip(ttt('gm参数无效：{0}', escapeMarks(words.join(' '))));
  return true;
}
