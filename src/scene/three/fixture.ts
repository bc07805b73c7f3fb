import { vi } from 'vitest';
import type { EffectNodeDef, ParticleDef } from '../../../world/format/effect';
import { Texture, TextureSource } from '../../engine/pixi';
import type { EffectResource } from '../../engine/three/picture';
import { replaceCfg } from '../../foundation/Cfg';
import { ResourceLoader } from '../../link/ResourceLoader';

const camera = { size: 1280, pos: { x: 0, y: 0, z: 100 }, color: '#000000' };

/** For tests: 3D resources by address. What is asked for comes when the test lets it. */
export class Files {
  /** Everything that was asked for, in order. */
  readonly asked: string[] = [];
  private _waiting: (() => void)[] = [];

  constructor(readonly content: Record<string, unknown> = {}) {
    replaceCfg({ ParticleCfg: { Camera: { default: camera }, particles: [{ name: 'named', path: 'effect/pop' }] } });
    vi.spyOn(ResourceLoader, 'load3D').mockImplementation((url, callback, thisObj) => {
      this.asked.push(url);
      this._waiting.push(() => callback?.call(thisObj, url, this.content[url] ?? null));
    });
  }

  /** Answers all requests so far. */
  come(): void {
    for (const answer of this._waiting.splice(0)) answer();
  }
}

export const texture = () => new Texture({ source: new TextureSource({ width: 8, height: 8 }) });

/** A loaded effect of these nodes, which find all their pictures. */
export function effectOf(...children: EffectNodeDef[]): EffectResource {
  const frames = new Proxy({}, { get: () => [0, 0, 8, 8] });
  return { file: { name: '', density: 1, frames, root: { name: 'top', children } }, texture: texture() };
}

/** A node with particles that live for half a second; one second of them unless told otherwise. */
export function system(particles: Partial<ParticleDef> = {}): EffectNodeDef {
  const usual = { duration: 1, looping: false, rate: 10, max: 20, life: 0.5, speed: 1, size: 1, colours: ['#ffffff'] };
  return { name: 'system', particles: { picture: 'dot', ...usual, ...particles } };
}
