import { RpcServer } from '../../data/records/RpcServer';
import { TableServer } from '../../data/tables/TableServer';
import type { VornBase } from '../../data/tables/VornBase';
import { Figure } from '../../engine/rig/Figure';
import { Cfg } from '../../foundation/Cfg';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { type BannerSettings, noBanner } from '../../ui/HostedDlg';
import type { BonesAnim } from '../../ui/widgets/BonesAnim';
import { AnimMgr } from '../../walkers/AnimMgr';
import { MoneyBarDlg } from '../home/MoneyBarDlg';
import { MergeMessageDlg } from './MergeMessageDlg';

/** When the two have met, and how long the new one is seen unless it is a novelty. */
const secondsToMeet = 1.5;
const secondsToSee = 2.5;
const secondsToCard = 1;

/** Shows how two vorns become one. A level that is new to the player gets a card, which stays until it is tapped. */
export class NewVornMergeDlg extends DlgBase {
  private _done: (() => void) | null = null;

  constructor() {
    super('NewVornMergeDlg');
  }

  override OnGetBGAlpha(): number {
    return 0.8;
  }

  override OnBgClickClose(): boolean {
    return false;
  }

  override OnWxBanner(): BannerSettings {
    return noBanner;
  }

  override OnInit(): void {
    this._setMoneyBar(false);
  }

  override OnClose(): void {
    this._setMoneyBar(true);
    const done = this._done;
    this._done = null;
    done?.();
    if (RpcServer.vornData.mergeCount === 1) DlgMgr.fetchDlg(MergeMessageDlg);
  }

  /** Two of `row` merge. `done` runs when the player has seen it. */
  setVorn(row: VornBase, done: () => void, isNew: boolean): void {
    this._done = done;
    const target = TableServer.vornTable.getVorn(row.nextID)!;
    this._showFigure('left_icon', row);
    this._showFigure('right_icon', row);
    const grown = this._showFigure('target_icon', target);
    this.whenSeen(() => this._merge(grown, isNew ? target : null));
  }

  private _merge(grown: BonesAnim, novelty: VornBase | null): void {
    this.GetTransition('merge')!.play();
    this.playParticle('06_1', 'effectNode')?.adjustUIScale();
    this.addDelayTimer(secondsToMeet, () => {
      this.playParticle('06_2', 'effectNode_2')?.adjustUIScale();
      // It comes as it is, and is given what its new level wears.
      grown.playByName(AnimMgr.adorn, false);
      grown.on(Figure.STOPPED, grown, grown.playByName, [AnimMgr.idle, true]);
      if (novelty) this._showCard(novelty);
      else this.addDelayTimer(secondsToSee, this.Close);
    });
  }

  private _showFigure(place: string, { model }: VornBase): BonesAnim {
    const { res, scale } = TableServer.animTable.getAnim(model)!;
    const figure = this.loadBonesAnim(res, this.GetUIComp(place)!.container, 1);
    figure.scale(scale, scale);
    figure.playByName(AnimMgr.idle, true);
    return figure;
  }

  private _showCard({ name, badge, battleType, popularity, fight }: VornBase): void {
    const card = this.GetUIComp('newVornUI')!;
    card.onClick(this, this.Close);
    this.SetText('name', name, card);
    this.SetIcon('badge', badge, card);
    this.GetTransition('t1')!.play({ delay: secondsToCard });
    const { icon, bottomBg } = Cfg.BattleCfg.fight.find(({ type }) => type === battleType)!;
    this.SetIcon('typeIcon', icon, card);
    this.SetIcon('typeBg', bottomBg, card);
    // Letters of the picture font.
    this.SetText('n35', `人${popularity}`, card);
    this.SetText('n36', `战${fight}`, card);
    const button = this.GetButton('btn', card)!;
    button.visible = true;
    button.onClick(this, this.Close);
  }

  private _setMoneyBar(visible: boolean): void {
    const bar = DlgMgr.getDlg(MoneyBarDlg);
    if (bar) bar.visible = visible;
  }
}
