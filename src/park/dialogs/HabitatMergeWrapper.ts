import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { Player } from '../../data/player/Player';
import { RpcServer } from '../../data/records/RpcServer';
import { VornWhere } from '../../data/records/VornSpeci';
import { TableServer } from '../../data/tables/TableServer';
import type { VornBase } from '../../data/tables/VornBase';
import { Event } from '../../engine/tree/Event';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import { Stat } from '../../link/Stat';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { SelfTriggerEvents } from '../../ui/effects/SelfTriggerEvents';
import { layer3DSlot } from '../../ui/services';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { BigIntegerVorn } from '../../ui/widgets/BigIntegerVorn';
import type { Habitat } from '../habitat/Habitat';
import { MoneyBarDlg } from '../home/MoneyBarDlg';
import { VornPark } from '../VornPark';
import { showSource } from '../vornSources';
import { HabitatDlg } from './HabitatDlg';
import { HabitatMergeTableWrapper } from './HabitatMergeTableWrapper';
import { NewVornMergeDlg } from './NewVornMergeDlg';
import { PriceWrapper } from './PriceWrapper';

/** What a merge plays, in this order. */
const effects = ['06_1', '06_2', '07'];

/** Merges two vorns of a habitat into one of the next level. */
export class HabitatMergeWrapper extends UIWrapperBase {
  private _habitat!: Habitat;
  private _table!: HabitatMergeTableWrapper;
  private _price!: PriceWrapper;
  /** The chosen level. */
  private _vornBase!: VornBase;

  override onInit(index: number): void {
    this._habitat = VornPark.me.getBuilding(index) as Habitat;
    this._price = this.wrapUI(PriceWrapper, this.root)!;
    const merge = this.GetButton('mergeBtn')!;
    merge.touchable = true;
    this.addEvent(merge, Event.CLICK, this._handleMerge);
    this.addEvent(this.GetButton('jumpBtn'), Event.CLICK, this._handleJump);
    this.bindGuide(Cfg.GuideUIID.mergeBtn, merge);
    this._table = this.wrapUI(HabitatMergeTableWrapper, 'vornTable', this._habitat, (row, _num, isMax) =>
      this._showVorn(row, isMax),
    )!;
    for (const name of effects) layer3DSlot.use.preloadEffect(name);
  }

  private _showVorn(row: VornBase, isMax: boolean): void {
    this._vornBase = row;
    const isLast = row.upgradeCost.num === 0;
    this.rootComponent.getController('isMaxLevel')!.page = isLast ? 1 : 0;
    this.GetButton('mergeBtn')!.greyed = isLast;
    this.SetText('nameText', row.name);
    this.SetIcon('leftLoader', row.illustration);
    this.SetText('conditionText', ttt('合成条件：公园等级{0}', row.parkLevel));
    // Level 0 is no condition.
    this.GetUIChild('conditionText')!.visible = row.parkLevel > 0;
    const cost = { id: row.upgradeCost.id, num: row.upgradeCostAfterBuff };
    this._price.show(cost, BigIntegerVorn.formatCoin(cost.num));
    const next = TableServer.vornTable.getVorn(row.nextID);
    const unknown = 'img/buildingUI/待开放沃恩.png';
    this.SetIcon('rightLoader', (isMax ? next?.silhouette : next?.illustration) ?? unknown);
    this.GetUIChild('rightText')!.visible = !next;
    this.SetText('rightText', ttt('待开放'));
  }

  private _handleMerge(): void {
    if (this._mayMerge()) this._merge();
  }

  /** The player hears of the first thing that lacks. */
  private _mayMerge(): boolean {
    const { id, type, upgradeCost, upgradeCostAfterBuff, parkLevel } = this._vornBase;
    if (upgradeCost.num === 0) {
      MessageTip.popLittleTip(ttt('下一等级尚未开放，敬请期待'));
      return false;
    }
    if (parkLevel > Player.level) {
      DlgMgr.getDlg(MoneyBarDlg)?.playLevelWarnAnim();
      MessageTip.popLittleTip(ttt('公园等级不足，赶紧去升级公园吧'));
      return false;
    }
    // Those who are still in their box would cost coins, but not merge.
    if (RpcServer.vornData.getVornNum(VornWhere.Habitat | VornWhere.Nest, type, id) < 2) {
      MessageTip.popLittleTip(ttt('沃恩数量不足，赶紧去考古吧'));
      return false;
    }
    if (this._habitat.hideVornList.length) {
      MessageTip.popLittleTip(ttt('先把逃跑沃恩抓回来吧'));
      return false;
    }
    return ItemBag.me.checkItem(upgradeCost.id, upgradeCostAfterBuff);
  }

  /** The vorns change at once; everybody else hears of it when the player has seen it. */
  private _merge(): void {
    const { vornData } = RpcServer;
    const row = this._vornBase;
    const events = new SelfTriggerEvents();
    const isNew = row.level >= vornData.getVornMaxLevelBySpeci(row.type);
    const mark = () => {
      vornData.mergeVorn(row.id, events);
      vornData.mergeCount += 1;
      vornData.mergeCountToday += 1;
    };
    if (!book({ pay: [{ id: row.upgradeCost.id, num: row.upgradeCostAfterBuff }], mark })) return;
    Stat.track(`${Stat.TrackName.VornMergeBtn}_${row.id}`);
    this.GetButton('mergeBtn')!.touchable = false;
    DlgMgr.fetchDlg(NewVornMergeDlg, (dlg) => {
      dlg.setVorn(row, () => this._handleShown(events, isNew), isNew);
    });
  }

  private _handleShown(events: SelfTriggerEvents, isNew: boolean): void {
    if (this.valid) this.GetButton('mergeBtn')!.touchable = true;
    events.doEvent();
    if (isNew) DlgMgr.closeDlg(HabitatDlg);
    else if (this.valid) this._table.refreshGrids();
  }

  /** Leads to where more of the species come from. */
  private _handleJump(): void {
    const [{ id }] = TableServer.vornTable.getVornsByType(this._habitat.vornType)!;
    showSource(id, () => DlgMgr.closeDlg(HabitatDlg));
  }
}
