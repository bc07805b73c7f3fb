import type { ActionDef, RigFile, RigTrack, SkinDef } from '../../../world/format/rig';
import { Rectangle } from '../../foundation/geometry';
import { type EaseFunction, ease } from '../time/ease';

/** What a bone's place is made of, in the order in which poses hold it. */
const boneProps = ['x', 'y', 'rotation', 'scaleX', 'scaleY'] as const;
const stride = boneProps.length;
const radians = Math.PI / 180;

const hold: EaseFunction = (_elapsed, start) => start;

/** What changes by less than so many units, degrees or hundredths a second looks calm. */
const calmPace = 15;

/** Keys of one number over time. */
class Curve {
  private readonly _times: number[];
  private readonly _values: number[];
  private readonly _eases: EaseFunction[];

  constructor(track: RigTrack) {
    this._times = track.keys.map(([at]) => at);
    this._values = track.keys.map(([, value]) => value as number);
    this._eases = track.keys.map(([, , name = 'sineInOut']) => (name === 'hold' ? hold : ease[name]));
  }

  /** By how much it changes in a second where it is steepest. Jumps don't count: they look the same at any rate. */
  get pace(): number {
    const changes = this._times.slice(1).map((time, i) => {
      return this._eases[i] === hold ? 0 : (this._values[i + 1] - this._values[i]) / (time - this._times[i]);
    });
    return Math.max(0, ...changes.map(Math.abs));
  }

  at(time: number): number {
    const times = this._times;
    const values = this._values;
    const last = times.length - 1;
    if (time <= times[0]) return values[0];
    if (time >= times[last]) return values[last];
    let i = 0;
    while (times[i + 1] <= time) i += 1;
    return this._eases[i](time - times[i], values[i], values[i + 1] - values[i], times[i + 1] - times[i]);
  }
}

interface SkinKey {
  at: number;
  skin: SkinDef | null;
}

/** An action with names resolved to places in the pose. */
export class Action {
  readonly name: string;
  readonly seconds: number;
  readonly bones: { index: number; multiplies: boolean; curve: Curve }[] = [];
  alpha: Curve | null = null;
  readonly skins: { slot: number; keys: SkinKey[] }[] = [];
  /** Somebody breathes, and does no more than that. */
  readonly isCalm: boolean;

  constructor(def: ActionDef, bones: Map<string, number>, slots: readonly Slot[]) {
    this.name = def.name;
    this.seconds = def.seconds;
    for (const track of def.tracks) {
      const slot = slots.findIndex(({ name }) => name === track.slot);
      const bone = bones.get(track.bone ?? '') ?? -1;
      if (track.prop === 'skin') {
        if (slot >= 0) this.skins.push({ slot, keys: skinKeys(track, slots[slot].skins) });
      } else if (track.prop === 'alpha') {
        this.alpha = new Curve(track);
      } else if (bone >= 0) {
        const multiplies = track.prop === 'scaleX' || track.prop === 'scaleY';
        const index = bone * stride + boneProps.indexOf(track.prop);
        this.bones.push({ index, multiplies, curve: new Curve(track) });
      }
    }
    this.isCalm = this.bones.every(({ multiplies, curve }) => curve.pace * (multiplies ? 100 : 1) < calmPace);
  }
}

export interface Slot {
  readonly name: string;
  /** Where the bone's matrix begins in `matrices`. */
  readonly matrix: number;
  readonly first: SkinDef | null;
  readonly skins: Record<string, SkinDef>;
}

/** The slot's skin of that name; null for none. */
export function skinOf(skins: Slot['skins'], name: string | null): SkinDef | null {
  return name !== null && Object.hasOwn(skins, name) ? skins[name] : null;
}

function skinKeys({ keys }: RigTrack, skins: Slot['skins']): SkinKey[] {
  return keys.map(([at, value]) => ({ at, skin: skinOf(skins, value as string | null) }));
}

/**
 * The shape and the motions of a rig, shared by all its figures. `pose` writes into arrays that the next call overwrites,
 * so that any number of figures moves without making anything new.
 */
export class Skeleton {
  /** Back to front. */
  readonly slots: readonly Slot[];
  readonly actions: readonly Action[];
  /** What the resting figure covers. */
  readonly bounds: Readonly<Rectangle>;

  /** For each bone a, b, c, d, x, y: from its space to the figure's. */
  readonly matrices: Float64Array;
  /** For each slot what it shows. */
  readonly skins: (SkinDef | null)[];
  /** Opacity of the whole figure. */
  alpha = 1;

  private readonly _parents: number[];
  private readonly _rest: Float64Array;
  private readonly _pose: Float64Array;

