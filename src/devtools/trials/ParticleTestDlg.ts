/*
 * Lists the configured particle effects as buttons and plays the chosen one in a frame whose size
 * can be typed. `_playing` links the two halves: `_play` sets it, and `_turn` reads it whenever an
 * angle is typed. Sizes and angles are read from the inputs each time they are needed, so no copy
 * is kept.
 */
import { Euler } from 'three';
import { Cfg } from '../../foundation/Cfg';
import { toNumber } from '../../foundation/values';
import { UiInput } from '../../kit/UiInput';
import { Effect3D } from '../../scene/three/Effect3D';
import { Res3DUtil } from '../../scene/three/Res3DUtil';
import { MatrixPool, QuaternionPool, Vec3Pool } from '../../scene/three/valuePools';
import { DlgBase } from '../../ui/DlgBase';
import type { Binding3D } from '../../ui/services';

const degree = Math.PI / 180;
const frameSize = { least: 4, usual: 100 };

/** Plays each particle effect of the game, turned as one likes. */
export class ParticleTestDlg extends DlgBase {
  private _playing: Binding3D | null = null;

  constructor() {
    super('ParticleTestDlg');
  }

  override OnInit(): void {
    const { width, height } = this.GetUIChild('frame')!;
    this.SetText('widthInput', String(Math.round(width)));
    this.SetText('heightInput', String(Math.round(height)));
    for (const name of ['widthInput', 'heightInput']) this._onTyped(name, this._resize);
    for (const name of ['rotXInput', 'rotYInput', 'rotZInput']) this._onTyped(name, this._turn);
    const list = this.GetList('list')!;
    for (const { name } of Cfg.ParticleCfg.particles) {
      const button = list.takeCell().asButton!;
      button.title = name;
      button.onClick(this, () => this._play(name));
    }
  }

  private _onTyped(field: string, changed: () => void): void {
    this.addEvent(this.GetTextInput(field), UiInput.INPUT, changed);
  }

  private _numberIn(field: string, fallback = 0): number {
    return toNumber(this.GetTextInput(field)?.text, fallback);
  }

  private _resize(): void {
    // Keeps the frame from shrinking below 4 while a number is half typed: 2 gives 4, 250 stays
    // 250.
    const side = (field: string) => Math.max(frameSize.least, this._numberIn(field, frameSize.usual));
    this.GetUIChild('frame')!.setSize(side('widthInput'), side('heightInput'));
  }

  private _play(name: string): void {
    const place = 'particleNode';
    this.unbindObj3D(place, true);
    const playing = this.playParticle(name, place);
    this._playing = playing;
    // The comparison matters when the callback of an earlier effect comes late: it must not clear
    // the one that has replaced it.
    playing?.setUnbindCallback(() => {
      if (this._playing === playing) this._playing = null;
    });
    // Gives the new effect the angles already typed; `_playing` must be set before this.
    this._turn();
  }

  private _turn(): void {
    const effect = this._playing?.obj3D;
    if (!(effect instanceof Effect3D)) return;
    const { transform } = effect.sprite;
    const [position, rotation, scale] = [Vec3Pool.fetchWild(), QuaternionPool.fetchWild(), Vec3Pool.fetchWild()];
    transform.worldMatrix.decompose(position, rotation, scale);
    const [x, y, z] = ['rotXInput', 'rotYInput', 'rotZInput'].map((field) => this._numberIn(field) * degree);
    // Replaces the old rotation instead of adding to it, so 90 typed after 45 turns to 90, not
    // 135. Position and scale stay as decomposed.
    rotation.setFromEuler(new Euler(x, y, z, 'YXZ'));
    Res3DUtil.setWorldMatrix(transform, MatrixPool.fetchWild().compose(position, rotation, scale));
    Vec3Pool.gabage(position);
    QuaternionPool.gabage(rotation);
    Vec3Pool.gabage(scale);
  }
}
