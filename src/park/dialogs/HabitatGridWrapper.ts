import { parkTargetSlot } from '../../data/services';
import { TableServer } from '../../data/tables/TableServer';
import type { VornBase } from '../../data/tables/VornBase';
import { Event } from '../../engine/tree/Event';
import { ttt } from '../../foundation/text';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { UIWrapperBase } from '../../ui/UIWrapperBase';

/** One level of a species: how many the player has of it. */
export class HabitatGridWrapper extends UIWrapperBase {
  private _clicked: (cell: HabitatGridWrapper) => void = () => {};
  private _isChosen = false;
  private _vornBase!: VornBase;
  private _vornNum = 0;
  /** The highest that the player has of the species. */
  private _maxID = 0;

  override onInit(clicked: (cell: HabitatGridWrapper) => void): void {
    this._clicked = clicked;
    this.choose = false;
    this.addEvent(this.root, Event.CLICK, this.handleClick);
  }

  get vornBase(): VornBase {
    return this._vornBase;
  }

  get vornNum(): number {
    return this._vornNum;
  }

  get isMax(): boolean {
    return this._vornBase.id === this._maxID;
  }

  /** Two are enough; whether there is a next level is another question. */
  get canMerge(): boolean {
    return this._vornNum >= 2;
  }

  /** Whether a merge lacks nothing but coins. */
  get isReady(): boolean {
    const { level, type, parkLevel } = this._vornBase;
    const hasNext = level < TableServer.vornTable.getMaxLvByType(type);
    return this.canMerge && hasNext && parkLevel <= parkTargetSlot.use.parkLevel();
  }

  set choose(isChosen: boolean) {
    this._isChosen = isChosen;
    this.rootComponent.getController('choose')!.page = isChosen ? 1 : 0;
  }

  setVorn(row: VornBase, num: number, maxID: number): void {
    this._vornBase = row;
    this._vornNum = num;
    this._maxID = maxID;
    const { illustration, silhouette, badge } = row;
    this.SetIcon('vornLoader', this._isUnlocked ? illustration : silhouette);
    this.GetUIChild('n3')!.visible = this.isReady;
    this.GetUIChild('numText')!.visible = this._isUnlocked;
    this.SetText('numText', String(num));
    this.SetIcon('badge', badge);
  }

  handleClick(): void {
    if (this._isChosen) return;
    if (this._isUnlocked) this._clicked(this);
    else MessageTip.popLittleTip(ttt('暂未解锁'));
  }

  private get _isUnlocked(): boolean {
    return this._maxID >= this._vornBase.id;
  }
}
