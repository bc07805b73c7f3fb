import { BufferAttribute, BufferGeometry, DynamicDrawUsage, Mesh } from 'three';
import type { TrailDef } from '../../../world/format/effect';
import { frameClock } from '../../foundation/FrameClock';
import { parseColour } from './colours';
import { trailMaterial } from './materials';
import type { Node3D, Part3D } from './Node3D';
import type { Picture3D } from './picture';

/** Places by which a trail remembers its way. */
const joints = 24;

/** A ribbon behind a node that moves. It has no end of its own, and rests while its scene isn't shown. */
export class Trail3D implements Part3D {
  readonly drawing: Mesh;
  private _node: Node3D | null = null;
  /** x and y of each joint, from the node backwards. */
  private readonly _way = new Float32Array(joints * 2);
  private readonly _edges = new BufferAttribute(new Float32Array(joints * 6), 3).setUsage(DynamicDrawUsage);
  private readonly _shape = new BufferGeometry();
  private readonly _material;
  /** Seconds since the joints moved on by one. */
  private _waited = 0;

  constructor(
    private readonly _def: TrailDef,
    private readonly _picture: Picture3D | null,
  ) {
    this._material = trailMaterial(_picture);
    this._shape.setAttribute('position', this._edges);
    this._shape.setAttribute('uv', new BufferAttribute(new Float32Array(eachJoint((part) => [part, 0, part, 1])), 2));
    const tints = eachJoint((part) => [...colourAt(_def.colours, part), ...colourAt(_def.colours, part)]);
    this._shape.setAttribute('tint', new BufferAttribute(new Float32Array(tints), 4));
    this._shape.setIndex(
      Array.from({ length: joints - 1 }, (_, i) => [
        2 * i,
        2 * i + 1,
        2 * i + 2,
        2 * i + 2,
        2 * i + 1,
        2 * i + 3,
      ]).flat(),
    );
    this.drawing = new Mesh(this._shape, this._material);
    this.drawing.frustumCulled = false;
  }

  attach(node: Node3D): void {
    this._node = node;
  }

  /** Forgets the way so far, and follows its node from the place on where that is first shown. */
  reset(): void {
    this._waited = this._def.seconds;
    this._follow(joints);
    frameClock.loop(this, this._advance);
  }

  /** Stays as it is. */
  stop(): void {
    frameClock.clear(this, this._advance);
  }

  clone(): Trail3D {
    return new Trail3D(this._def, this._picture);
  }

  destroy(): void {
    frameClock.clear(this, this._advance);
    this._shape.dispose();
    this._material.dispose();
  }

  private _advance(): void {
    if (!this._node?.activeInTree || !this._node.scene?.displayedInStage) return;
    const step = this._def.seconds / joints;
    this._waited += frameClock.deltaSeconds;
    const moved = Math.floor(this._waited / step);
    this._waited -= moved * step;
    this._follow(Math.min(moved, joints));
  }

  /** Moves the joints on by that many and puts the first ones where the node is now. */
  private _follow(moved: number): void {
    if (!this._node) return;
    const { x, y, z } = this._node.transform.position;
    const way = this._way;
    way.copyWithin(moved * 2, 0);
    for (let i = 0; i < Math.max(moved, 1); i += 1) {
      way[2 * i] = x;
      way[2 * i + 1] = y;
    }
    for (let i = 0; i < joints; i += 1) {
      const before = Math.max(i - 1, 0) * 2;
      const after = Math.min(i + 1, joints - 1) * 2;
      const alongX = way[after] - way[before];
      const alongY = way[after + 1] - way[before + 1];
      const side = this._def.width / 2 / (Math.hypot(alongX, alongY) || 1);
      this._edges.setXYZ(2 * i, way[2 * i] - alongY * side, way[2 * i + 1] + alongX * side, z);
      this._edges.setXYZ(2 * i + 1, way[2 * i] + alongY * side, way[2 * i + 1] - alongX * side, z);
    }
    this._edges.needsUpdate = true;
  }
}

function eachJoint(values: (part: number) => number[]): number[] {
  return Array.from({ length: joints }, (_, i) => values(i / (joints - 1))).flat();
}

/** The colour at a part of the way through a list of them. */
function colourAt(colours: string[], part: number): number[] {
  const place = part * (colours.length - 1);
  const from = parseColour(colours[Math.floor(place)]);
  const to = parseColour(colours[Math.ceil(place)]);
  return from.map((value, i) => value + (to[i] - value) * (place % 1));
}
