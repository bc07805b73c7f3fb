import type { ItemCount } from '../../../world/tables/types';
import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { Player } from '../../data/player/Player';
import { RpcServer } from '../../data/records/RpcServer';
import { ttt } from '../../foundation/text';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { layer3DSlot } from '../../ui/services';
import type { Gate } from '../Gate';
import type { Store } from '../Store';
import { ParkDlg } from './ParkDlg';
import { PriceWrapper } from './PriceWrapper';
import { SpendQuestion } from './SpendQuestion';

/** A level of a building, with what the next one costs. */
export interface BuildingLevel {
  cost: ItemCount;
  /** The park level from which the next one can be had; 0 for any. */
  parkLv: number;
}

/** Shows what a building is worth at its level and at the next, and raises it. */
export abstract class BuildingDlg<Row extends BuildingLevel> extends ParkDlg {
  private readonly _question = new SpendQuestion();
  private _price!: PriceWrapper;

  protected abstract get _building(): Gate | Store;
  /** The row of level n stands at n - 1. */
  protected abstract get _rows(): readonly Row[];
  /** How the building looks at its level. */
  protected abstract get _picture(): string | undefined;
  protected abstract _showRow(row: Row, next: Row | undefined): void;
  /** Whether the next level can be had now; the player hears of the first thing that lacks. */
  protected abstract _mayUpgrade(row: Row): boolean;
  protected abstract _askToSpend(diamonds: number): string;

  override OnInit(): void {
    this._price = this.wrapUI(PriceWrapper, this.window)!;
    this.GetButton('upgradeBtn')?.onClick(this, this._handleUpgrade);
    super.OnInit();
    layer3DSlot.use.preloadEffect('28');
  }

  protected _refresh(): void {
    const { level } = this._building;
    const row = this._rows[level - 1];
    const next = this._rows[level];
    this.SetText('level', ttt('等级{0}', level));
    this.SetText('barTip', row.parkLv > 0 ? ttt('升级条件：公园等级达到{0}级', row.parkLv) : '');
    this.SetIcon('icon', this._picture ?? '');
    this._price.show(row.cost);
    this.window.getController('maxLv')!.pageName = next ? 'no' : 'yes';
    this._showRow(row, next);
  }

  /** What the next level adds; nothing hides the text. */
  protected _showGain(name: string, gain: string | undefined): void {
    this.GetUIChild(name)!.visible = gain !== undefined;
    if (gain !== undefined) this.SetText(name, `+${gain}`);
  }

  protected _hasParkLevel({ parkLv }: Row): boolean {
    if (Player.level >= parkLv) return true;
    MessageTip.popLittleTip(ttt('公园等级不足'));
    return false;
  }

  protected _canPay({ cost }: Row): boolean {
    return ItemBag.me.checkItem(cost.id, cost.num);
  }

  private _findStep(): Row | null {
    const { level } = this._building;
    const row = this._rows[level - 1];
    return level < this._rows.length && this._mayUpgrade(row) ? row : null;
  }

  private _handleUpgrade(): void {
    const step = this._findStep();
    if (!step) return;
    const { id, num } = step.cost;
    const isDear = ItemBag.me.getItemBase(id)?.type === ItemBag.DiamondType;
    if (isDear) this._question.ask(this._askToSpend(num), () => this._handleAgreed());
    else this._upgrade(step);
  }

  private _handleAgreed(): void {
    const step = this.closed ? null : this._findStep();
    if (step) this._upgrade(step);
  }

  private _upgrade({ cost }: Row): void {
    const mark = () => RpcServer.parkData.levelupBuilding(this._building.index);
    if (!book({ pay: [cost], mark })) return;
    this.GetTransition('t0')?.play();
    const picture = this.GetLoader('icon')!;
    this.playParticle('28', picture, { x: picture.width / 2, y: picture.height });
  }
}
