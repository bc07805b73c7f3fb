import { DynamicDrawUsage, InstancedBufferAttribute, InstancedBufferGeometry, Mesh } from 'three';
import type { ParticleDef, Range } from '../../../world/format/effect';
import { type Colour, parseColour } from './colours';
import { makeQuad } from './Mesh3D';
import { particleMaterial } from './materials';
import type { Picture3D } from './picture';

const radians = Math.PI / 180;
const quad = makeQuad(1, 1);
/** Long before every play. */
const never = -1e6;
const seeds = 0x7fffffff;

/** The particles of a system, as many as there may be at once, drawn as one mesh. */
export class Cloud {
  readonly mesh: Mesh<InstancedBufferGeometry, ReturnType<typeof particleMaterial>>;
  private readonly _shape = new InstancedBufferGeometry();
  /** x, y, and the speed along both. */
  private readonly _start: InstancedBufferAttribute;
  /** Birth, length of life, size and angle. */
  private readonly _life: InstancedBufferAttribute;
  private readonly _tint: InstancedBufferAttribute;
  private readonly _spin: InstancedBufferAttribute;
  private readonly _colours: Colour[];
  private _next = 0;
  private _seed = 1;

  constructor(
    private readonly _def: ParticleDef,
    picture: Picture3D,
  ) {
    this._shape.index = quad.index;
    this._shape.setAttribute('position', quad.getAttribute('position'));
    this._shape.setAttribute('uv', quad.getAttribute('uv'));
    this._start = this._addValues('start', 4);
    this._life = this._addValues('life', 4);
    this._tint = this._addValues('tint', 4);
    this._spin = this._addValues('spin', 1);
    this._colours = _def.colours.map(parseColour);
    this.mesh = new Mesh(this._shape, particleMaterial(_def, picture));
    this.mesh.frustumCulled = false;
    this.clear(0);
  }

  /** Takes all particles away. What the next ones are like follows from `chance`, a number from 0 to 1. */
  clear(chance: number): void {
    this._seed = 1 + Math.floor(chance * (seeds - 1));
    for (let i = 0; i < this._def.max; i += 1) this._life.setXYZW(i, never, 1, 0, 0);
    this._life.needsUpdate = true;
  }

  /** Draws the particles as they are at that moment of the play. */
  show(time: number): void {
    this.mesh.material.uniforms.time.value = time;
  }

  /** A new particle; answers how long it lives, 0 when there is no room for it. */
  spawn(birth: number, now: number): number {
    const slot = this._findRoom(now);
    if (slot < 0) return 0;
    const { life, size, angle = 0, spin = 0 } = this._def;
    const seconds = Math.max(this._pick(life), 0.001);
    this._place(slot);
    this._life.setXYZW(slot, birth, seconds, this._pick(size), -this._pick(angle) * radians);
    this._spin.setX(slot, -this._pick(spin) * radians);
    const [red = 1, green = 1, blue = 1, alpha = 1] =
      this._colours[Math.floor(this._chance() * this._colours.length)] ?? [];
    this._tint.setXYZW(slot, red, green, blue, alpha);
    for (const values of [this._start, this._life, this._spin, this._tint]) values.needsUpdate = true;
    return seconds;
  }

  destroy(): void {
    this._shape.dispose();
    this.mesh.material.dispose();
  }

  private _addValues(name: string, size: number): InstancedBufferAttribute {
    const values = new InstancedBufferAttribute(new Float32Array(this._def.max * size), size);
    this._shape.setAttribute(name, values.setUsage(DynamicDrawUsage));
    return values;
  }

  private _findRoom(now: number): number {
    const { max } = this._def;
    for (let i = 0; i < max; i += 1) {
      const slot = (this._next + i) % max;
      if (this._life.getX(slot) + this._life.getY(slot) > now) continue;
      this._next = slot + 1;
      return slot;
    }
    return -1;
  }

  /** Where the particle begins, and where it flies. */
  private _place(slot: number): void {
    const { shape = { kind: 'point' }, speed } = this._def;
    let [x, y] = [0, 0];
    let direction = this._chance() * 2 * Math.PI;
    if (shape.kind === 'circle') {
      const distance = shape.radius * (shape.edge ? 1 : Math.sqrt(this._chance()));
      x = Math.cos(direction) * distance;
      y = Math.sin(direction) * distance;
    } else if (shape.kind === 'box') {
      x = (this._chance() - 0.5) * shape.width;
      y = (this._chance() - 0.5) * shape.height;
      direction = Math.PI / 2;
    } else if (shape.kind === 'cone') {
      direction = (shape.direction + (this._chance() - 0.5) * shape.angle) * radians;
    }
    const fast = this._pick(speed);
    this._start.setXYZW(slot, x, y, Math.cos(direction) * fast, Math.sin(direction) * fast);
  }

  private _pick(range: Range): number {
    return typeof range === 'number' ? range : range[0] + (range[1] - range[0]) * this._chance();
  }

  private _chance(): number {
    this._seed = (this._seed * 48271) % seeds;
    return this._seed / seeds;
  }
}
