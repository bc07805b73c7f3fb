import type { PresetDig } from '../../../world/tables/types';
import { ItemBag } from '../../data/items/ItemBag';
import { ItemType } from '../../data/items/ItemBase';
import { Player } from '../../data/player/Player';
import { PowerData } from '../../data/records/PowerData';
import { RpcServer } from '../../data/records/RpcServer';
import { shopSlot } from '../../data/services';
import { TableServer } from '../../data/tables/TableServer';
import { Cfg } from '../../foundation/Cfg';
import type { FastDict } from '../../foundation/ferrun/FastDict';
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
  /** One entry for each card of the dig; nothing where the fossil stayed unfinished. */
  private _fossils: (number | undefined)[] = [];
  private _items!: FastDict<number>;
  private _preset: PresetDig | undefined;
  /** The first collectible opens the collection. */
  private _opensCollection = false;
  private _isDone = false;

  constructor() {
    super('DigEndDlg');
  }

  static show(
    level: number,
    fossils: (number | undefined)[],
    items: FastDict<number>,
    preset: PresetDig | undefined,
  ): void {
    DlgMgr.fetchDlg(DigEndDlg, (dlg) => dlg._show(level, fossils, items, preset));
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

  private _show(
    _level: number,
    fossils: (number | undefined)[],
    items: FastDict<number>,
    preset: PresetDig | undefined,
  ): void {
    this._fossils = fossils;
    this._items = items;
    this._preset = preset;
    const mayContinue = (!preset || preset.canContinue) && RpcServer.digData.allDigCount > guidedDigs;
    const found = fossils.flatMap((id) => (id ? TableServer.fossilTable.getFossil(id)!.fossilRes : []));
    const goods = items.keys().flatMap((id) => ItemBag.me.getItemBase(Number(id)) ?? []);
    this._opensCollection =
      goods.some(({ type }) => type === ItemType.Collection) && !functionSlot.use.isFuncOpen(Cfg.FuncList.collection);
    const pages = this.rootComponent.getController('canContinue')!;
    pages.pageName = mayContinue && !this._opensCollection ? 'yes' : 'no';
    const pictures = [...found, ...goods.map(({ icon }) => icon)];
    const list = this.GetList('getList')!;
    list.setRenderer(this, (i, cell) => this.SetIcon('loader', pictures[i], cell));
    list.count = pictures.length;
  }

  private _showPower(): void {
    this.SetText('title', `${Player.power}/${RpcServer.powerData.maxPower}`);
  }

  /** Notes what came out of the drawn pools; a preset board has none. */
  private _record(): void {
    if (this._preset) return;
    const goods = this._items.keys().flatMap((id) => Array<number>(this._items.getValue(id)!).fill(Number(id)));
    RpcServer.digData.digReward(this._fossils, goods);
  }

  private _onReturn(): void {
    if (this._isDone) return;
    this._isDone = true;
    this._record();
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
    this._record();
    DlgMgr.getDlg(DigFragmentDlg)?.playEndEffect(nextDigCost);
    this.Close();
  }
}
