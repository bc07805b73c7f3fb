import { RpcServer } from '../../data/records/RpcServer';
import { TableServer } from '../../data/tables/TableServer';
import { ttt } from '../../foundation/text';
import type { GComponent } from '../../kit/GComponent';
import { Stat } from '../../link/Stat';
import { vornSourceSlot } from '../../park/vornSources';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import type { ChooseItemData } from '../VornChooseMgr';
import { VornPuzzleMgr } from '../VornPuzzleMgr';
import { VornPuzzleDlg } from './VornPuzzleDlg';

/** A vorn that can be revived, and how much of its skeleton there is. */
export class ChooseItemWrapper extends UIWrapperBase {
  private _content!: GComponent;

  override onInit(): void {
    this._content = this.GetUIComp('content')!;
  }

  fillData(item: ChooseItemData): void {
    const { isGodVorn: isHoly, silhouette } = TableServer.vornTable.getVorn(item.id)!;
    this._turn('spVorn', isHoly ? 'yes' : 'no');
    this.SetIcon('shadow', silhouette);
    const level = RpcServer.vornData.findDigLevelByVornId(item.id);
    if (!isHoly && level === undefined) return;
    const isOpen = isHoly ? vornSourceSlot.use.isFishingOpen(item.id) : RpcServer.digData.checkLvUnlock(level!);
    if (isOpen) {
      this._showOpen(item);
    } else {
      this._turn('ctrl', '矿层未解锁');
      this.GetUIChild('inset', this._content)!.visible = false;
    }
  }

  private _showOpen({ id, num, icon }: ChooseItemData): void {
    const { name, type, asleep } = TableServer.vornTable.getVorn(id)!;
    const isKnown = RpcServer.vornData.getVornTypeUnlock(type);
    this.SetText('name', isKnown ? name : ttt('？？？'), this._content);
    this._turn('ctrl', isKnown ? '解锁' : '沃恩未解锁');
    const picture = this.GetLoader('icon', this._content)!;
    picture.visible = isKnown;
    const collected = VornPuzzleMgr.me.getVornFossilNum(id);
    const { insetNum } = VornPuzzleMgr.me.getVornInsetFossilNum(id);
    // The first bone wakes it.
    if (isKnown) picture.url = insetNum + collected > 0 ? icon : asleep;
    const inset = this.GetProgress('inset', this._content)!;
    inset.visible = true;
    this.SetText('count', `${Math.min(num, insetNum + collected)}/${num}`, this._content);
    inset.value = (insetNum * 100) / num;
    this.GetProgress('collection', inset)!.value = ((insetNum + collected) * 100) / num;
    if (insetNum + collected >= num) this.GetUIChild('Reminder', this._content)!.visible = true;
    this.GetUIChild('clickBtn')!
      .clearClick()
      .onClick(this, () => this._open(id));
  }

  private _open(vornID: number): void {
    Stat.track(`${Stat.TrackName.VornChooseItem}_${vornID}`);
    VornPuzzleDlg.show(vornID);
  }

  private _turn(controller: string, page: string): void {
    this.rootComponent.getController(controller)!.pageName = page;
  }
}
