import { FuncData } from '../data/records/FuncData';
import { RpcServer } from '../data/records/RpcServer';
import { Cfg } from '../foundation/Cfg';
import type { UiList } from '../kit/UiList';
import { ParkDlg } from '../park/dialogs/ParkDlg';
import { guideSlot } from '../ui/services';
import { DailyPlayMgr } from './DailyPlayMgr';
import { DailyPlayWrapper } from './DailyPlayWrapper';

/** The way to all side games. */
export class DailyPlayDlg extends ParkDlg {
  private _list!: UiList;
  /** By type, in the order of the list. */
  private readonly _cells = new Map<number, DailyPlayWrapper>();

  constructor() {
    super('DailyPlayDlg');
  }

  override OnInit(): void {
    super.OnInit();
    this._list = this.GetList('funcList')!;
    this._fill();
    this._followGuide();
    this.addEvent(RpcServer.funcData, FuncData.Event.Unlock, this._fill);
  }

  scrollToFunc(funcType: number, ani = false): void {
    const index = [...this._cells.keys()].indexOf(funcType);
    if (index >= 0) this._list.scrollToCell(index, ani);
  }

  showGuidHand(funcType: number): void {
    this._cells.get(funcType)?.showGuidHand();
  }

  private _fill(): void {
    for (const cell of this._cells.values()) this.unwrapUI(cell);
    this._cells.clear();
    this._list.returnAll();
    for (const entry of DailyPlayMgr.me.funcSortedList) {
      this._cells.set(entry.type, this.wrapUI(DailyPlayWrapper, this._list.takeCell(), entry)!);
    }
  }

  /** The target must be in view before a guide points at it. */
  private _followGuide(): void {
    const { funcType } = Cfg.DailyPlayCfg;
    const { Battle, Explore, Hopscotch } = Cfg.GuideName;
    const guided = [
      [Battle, funcType.battle],
      [Explore, funcType.explore],
      [Hopscotch, funcType.hopscotch],
    ] as const;
    const found = guided.find(([guide]) => guideSlot.use.checkIsGuiding(guide));
    if (found) this.scrollToFunc(found[1]);
  }
}
