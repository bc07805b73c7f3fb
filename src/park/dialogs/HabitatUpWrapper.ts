import type { ItemCount } from '../../../world/tables/types';
import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import type { BuildingData } from '../../data/records/buildings';
import { ParkData } from '../../data/records/ParkData';
import { RpcServer } from '../../data/records/RpcServer';
import { VornWhere } from '../../data/records/VornSpeci';
import type { HabitatBase } from '../../data/tables/HabitatTable';
import { TableServer } from '../../data/tables/TableServer';
import { Cfg } from '../../foundation/Cfg';
import { Handler } from '../../foundation/Handler';
import { ttt } from '../../foundation/text';
import { Stat } from '../../link/Stat';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { layer3DSlot } from '../../ui/services';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { BigIntegerVorn } from '../../ui/widgets/BigIntegerVorn';
import { MoveProgressBar } from '../../ui/widgets/MoveProgressBar';
import { areaOf } from '../areas';
import { Habitat } from '../habitat/Habitat';
import { VornPark } from '../VornPark';
import { HoldButtonWrapper } from './HoldButtonWrapper';
import { PriceWrapper } from './PriceWrapper';
import { SpendQuestion } from './SpendQuestion';

const stars = [1, 2, 3, 4, 5];

/** Raises a habitat: level by level for coins, and with an advance for diamonds where its table asks for one. */
export class HabitatUpWrapper extends UIWrapperBase {
  private readonly _question = new SpendQuestion();
  private _habitat!: Habitat;
  private _bar!: MoveProgressBar;
  private _price!: PriceWrapper;
  /** The stars that were shown last. */
  private _quality = 0;

  override onInit(index: number): void {
    this._habitat = VornPark.me.getBuilding(index) as Habitat;
    this._bar = this.wrapUI(MoveProgressBar, 'progress')!;
    this._price = this.wrapUI(PriceWrapper, this.root)!;
    this.wrapUI(HoldButtonWrapper, 'upgradeBtn', () => this._handleUpgrade());
    this.rootComponent.getController('area')!.page = areaOf(index);
    this._refresh();
    layer3DSlot.use.preloadEffect('28');
    // They merge in the tab beside this one.
    this.addEvent(this._habitat, Habitat.Event.VornNum, this._refreshVorns);
  }

  private get _data(): BuildingData {
    return this._habitat.data;
  }

  private get _row(): HabitatBase {
    return TableServer.habitatTable.getHabitatCfgByLevel(this._habitat.level)!;
  }

  /** An advance stands between this level and the next. */
  private get _needsAdvance(): boolean {
    return Boolean(this._row.advanceCost) && !this._data.hasAdvance;
  }

  private get _cost(): ItemCount {
    const { advanceCost = 0, upgradeCost } = this._row;
    return this._needsAdvance ? { id: ItemBag.DiamondId, num: advanceCost } : { id: ItemBag.MoneyId, num: upgradeCost };
  }

  private get _speciesName(): string {
    return TableServer.vornTable.getNameByType(this._habitat.vornType);
  }

  private get _bestVornLevel(): number {
    return this._habitat.getMaxVornLevel(VornWhere.Habitat);
  }

  // What is shown.

  private _refresh(): void {
    const row = this._row;
    const { level } = row;
    const hasAdvance = Boolean(this._data.hasAdvance);
    this.SetText('level', ttt('等级{0}', level));
    this._bar.max = TableServer.habitatTable.getNextAdvanceLevel(level, hasAdvance).level;
    this._bar.value = level;
    const { wantedVornLevel } = this._habitat;
    this._showText('barTip', wantedVornLevel && ttt('进阶条件：{0}等级{1}', this._speciesName, wantedVornLevel));
    this._setQualityStars(row.quality + (hasAdvance ? 1 : 0));
    this.SetText('coinSize', String(this._habitat.maxCoinAfterBuff));
    this.SetText('outPut', `${BigIntegerVorn.formatCoin(hourlyOutput(row))}${ttt('/时')}`);
    this._showGains(row, TableServer.habitatTable.getHabitatCfgByLevel(level + 1));
    this._price.show(this._cost);
    const isLast = row.upgradeCost === 0;
    this.rootComponent.getController('isMaxLevel')!.page = isLast ? 1 : 0;
    this.GetButton('upgradeBtn')!.greyed = isLast;
    this.SetText('upgradeBtn', this._needsAdvance ? ttt('进阶') : ttt('升级'));
    this._refreshVorns();
  }

