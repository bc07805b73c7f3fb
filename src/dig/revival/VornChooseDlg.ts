import { Cfg } from '../../foundation/Cfg';
import { FastDict } from '../../foundation/ferrun/FastDict';
import type { GObject } from '../../kit/GObject';
import type { UiList } from '../../kit/UiList';
import { ParkVisibleLevel } from '../../park/ParkVisibleLevel';
import { DlgBase } from '../../ui/DlgBase';
import type { BannerSettings } from '../../ui/HostedDlg';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { guideSlot } from '../../ui/services';
import { UIDocker } from '../../ui/UIDocker';
import { UVec2 } from '../../ui/UVec2';
import { VornChooseMgr } from '../VornChooseMgr';
import { VornPuzzleMgr } from '../VornPuzzleMgr';
import { ChooseItemWrapper } from './ChooseItemWrapper';
import { illustrationWrapper } from './illustrationWrapper';

/** Who can be revived, and on the other tab the illustration book. */
export class VornChooseDlg extends DlgBase {
  private readonly _cells = new FastDict<ChooseItemWrapper>();
  private _list!: UiList;
  private _illuWrp: illustrationWrapper | null = null;

  constructor() {
    super('VornChooseDlg');
  }

  /** The book; missing until it was shown. */
  get illuWrp(): illustrationWrapper | null {
    return this._illuWrp;
  }

  override OnWxBanner(): BannerSettings {
    return Cfg.AdvCfg.Banner.default;
  }

  override onSceneState(): number {
    return ParkVisibleLevel.parkScene;
  }

  override OnInit(): void {
    this.adaptBanner();
    this.dock(UIDocker.Dock.Left);
    this._list = this.GetList('list')!;
    this._list.setRenderer(this, this._showItem);
    // With nobody to revive, the first lesson goes on elsewhere.
    const isGuided = guideSlot.use.checkIsGuiding(Cfg.GuideName.Active) && VornChooseMgr.me.haveCanActiveVorn();
    this._list.scroll!.dragEnabled = !isGuided;
    this.GetUIChild('sys_closeButton')!.visible = !isGuided;
    this.addEvent(VornPuzzleMgr.me, VornPuzzleMgr.Event_VornInset, this.refreshListItem);
    this._bindDot(NotifyNodeID.vornChooseTag, 'leftToggle');
    this._bindDot(NotifyNodeID.vornIllustrationTag, 'rightToggle').onClick(this, this.handleRightToggle);
    if (VornChooseMgr.me.refreshReminder()) this._turn('left');
    else this.handleRightToggle();
    this.fillPage('toggle', 'left', () => this.refreshListItem());
  }

  override OnClose(): void {
    this._cells.clear();
  }

  refreshListItem(): void {
    this._list.count = VornChooseMgr.me.chooseItemArray.length;
  }

  /** Opens the book. */
  handleRightToggle(): void {
    this._illuWrp ??= this.wrapUI(illustrationWrapper, 'illuCom');
    this._turn('right');
  }

  private _turn(page: string): void {
    this.rootComponent.getController('toggle')!.pageName = page;
  }

  private _bindDot(node: number, name: string): GObject {
    const button = this.GetUIChild(name)!;
    this.bindNode(node, button, new UVec2(1, 15, 0, 20));
    return button;
  }

  private _showItem(index: number, cell: GObject): void {
    let item = this._cells.getValue(cell.id);
    if (!item) {
      item = this.wrapUI(ChooseItemWrapper, cell)!;
      this._cells.setValue(cell.id, item);
      if (index === 0) {
        this.bindGuide(Cfg.GuideUIID.puzzleChooseBtn, cell);
      }
    }
    item.fillData(VornChooseMgr.me.chooseItemArray[index]);
  }
}
