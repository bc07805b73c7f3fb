import type { NpcType } from '../data/kinds';
import { EventDispatcher } from '../foundation/EventDispatcher';
import type { Npc } from './Npc';
import type { NpcData } from './NpcData';

/** Something that an NPC has or does, whether or not it can be seen. Pooled: after its end nobody touches it. */
export class NpcComponent extends EventDispatcher {
  private static readonly _pool: NpcComponent[] = [];

  private _npc: Npc | null = null;
  private _destroyed = false;

  static create<C extends NpcComponent>(type: new () => C, npc: Npc, args: Parameters<C['onReset']>): C {
    const index = NpcComponent._pool.findLastIndex((one) => one instanceof type);
    const component = index < 0 ? new type() : (NpcComponent._pool.splice(index, 1)[0] as C);
    component._destroyed = false;
    component._npc = npc;
    component.onReset(...args);
    return component;
  }

  /** Answers null, so that its owner clears the field in the same statement. */
  static destroy(component: NpcComponent | null | undefined): null {
    if (component && !component._destroyed) {
      component._destroyed = true;
      component.onDestroy();
      component._npc = null;
      component.offAll();
      NpcComponent._pool.push(component);
    }
    return null;
  }

  /** There is one from `onReset` to `onDestroy`. */
  get npc(): Npc {
    return this._npc as Npc;
  }

  get npcData(): NpcData {
    return this.npc.npcData;
  }

  get npcType(): NpcType {
    return this.npc.npcType;
  }

  init(): void {
    this.onInit();
  }

  afterInit(): void {
    this.onAfterInit();
  }

  /** Takes the arguments that follow the class in `addComponent`. */
  // biome-ignore lint/suspicious/noExplicitAny: each component has arguments of its own
  onReset(..._args: any[]): void {}

  protected onInit(): void {}
  /** All components of the NPC have had their `onInit`. */
  protected onAfterInit(): void {}
  protected onDestroy(): void {}
}
