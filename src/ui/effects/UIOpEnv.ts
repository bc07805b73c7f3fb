import { FreeList } from '../../foundation/ferrun/FreeList';
import { UIOpCom, UIOpEventDir } from './UIOpCom';

const { Destroy } = UIOpCom.SystemEvent;

/** Lets the effects of a whole screen hear each other. */
export class UIOpEnv extends UIOpCom {
  private _coms: FreeList<UIOpCom> | null = null;

  addOpCom(com: UIOpCom): void {
    if (com === this) return;
    com.refer = this;
    com.on(Destroy, this, this._forget);
    this._coms ??= new FreeList();
    this._coms.push(com);
  }

  /** False when a visit answered false; nothing when there was never anybody to visit. */
  traverseOpComs(callback: (com: UIOpCom) => unknown, receiver?: unknown): boolean | undefined {
    return this._coms?.foreach_safe((com) => callback.call(receiver, com));
  }

  /** The effects on the sender's own node have heard of it already. */
  override onInject(name: string, sender: UIOpCom | null, dir: number, args?: unknown): boolean {
    if (!(dir & UIOpEventDir.Refer)) return false;
    const passes = (com: UIOpCom) => com.node === sender?.node || !com.inject(name, sender, UIOpEventDir.Current, args);
    return this.traverseOpComs(passes) === false;
  }

  protected override _b_onDispose(): void {
    this.traverseOpComs((com) => {
      com.off(Destroy, this, this._forget);
      com.refer = null;
    });
    this._coms?.clear();
    super._b_onDispose();
  }

  private _forget(com: UIOpCom): void {
    this._coms?.remove(com);
  }
}
