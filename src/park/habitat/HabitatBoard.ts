import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import { VornData } from '../../data/records/VornData';
import { VornWhere } from '../../data/records/VornSpeci';
import { RewardVO } from '../../data/rewards';
import { TableServer } from '../../data/tables/TableServer';
import { Event } from '../../engine/tree/Event';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import type { GComponent } from '../../kit/GComponent';
import { Stat } from '../../link/Stat';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { guideSlot } from '../../ui/services';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { PointingHand } from '../../ui/widgets/PointingHand';
import { HabitatDlg } from '../dialogs/HabitatDlg';
import { showGains } from '../home/showGain';
import { Habitat } from './Habitat';

/** The sign of a habitat: who lives there, what that brings, and the till. */
export class HabitatBoard extends UIWrapperBase {
  private _habitat!: Habitat;
  private _till!: GComponent;
  /** Points at the sign. */
  hand!: PointingHand;

  override onInit(habitat: Habitat): void {
    this._habitat = habitat;
    this.hand = this.wrapUI(PointingHand, 'hand')!;
    this._till = this.GetUIComp('incomeBtn')!;
    this._till.onClick(this, this._collect);
    this.GetUIChild('board')!.onClick(this, this._enter);
    this.addEvent(habitat, Habitat.Event.IncomeChange, this._refreshIncome);
    this.addEvent(habitat, Habitat.Event.VornNum, this._refreshVorns);
    this.addEvent(habitat, Habitat.Event.ParkLevelup, this._refreshVorns);
    this.addEvent(RpcServer.vornData, VornData.Event.HabitatUnlock, this._handleUnlock);
    this._refreshIncome();
    this._refreshVorns();
    this._refreshSpecies();
  }

  private _refreshVorns(): void {
    const { vornTable } = TableServer;
    let popularity = 0;
    this._habitat.traverseVorn(VornWhere.Habitat, ({ id, num }) => {
      popularity += vornTable.getVorn(id)!.popularity * num;
    });
    this.SetText('popular', popularity ? `+${popularity}` : '+?');
    this.GetUIChild('redPoint')!.visible = this._habitat.vornMayMerge;
  }

  /** Until its box is opened, the species is a riddle. */
  private _refreshSpecies(): void {
    const { vornType } = this._habitat;
    const { vornTable } = TableServer;
    const isKnown = RpcServer.vornData.getVornTypeUnlock(vornType);
    const shadow = vornTable.getVornsByType(vornType)?.[0].silhouette ?? '';
    this.SetIcon('vornIcon', isKnown ? vornTable.getIconBytype(vornType) : shadow);
    this.SetText('vornName', isKnown ? vornTable.getNameByType(vornType) : '？');
  }

  private _handleUnlock(type: number): void {
    if (type === this._habitat.vornType) this._refreshSpecies();
  }

  private _refreshIncome(): void {
    const { income, maxCoinAfterBuff: size } = this._habitat;
    this._till.visible = income > 0;
    this.GetImage('bar', this._till)!.fillAmount = size > 0 ? income / size : 0;
    this._till.getController('isMax')!.page = income >= size ? 1 : 0;
  }

  private _collect(): void {
    // Who is sent to the sign means the sign, also with a tap on its lower half.
    const { GateHabitat, Merge } = Cfg.GuideName;
    if ([GateHabitat, Merge].some((guide) => guideSlot.use.checkIsGuiding(guide))) {
      this.GetUIChild('board')!.event(Event.CLICK);
      return;
    }
    const { income } = this._habitat;
    const gain = [RewardVO.item(ItemBag.MoneyId, income)];
    showGains(book({ gain, mark: () => this._habitat.getIncome() }), [this._till]);
    this.GetTransition('emptied')?.play();
    const rising = this.GetUIComp('incomeAnim')!;
    this.SetText('text', `+${income}`, rising);
    rising.getTransition('moneyFly')?.play();
  }

  private _enter(): void {
    const { vornType, index } = this._habitat;
    Stat.track(`${Stat.TrackName.HabitatBoard}_${vornType}`);
    this.hand.hide();
    if (guideSlot.use.checkIsGuiding(Cfg.GuideName.Active)) return;
    if (RpcServer.vornData.getVornTypeUnlock(vornType)) HabitatDlg.show(index);
    else MessageTip.popLittleTip(ttt('请先点击箱子'));
  }
}