  private _refreshVorns(): void {
    const resident = TableServer.vornTable.getVornsByType(this._habitat.vornType)?.[this._bestVornLevel - 1];
    this.SetIcon('resident', resident?.illustration ?? '');
    this.SetText('vornNum', `${this._habitat.vornNum}/${this._habitat.totalCapacity}`);
    const { id, num } = this._cost;
    this.GetUIChild('reminder', 'upgradeBtn')!.visible = this._canUpgrade && ItemBag.me.checkItem(id, num, false);
  }

  private _showGains(row: HabitatBase, next: HabitatBase | undefined): void {
    const advance = this._needsAdvance ? next : undefined;
    const upgrade = this._needsAdvance ? undefined : next;
    this._showText('addVorn', advance && `+${advance.maxVorn - row.maxVorn}`);
    this._showText('addCoinMax', advance && `+${advance.maxCoin - row.maxCoin}`);
    const gain = upgrade && hourlyOutput(upgrade) - hourlyOutput(row);
    this._showText('outputAdd', gain !== undefined && `+${BigIntegerVorn.formatCoin(gain)}`);
  }

  /** Nothing to say hides the text. */
  private _showText(name: string, text: string | number | false | undefined): void {
    this.GetUIChild(name)!.visible = Boolean(text);
    if (text) this.SetText(name, String(text));
  }

  /** For the red dot; it goes by the ordinary vorn level also where holy species have their own. */
  private get _canUpgrade(): boolean {
    const { upgradeCost, vornLevel = 0 } = this._row;
    return upgradeCost > 0 && (Boolean(this._data.hasAdvance) || vornLevel <= this._bestVornLevel);
  }

  /** The last star flies in when it is new. */
  private _setQualityStars(quality: number): void {
    const pages = stars.map((star) => this.GetUIComp(`star_${star}`)!.getController('show')!);
    for (const [i, show] of pages.entries()) show.page = i < quality ? 1 : 0;
    if (this._quality && quality !== this._quality) {
      const newest = pages[quality - 1];
      newest.page = 0;
      const done = Handler.create(null, () => {
        newest.page = 1;
      });
      this.GetTransition('t0', `star_${quality}`)!.play({ done });
    }
    this._quality = quality;
  }

  // What the button does.

  /** Answers whether the habitat has risen, and may rise on. */
  private _handleUpgrade(): boolean {
    if (!this._mayStep()) return false;
    if (!this._needsAdvance) {
      this._upgrade();
      return true;
    }
    const question = ttt('升级{0}围栏需要消耗{1}钻石', this._speciesName, this._cost.num);
    this._question.ask(question, () => {
      if (this.valid && this._needsAdvance && this._mayStep()) this._advance();
    });
    return false;
  }

  /** The player hears of the first thing that lacks. */
  private _mayStep(): boolean {
    if (!this._row.upgradeCost) {
      MessageTip.popLittleTip(ttt('下一等级尚未开放，敬请期待'));
      return false;
    }
    if (this._habitat.waitsForVorn) {
      MessageTip.popLittleTip(ttt('需要{0}级{1}，赶紧去合成吧', this._habitat.wantedVornLevel, this._speciesName));
      return false;
    }
    const { id, num } = this._cost;
    return ItemBag.me.checkItem(id, num);
  }

  private _advance(): void {
    this._step(() => {
      this._data.hasAdvance = true;
      RpcServer.parkData._internal_syncBuildingData();
      this._habitat.habitatAdvance();
    });
  }

  private _upgrade(): void {
    this._step(() => {
      this._data.hasAdvance = false;
      RpcServer.parkData.levelupBuilding(this._habitat.index);
    });
  }

  private _step(change: () => void): void {
    const { parkData } = RpcServer;
    const mark = () => {
      change();
      parkData.habitatUpgradeTimesToday += 1;
    };
    if (!book({ pay: [this._cost], mark })) return;
    Stat.track(`${Stat.TrackName.HabitatUpBtn}_${this._habitat.vornType}`);
    const fence = this.GetUIChild('n7')!;
    this.playParticle('28', fence, { x: fence.width / 2, y: fence.height });
    parkData.event(ParkData.Event.HabitatUpgrade);
    this._refresh();
  }
}

/** The coins of an hour, as the ticks really pay them. */
function hourlyOutput({ output }: HabitatBase): number {
  const { habitatMoneyAddInterval: interval } = Cfg.SceneCfg;
  return Math.ceil((Math.round(output * interval) * 3600) / interval);
}
