import { FastDict } from '../../foundation/ferrun/FastDict';
import { Handler } from '../../foundation/Handler';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import type { Transition } from '../../kit/Transition';
import { UIPackage } from '../../kit/UIPackage';

export const HurtEffectType = { Normal: 0, Crit: 1, Miss: 2, Defend: 3, Blood: 4 } as const;
export type HurtEffectType = (typeof HurtEffectType)[keyof typeof HurtEffectType];

const looks: Record<HurtEffectType, readonly [child: string, transition: string]> = {
  [HurtEffectType.Normal]: ['NormalHurt', 't0'],
  [HurtEffectType.Crit]: ['CritHurt', 't1'],
  [HurtEffectType.Miss]: ['miss', 't3'],
  [HurtEffectType.Defend]: ['defend', 't4'],
  [HurtEffectType.Blood]: ['bloodAdd', 't5'],
};

/** A number or a word that jumps out of a fighter and melts away. It comes from a pool and goes back there by itself. */
export class HurtEffect {
  private static readonly _maxIdle = 20;
  private static readonly _idle: HurtEffect[] = [];

  private readonly _root = UIPackage.createObject('GameUI', 'HurtEffect')!.asCom as GComponent;
  private readonly _looks = new FastDict<[GObject, Transition]>();
  private _shown: GObject | null = null;

  private constructor() {
    for (const [type, [child, transition]] of Object.entries(looks)) {
      const object = this._root.getChild(child)!;
      object.visible = false;
      this._looks.setValue(type, [object, this._root.getTransition(transition)!]);
    }
  }

  static pop(type: HurtEffectType, parent: GComponent, text = '', offX = 0, offY = 0): HurtEffect {
    const effect = HurtEffect._idle.pop() ?? new HurtEffect();
    effect._pop(type, parent, text, offX, offY);
    return effect;
  }

  static gabage(effect: HurtEffect): void {
    if (HurtEffect._idle.length < HurtEffect._maxIdle) HurtEffect._idle.push(effect);
    else effect._root.dispose();
  }

  private _pop(type: HurtEffectType, parent: GComponent, text: string, offX: number, offY: number): void {
    parent.addChild(this._root);
    this._root.setXY(offX, offY);
    const [child, transition] = this._looks.getValue(type)!;
    // Who misses always says the same.
    if (type !== HurtEffectType.Miss) child.text = text;
    child.visible = true;
    this._shown = child;
    // A transition that dies with the screen never ends, so that nothing broken comes back into the pool.
    transition.play({ done: Handler.create(this, this._end) });
  }

  private _end(): void {
    this._shown!.visible = false;
    this._shown = null;
    this._root.removeFromParent();
    HurtEffect.gabage(this);
  }
}
