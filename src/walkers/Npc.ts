import type { NpcType } from '../data/kinds';
import type { NpcBase } from '../data/tables/NpcBase';
import { EventDispatcher } from '../foundation/EventDispatcher';
import { FreeList } from '../foundation/ferrun/FreeList';
import { format_string } from '../foundation/text';
import type { SceneNode } from '../scene/SceneNode';
import { Avatar } from './Avatar';
import { NpcComponent } from './NpcComponent';
import { NpcData } from './NpcData';

// biome-ignore lint/suspicious/noExplicitAny: bases serve for look-ups, too
type NpcComponentType<C> = abstract new (...args: any[]) => C;

/** Somebody who lives in the park or visits it: a set of components, with the avatar always the first. */
export class Npc extends EventDispatcher {
  /** `Nil` is not initialised yet. */
  static readonly State = { Nil: 0, Ready: 1, Disposed: 2 } as const;
  /** Brings the NPC, while everything of it is still there. */
  static readonly Event = { Destroy: 'Destroy' } as const;

  private readonly _components = new FreeList<NpcComponent>();
  private readonly _avatar: Avatar;
  private _data: NpcData;
  private _state: number = Npc.State.Nil;

  constructor(npcData: NpcData) {
    super();
    this._data = npcData;
    this._avatar = this.addComponent(Avatar);
  }

  /** `justInit` off leaves time to add components first; `internal_init` then brings all to life. */
  static createNpc(npcData: NpcData, justInit = false): Npc {
    const npc = new Npc(npcData);
    if (justInit) npc.internal_init();
    return npc;
  }

  /** Ends whoever is ready. Answers null, so that its owner clears the field in the same statement. */
  static destroy(npc: Npc | null | undefined): null {
    npc?.dispose();
    return null;
  }

  internal_init(): void {
    if (this._state !== Npc.State.Nil) return;
    this._state = Npc.State.Ready;
    // Whoever is added from here on is initialised at once.
    const components: NpcComponent[] = this._components.copyTo([]);
    for (const component of components) component.init();
    for (const component of components) component.afterInit();
  }

  dispose(): void {
    if (this._state !== Npc.State.Ready) return;
    this._state = Npc.State.Disposed;
    this.event(Npc.Event.Destroy, this);
    for (let last = this._components.pop(); last; last = this._components.pop()) NpcComponent.destroy(last);
    this.offAll();
    this._data = NpcData.destroy(this._data) as never;
  }

  /** The same somebody at another place, with nothing but the avatar. */
  clone(parent?: SceneNode | null, x = this.x, y = this.y, justInit = true): Npc {
    return Npc.createNpc(this._data.clone(parent, x, y), justInit);
  }

  get state(): number {
    return this._state;
  }

  get npcData(): NpcData {
    return this._data;
  }

  get globalID(): number {
    return this._data.globalID;
  }

  get npcBase(): NpcBase {
    return this._data.npcBase;
  }

  get npcID(): number {
    return this._data.npcID;
  }

  get npcType(): NpcType {
    return this._data.npcType;
  }

  get name(): string {
    return this._data.name;
  }

  set name(name: string | null | undefined) {
    this._data.name = name;
  }

  get avatar(): Avatar {
    return this._avatar;
  }

  get x(): number {
    return this._avatar.x;
  }

  set x(x: number) {
    this._avatar.x = x;
  }

  get y(): number {
    return this._avatar.y;
  }

  set y(y: number) {
    this._avatar.y = y;
  }

  addComponent<C extends NpcComponent>(type: new () => C, ...args: Parameters<C['onReset']>): C {
    const component = NpcComponent.create(type, this, args);
    this._components.push(component);
    if (this._state === Npc.State.Ready) {
      component.init();
      component.afterInit();
    }
    return component;
  }

  /** The avatar must stay. */
  removeComponent(type: NpcComponentType<NpcComponent>): boolean {
    const component = this._components.removeFirstIf((one) => one instanceof type);
    NpcComponent.destroy(component);
    return component !== undefined;
  }

  /** The first one of the class, or of one derived from it. */
  getComponent<C extends NpcComponent>(type: NpcComponentType<C>): C | null {
    return (this._components.findFirstIf((one) => one instanceof type) as C | undefined) ?? null;
  }

  override toString(): string {
    return format_string('Npc {0}', this.npcType);
  }
}
