import { TableServer } from '../data/tables/TableServer';
import { Figure } from '../engine/rig/Figure';
import { _Math } from '../foundation/_Math';
import type { GComponent } from '../kit/GComponent';
import { SceneNodeComponent } from '../scene/SceneNodeComponent';
import { BonesAnim } from '../ui/widgets/BonesAnim';
import { Gate } from './Gate';

/** Her entry among the figures. */
const sellerID = 9999;
/** Seconds for which her eyes stay open, and closed. */
const openTime = [5, 8] as const;
const closedTime = [0.2, 0.4] as const;

/** The ticket seller: she blinks while the gate is open, and sleeps when it isn't. */
export class TicketManScene extends SceneNodeComponent {
  private _seller!: BonesAnim;
  private _eyes: 'open' | 'close' = 'close';
  private _blinkTimer: number | null = null;

  override onInit(counter: GComponent, gate: Gate): void {
    const { res } = TableServer.animTable.getAnim(sellerID)!;
    this._seller = this.loadBonesAnim(res, counter.container, 1);
    // Eyes that were set before she came had no effect.
    this._seller.on(BonesAnim.Event_LoadComplete, this, () => this._showEyes(this._eyes));
    this._seller.on(Figure.STOPPED, this, () => this._seller.playByName('idle', true));
    if (gate.isOpen) this._wake();
    else this._sleep();
    this.addEvent(gate, Gate.Event.GateOpen, this._wake);
    this.addEvent(gate, Gate.Event.GateClose, this._sleep);
  }

  /** For coins that are taken out of her till. Nobody wakes her for that. */
  thank(): void {
    if (this._blinkTimer !== null) this._seller.playByName('thank', false);
  }

  private _wake(): void {
    this._seller.playByName('idle', true);
    if (this._blinkTimer === null) this._openEyes();
  }

  private _sleep(): void {
    this._blinkTimer = this.clearTimer(this._blinkTimer);
    this._seller.playByName('sleep', true);
    this._showEyes('close');
  }

  private _openEyes(): void {
    this._showEyes('open');
    this._blinkTimer = this.addDelayTimer(_Math.random_range(...openTime), this._closeEyes);
  }

  private _closeEyes(): void {
    this._showEyes('close');
    this._blinkTimer = this.addDelayTimer(_Math.random_range(...closedTime), this._openEyes);
  }

  private _showEyes(eyes: 'open' | 'close'): void {
    this._eyes = eyes;
    this._seller.showSlotSkinByName('eye', eyes);
  }
}
