import { type AnimationClip, AnimationMixer, Object3D } from 'three';
import { frameClock } from '../../foundation/FrameClock';
import type { Node3D, Part3D } from './Node3D';

/** Moves its node by clips, one at a time, over and over. It rests while its scene isn't shown. */
export class Animator3D implements Part3D {
  readonly drawing = new Object3D();
  private _node: Node3D | null = null;
  private _mixer: AnimationMixer | null = null;

  constructor(private readonly _clips: readonly AnimationClip[]) {}

  attach(node: Node3D): void {
    this._node = node;
    this._mixer = new AnimationMixer(node.object);
  }

  /** `speed` 1 is the clip's own. A clip that the model doesn't have leaves it as it is. */
  play(name: string, speed = 1): void {
    const clip = this._clips.find((one) => one.name === name);
    if (!clip || !this._mixer) return;
    this._mixer.stopAllAction();
    this._mixer.timeScale = speed;
    this._mixer.clipAction(clip).play();
    frameClock.loop(this, this._advance);
  }

  clone(): Animator3D {
    return new Animator3D(this._clips);
  }

  destroy(): void {
    frameClock.clear(this, this._advance);
    this._mixer?.stopAllAction();
  }

  private _advance(): void {
    if (this._node?.activeInTree && this._node.scene?.displayedInStage) this._mixer?.update(frameClock.deltaSeconds);
  }
}
