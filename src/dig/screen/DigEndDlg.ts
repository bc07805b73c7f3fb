import { ItemBag } from '../../data/items/ItemBag';
import { ItemType } from '../../data/items/ItemBase';
import { Player } from '../../data/player/Player';
import { Reward } from '../../data/Reward';
import { PowerData } from '../../data/records/PowerData';
import { RpcServer } from '../../data/records/RpcServer';
import { RewardType, RewardVO } from '../../data/rewards';
import { shopSlot } from '../../data/services';
import { Cfg } from '../../foundation/Cfg';
import { MainDlg } from '../../park/home/MainDlg';
import { functionSlot } from '../../park/services';
import { SubscribeMsgMgr } from '../../social/SubscribeMsgMgr';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import type { BannerSettings } from '../../ui/HostedDlg';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { UIDocker } from '../../ui/UIDocker';
import { DigFragmentMgr } from '../DigFragmentMgr';
import { VornChooseMgr } from '../VornChooseMgr';
import { DigFragmentDlg } from './DigFragmentDlg';

/** Stamina for the next dig. */
const nextDigCost = 1;
/** The first digs lead back to the park. */
const guidedDigs = 2;

/** What a dig has brought, and the ways on: home, or another dig. Everything was credited before. */
export class DigEndDlg extends DlgBase {
  /** The first collectible opens the collection. */
  private _opensCollection = false;
  private _isDone = false;

  constructor() {
    super('DigEndDlg');
  }

  /** The fossils that are whole, and what else was found. */
  static show(fossils: readonly number[], items: readonly RewardVO[], canContinue: boolean): void {
    DlgMgr.fetchDlg(DigEndDlg, (dlg) => dlg._show(fossils, items, canContinue));
  }

  override OnInit(): void {
    if (!DigFragmentMgr.me.isGuiding) this.dock(UIDocker.Dock.Bubble);
    const back = this.GetButton('returnBtn')!;
    back.onClick(this, this._onReturn);
    this.GetButton('continueBtn')!.onClick(this, this._onContinue);
    this.bindNode(NotifyNodeID.fossilGeted, back);
    this.bindGuide(Cfg.GuideUIID.return, back);
    this.addEvent(RpcServer.powerData, PowerData.Event.NumChange, this._showPower);
    this._showPower();
  }

  override OnWxBanner(): BannerSettings {
    return Cfg.AdvCfg.Banner.default;
  }

  /** After many digs of a day, the way home asks whether the host may send messages. */
  override OnDockOut(): void {
    if (RpcServer.digData.dayDigCount < Cfg.SubscribeMsgCfg.digCount || SubscribeMsgMgr.me.todayHasPop) return;
    this.addTouchEndListeners(this.GetButton('returnBtn')!, () => SubscribeMsgMgr.me.askToday());
  }

  private _show(fossils: readonly number[], items: readonly RewardVO[], canContinue: boolean): void {
    const hasCollectible = items.some(({ id }) => ItemBag.me.getItemBase(id)?.type === ItemType.Collection);
    this._opensCollection = hasCollectible && !functionSlot.use.isFuncOpen(Cfg.FuncList.collection);
    const mayContinue = canContinue && !this._opensCollection && RpcServer.digData.allDigCount > guidedDigs;
    this.rootComponent.getController('canContinue')!.pageName = mayContinue ? 'yes' : 'no';
    const found = fossils.map((id) => new RewardVO(id, 1, RewardType.Fossil));
    const others = [...items].sort((one, other) => one.id - other.id);
    const pictures = [...found, ...others].map(Reward.icon);
    const list = this.GetList('getList')!;
    list.setRenderer(this, (i, cell) => this.SetIcon('loader', pictures[i], cell));
    list.count = pictures.length;
  }

  private _showPower(): void {
    this.SetText('title', `${Player.power}/${RpcServer.powerData.maxPower}`);
  }

  private _onReturn(): void {
    if (this._isDone) return;
    this._isDone = true;
    const opensCollection = this._opensCollection;
    DlgMgr.getDlg(DigFragmentDlg)
      ?.playEndEffect()
      .then(() => {
        if (opensCollection) functionSlot.use.unlockFunc(Cfg.FuncList.collection);
        if (VornChooseMgr.me.haveCanActiveVorn()) DlgMgr.getDlg(MainDlg)?.bottomComp.playVornRevive();
      });
    this.Close();
  }

  private _onContinue(): void {
    if (this._isDone) return;
    if (Player.power <= 0) {
      shopSlot.use.needItem(ItemBag.PowerId);
      return;
    }
    this._isDone = true;
    DlgMgr.getDlg(DigFragmentDlg)?.playEndEffect(nextDigCost);
    this.Close();
  }
}