  constructor(file: RigFile) {
    const bones = parentsFirst(file);
    const boneIndex = new Map(bones.map((bone, i) => [bone.name, i]));
    this._parents = bones.map((bone) => boneIndex.get(bone.parent ?? '') ?? -1);
    this._rest = Float64Array.from(
      bones.flatMap((bone) => [bone.x, bone.y, bone.rotation ?? 0, bone.scaleX ?? 1, bone.scaleY ?? 1]),
    );
    this._pose = new Float64Array(this._rest);
    this.matrices = new Float64Array(bones.length * 6);
    this.slots = file.slots.map(({ name, bone, skin, skins }) => {
      return { name, matrix: (boneIndex.get(bone) ?? 0) * 6, first: skinOf(skins, skin), skins };
    });
    this.skins = this.slots.map((slot) => slot.first);
    this.actions = file.actions.map((action) => new Action(action, boneIndex, this.slots));
    this.pose(null, 0);
    this.bounds = this._measure(file);
  }

  /** Brings `matrices`, `skins` and `alpha` to a moment of an action; without one, to rest. */
  pose(action: Action | null, time: number): void {
    this._pose.set(this._rest);
    this.alpha = action?.alpha?.at(time) ?? 1;
    for (let i = 0; i < this.slots.length; i += 1) this.skins[i] = this.slots[i].first;
    if (action) this._apply(action, time);
    for (let bone = 0; bone < this._parents.length; bone += 1) this._place(bone);
  }

  private _apply(action: Action, time: number): void {
    const pose = this._pose;
    for (const { index, multiplies, curve } of action.bones) {
      if (multiplies) pose[index] *= curve.at(time);
      else pose[index] += curve.at(time);
    }
    for (const { slot, keys } of action.skins) {
      let i = 0;
      while (i + 1 < keys.length && keys[i + 1].at <= time) i += 1;
      this.skins[slot] = keys[i].skin;
    }
  }

  private _place(bone: number): void {
    const from = bone * stride;
    const pose = this._pose;
    const turn = pose[from + 2] * radians;
    const cos = turn ? Math.cos(turn) : 1;
    const sin = turn ? Math.sin(turn) : 0;
    const x = pose[from];
    const y = pose[from + 1];
    const scaleX = pose[from + 3];
    const scaleY = pose[from + 4];
    const m = this.matrices;
    const to = bone * 6;
    const parent = this._parents[bone] * 6;
    if (parent < 0) {
      m[to] = cos * scaleX;
      m[to + 1] = sin * scaleX;
      m[to + 2] = -sin * scaleY;
      m[to + 3] = cos * scaleY;
      m[to + 4] = x;
      m[to + 5] = y;
      return;
    }
    const a = m[parent];
    const b = m[parent + 1];
    const c = m[parent + 2];
    const d = m[parent + 3];
    m[to] = (a * cos + c * sin) * scaleX;
    m[to + 1] = (b * cos + d * sin) * scaleX;
    m[to + 2] = (c * cos - a * sin) * scaleY;
    m[to + 3] = (d * cos - b * sin) * scaleY;
    m[to + 4] = a * x + c * y + m[parent + 4];
    m[to + 5] = b * x + d * y + m[parent + 5];
  }

  private _measure(file: RigFile): Rectangle {
    let [left, top, right, bottom] = [0, 0, 0, 0];
    for (const { matrix, first } of this.slots) {
      const frame = first && file.frames[first.frame];
      if (!frame) continue;
      const [a, b, c, d, x, y] = this.matrices.subarray(matrix, matrix + 6);
      const scale = (first.scale ?? 1) / file.density;
      for (const u of [first.x, first.x + frame[2] * scale]) {
        for (const v of [first.y, first.y + frame[3] * scale]) {
          left = Math.min(left, a * u + c * v + x);
          right = Math.max(right, a * u + c * v + x);
          top = Math.min(top, b * u + d * v + y);
          bottom = Math.max(bottom, b * u + d * v + y);
        }
      }
    }
    return new Rectangle(left, top, right - left, bottom - top);
  }
}

/** The bones in an order in which every parent is placed before its children. */
function parentsFirst(file: RigFile): RigFile['bones'] {
  const byName = new Map(file.bones.map((bone) => [bone.name, bone]));
  const ordered = new Set<RigFile['bones'][number]>();
  const add = (bone: RigFile['bones'][number], depth: number) => {
    const parent = byName.get(bone.parent ?? '');
    if (parent && !ordered.has(parent) && depth < byName.size) add(parent, depth + 1);
    ordered.add(bone);
  };
  for (const bone of file.bones) add(bone, 0);
  return [...ordered];
}
