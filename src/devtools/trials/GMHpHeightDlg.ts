/*
 * Shows a vorn's idle animation for a typed id and moves a life bar to a typed height above it.
 * The two input rows work apart from each other: one swaps the animation, the other shifts the
 * bar, and both act on the same part of the layout.
 */
import { TableServer } from '../../data/tables/TableServer';
import { Cfg } from '../../foundation/Cfg';
import { toNumber } from '../../foundation/values';
import { DlgBase } from '../../ui/DlgBase';
import { DlgLayer } from '../../ui/DlgLayer';
import type { BonesAnim } from '../../ui/widgets/BonesAnim';
import { AnimMgr } from '../../walkers/AnimMgr';
import { InputComponentWrapper } from './InputComponentWrapper';

/** To find out how high above a vorn its life bar has to lie in a battle. */
export class GMHpHeightDlg extends DlgBase {
  private _anim: BonesAnim | null = null;

  constructor() {
    super('GMHpHeightDlg', DlgLayer.Topest);
  }

  override OnBgClickClose(): boolean {
    return false;
  }

  override OnInit(): void {
    const vorn = this.wrapUI(InputComponentWrapper, 'vornIDInput', '沃恩id', 'vorn表的id', this, this._preview);
    const height = this.wrapUI(InputComponentWrapper, 'hpHeightInput', '血条高度', '', this, null, false, this._lift);
    for (const row of [vorn, height]) row?.setTitleColor('#ffffff');
  }

  private _preview(id: string): void {
    // The old animation goes first, so an unknown id leaves the place empty instead of showing the
    // former vorn.
    this._anim?.destroy();
    this._anim = null;
    const row = TableServer.vornTable.getVorn(toNumber(id));
    const url = row && TableServer.animTable.getAnim(row.model)?.res;
    if (!url) return;
    const body = this.GetUIComp('vornAnim', this.GetUIComp('f_1'))!;
    this._anim = this.loadBonesAnim(url, this.GetUIComp('bonesParent', body)!.container, 1);
    this._anim.playByName(AnimMgr.idle, true);
    // Drawn at the scale of a battle, so that a height found here fits there.
    body.setScale(Cfg.BattleCfg.scale, Cfg.BattleCfg.scale);
  }

  private _lift(height: string): void {
    // The y axis points down, so a height of 120 becomes y = -120.
    this.GetUIChild('bloodBar', this.GetUIComp('f_1'))!.y = -toNumber(height);
  }
}
