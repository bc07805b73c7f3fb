import type { MissionBase } from '../../data/tables/MissionTable';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import type { GObject } from '../../kit/GObject';
import type { UiList } from '../../kit/UiList';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { FuncMgr } from '../functions/FuncMgr';
import { GuideMgr } from '../guides/GuideMgr';
import { ParkTargetItemWrapper } from './ParkTargetItemWrapper';
import { ParkTargetMgr } from './ParkTargetMgr';

/** Functions above this level don't exist yet. */
const lastLevel = 100;
/** Seconds between the rows of a new group. */
const secondsApart = 0.2;

/** The four park targets on show, and below them what a higher level brings. */
export class ParkMissionWrapper extends UIWrapperBase {
  private readonly _rows = new Map<GObject, ParkTargetItemWrapper>();
  private readonly _guided = new Set<string>();
  private _targets: readonly MissionBase[] = [];
  private _list!: UiList;

  override onInit(): void {
    this._list = this.GetList('list')!;
    this._list.setRenderer(this, this._showRow);
    this._showTargets();
    this.refreshNextFunc();
  }

  refreshNextFunc(): void {
    const next = ParkTargetMgr.me.getNextFunc();
    this.rootComponent.getController('ctrl')!.pageName = next ? '有未解锁' : '全部解锁';
    if (!next) return;
    this.SetIcon('banner', ParkTargetMgr.me.getBanner(next.name!)!);
    const level = FuncMgr.me.getFuncUnlockLvl(next)!;
    this.SetText('funcTxt', level > lastLevel ? ttt('敬请期待') : ttt('{0}级解锁', level));
  }

  /** All four are claimed: the next ones take their places, one after the other. */
  refreshAllItem(): void {
    [...this._rows.values()].forEach((row, i) => {
      row.showAnim((i + 1) * secondsApart);
    });
    this._showTargets();
  }

  /** Lets the first lesson in claiming point at the first row of each kind. */
  guideTo(row: ParkTargetItemWrapper): void {
    const { target, nextTarget } = Cfg.GuideUIID;
    const id = row.isClaimable ? target : nextTarget;
    if (this._guided.has(id) || GuideMgr.me.checkGuideDone(Cfg.GuideName.Park)) return;
    this._guided.add(id);
    this.bindGuide(id, row.root);
  }

  private _showTargets(): void {
    this._targets = ParkTargetMgr.me.getCurShowListConf();
    this._list.count = this._targets.length;
  }

  private _showRow(index: number, cell: GObject): void {
    let row = this._rows.get(cell);
    if (!row) {
      row = this.wrapUI(ParkTargetItemWrapper, cell)!;
      this._rows.set(cell, row);
    }
    row.fillData(this._targets[index], this);
  }
}
