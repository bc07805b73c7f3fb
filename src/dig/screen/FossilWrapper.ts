import { credit, type Receipt } from '../../data/booking';
import { RpcServer } from '../../data/records/RpcServer';
import { TableServer } from '../../data/tables/TableServer';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import type { Point } from '../../foundation/geometry';
import { Handler } from '../../foundation/Handler';
import { ttt } from '../../foundation/text';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import { Platform } from '../../platform/Platform';
import { layer3DSlot } from '../../ui/services';
import { UIWrapperBase } from '../../ui/UIWrapperBase';

const praise = 'digPartical';

/** The card on which a fossil is put together. Its slots count from 1, as in the table of fragments. */
export class FossilWrapper extends UIWrapperBase {
  private _fossilId = 0;
  private _slots: GComponent[] = [];
  /** Slots whose piece has come or is on its way. */
  private readonly _taken = new Set<number>();
  private _whole: GObject | null = null;
  private _isComplete = false;
  /** What its last piece has brought. */
  receipt: Receipt = [];

  override onInit(fossilId: number): void {
    this._fossilId = fossilId;
    this._slots = this._parts.flatMap((_, i) => this.GetUIComp(`frag${i + 1}`) ?? []);
    for (const slot of this._slots) slot.visible = false;
    this._whole = this.GetUIChild('frag0');
    const { name, type } = TableServer.vornTable.getVornByFossilID(fossilId)!;
    this.SetText('vorn', RpcServer.vornData.getVornTypeUnlock(type) ? name : ttt('？？？'));
    layer3DSlot.use.preloadEffect(praise);
  }

  /** These fragments came before the game was left. */
  fill(fragments: readonly number[]): void {
    for (const fragment of fragments) {
      this._taken.add(slotOf(fragment));
      this._slots[slotOf(fragment) - 1].visible = true;
    }
    this._isComplete = this.checkIsAllGet();
    if (this._whole && this._isComplete) this._whole.visible = true;
  }

  get fossilId(): number {
    return this._fossilId;
  }

  /** Where the fragment has to go, on the stage; null when this card has no use for it. */
  findFragmentPos(fragment: number): Point | null {
    if (!this._parts.includes(fragment)) return null;
    const number = slotOf(fragment);
    const slot = this._slots[number - 1];
    return slot && !this._taken.has(number) ? this.rootComponent.localToGlobal(slot.x, slot.y) : null;
  }

  /** How much smaller than on the board, where it is so wide, the fragment is in its slot. */
  scaleOf(fragment: number, width: number): number {
    return this._slots[slotOf(fragment) - 1].width / width;
  }

  /** The fragment is on its way. */
  occupyFragment(fragment: number): void {
    this._taken.add(slotOf(fragment));
  }

  /** The fragment has come. */
  useFragmentPos(fragment: number): void {
    const slot = this._slots[slotOf(fragment) - 1];
    slot.visible = true;
    slot.getTransition('shake')?.play({ done: Handler.create(this, this.completeIfFull) });
    Platform.inst.vibrate(false);
  }

  /** Whether every piece is here or on its way. */
  checkIsAllGet(): boolean {
    return this._parts.every((fragment) => this._taken.has(slotOf(fragment)));
  }

  /** The fossil counts, once; also when its last piece still flies and the screen is about to close. */
  completeIfFull(): void {
    if (this._isComplete || !this.checkIsAllGet()) return;
    this._isComplete = true;
    if (this._whole) this._whole.visible = true;
    this.playParticle(praise, this.root, { x: this.width / 2, y: this.height / 2 });
    credit(this.receipt);
  }

  /** Lets the pieces of an unfinished fossil fall. Answers whether it is unfinished. */
  tryPlayDropEffect(): boolean {
    if (this.checkIsAllGet()) return false;
    this._slots.forEach((slot, i) => {
      if (!this._taken.has(i + 1)) return;
      const way = _Math.random_closed_int(1, Cfg.DigCfg.fragDropEffectNum);
      slot.getTransition(`dropTrans${way}`)?.play();
    });
    return true;
  }

  private get _parts(): readonly number[] {
    return TableServer.fossilTable.getFossil(this._fossilId)!.part;
  }
}

const slotOf = (fragment: number) => TableServer.fragmentTable.getFragment(fragment)!.fossilId;
