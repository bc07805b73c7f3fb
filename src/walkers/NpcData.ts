import { NpcType } from '../data/kinds';
import { type NpcBase, NpcUsage } from '../data/tables/NpcBase';
import type { SceneNode } from '../scene/SceneNode';

const standardSize = 100;

/** Who somebody in the park is. Pooled; the creator fills in what it needs before it makes the NPC. */
export class NpcData {
  private static readonly _pool: NpcData[] = [];
  private static _nextID = 1;

  globalID = 0;
  /** Where the view is shown while the camera is near; without it there is none, or its owner makes it. */
  parent: SceneNode | null = null;
  npcBase!: NpcBase;
  originX = 0;
  originY = 0;
  originWidth = standardSize;
  originHeight = standardSize;
  private _name = '';

  /** Another one at each look. */
  static get nextGlobalID(): number {
    return NpcData._nextID++;
  }

  static create(): NpcData {
    return NpcData._pool.pop() ?? new NpcData();
  }

  /** Answers null, so that its owner clears the field in the same statement. */
  static destroy(data: NpcData | null | undefined): null {
    if (data) {
      data._name = '';
      data.globalID = data.originX = data.originY = 0;
      data.originWidth = data.originHeight = standardSize;
      data.parent = null;
      data.npcBase = null as never;
      NpcData._pool.push(data);
    }
    return null;
  }

  /** The same somebody once more, with an id of its own. */
  clone(rootNode?: SceneNode | null, x?: number, y?: number): NpcData {
    const copy = NpcData.create();
    copy.globalID = NpcData.nextGlobalID;
    copy.parent = rootNode ?? this.parent;
    copy.npcBase = this.npcBase;
    copy._name = this._name;
    copy.originX = x ?? this.originX;
    copy.originY = y ?? this.originY;
    copy.originWidth = this.originWidth;
    copy.originHeight = this.originHeight;
    return copy;
  }

  get npcID(): number {
    return this.npcBase.id;
  }

  get npcType(): NpcType {
    return this.npcBase.usage === NpcUsage.Customer ? NpcType.Customer : NpcType.Vorn;
  }

  /** The name of the kind, if there is none of its own. */
  get name(): string {
    return this._name || this.npcBase.name;
  }

  set name(name: string | null | undefined) {
    this._name = name ?? '';
  }
}
