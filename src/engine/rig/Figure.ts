import type { RigFile, SkinDef } from '../../../world/format/rig';
import { frameClock } from '../../foundation/FrameClock';
import { Point } from '../../foundation/geometry';
import { Rectangle, Texture } from '../pixi';
import { Event } from '../tree/Event';
import type { Node } from '../tree/Node';
import { Sprite } from '../tree/Sprite';
import { stage } from '../tree/Stage';
import { Body } from './Body';
import { type Action, Skeleton, skinOf } from './Skeleton';

/** A loaded rig: the data and texture that any number of figures share. What `loader` answers for type "rig". */
export interface Rig {
  file: RigFile;
  texture: Texture | null;
}

/** How much further than its resting pictures a figure may reach, as a part of its size. */
const margin = 0.5;

/**
 * Milliseconds for which a figure keeps a pose while it plays a loop: 30 poses a second look as smooth as 60, and 15 do where it
 * only breathes.
 */
const poseTime = { lively: 33, calm: 66 };

/** Milliseconds for which a figure that was seen counts as seen: to look takes nearly as long as to pose it. */
const trust = 200;

const skeletons = new WeakMap<RigFile, Skeleton>();
const frames = new WeakMap<Texture, Map<string, Texture>>();
const centre = new Point();
let figureCount = 0;

function skeletonOf(file: RigFile): Skeleton {
  let skeleton = skeletons.get(file);
  if (!skeleton) {
    skeletons.set(file, (skeleton = new Skeleton(file)));
    // From now on the skeleton knows them. Most of a file are the keys of its actions, and the loader keeps it for good.
    file.actions = [];
  }
  return skeleton;
}

/** A frame of the atlas as a texture of its own, made once. */
function frameOf({ file, texture }: Rig, name: string): Texture {
  if (!texture) return Texture.EMPTY;
  let made = frames.get(texture);
  if (!made) frames.set(texture, (made = new Map()));
  let frame = made.get(name);
  if (!frame) {
    frame = new Texture({ source: texture.source, frame: new Rectangle(...file.frames[name]) });
    made.set(name, frame);
  }
  return frame;
}

/**
 * A figure that plays the actions of a rig. Feet at 0, 0; faces right. Sends "stopped" when a one-time action ends and when
 * code stops it. Only figures that can be seen cost more than the counting of their time.
 */
export class Figure extends Sprite {
  static readonly STOPPED = 'stopped';

  playbackRate = 1;
  declare readonly view: Body;
  readonly rig: Rig;
  readonly actions: readonly string[];

  private readonly _skeleton: Skeleton;
  /** Skins that code has put in place of those of the actions. */
  private readonly _chosen: (SkinDef | null | undefined)[] = [];
  private _action: Action | null = null;
  private _time = 0;
  private _running = false;
  private _loop = false;
  private _paused = false;
  /** The pictures don't stand as they should yet. */
  private _moved = true;
  private _nextPoseTime = 0;
  private _seenUntil = 0;
  /** Up to when the time of a loop is counted; null while none runs. */
  private _countedTo: number | null = null;
  /** So that not all figures change their poses in the same frame. */
  private readonly _offbeat = ((figureCount++ % 4) * poseTime.calm) / 4;

  /** An outfit is a skin that several slots have: each of them shows it. */
  constructor(rig: Rig, outfit: string | null = null) {
    const skeleton = skeletonOf(rig.file);
    super(new Body(skeleton.slots.length, rig.texture ?? Texture.EMPTY));
    this.rig = rig;
    this._skeleton = skeleton;
    this.actions = this._skeleton.actions.map((action) => action.name);
    if (outfit !== null) {
      for (const { name, skins } of skeleton.slots) if (skinOf(skins, outfit)) this.showSkin(name, outfit);
    }
    this.view.onRender = () => this.draw();
    this.on(Event.DISPLAY, this, this._follow);
    this.on(Event.UNDISPLAY, this, this._follow);
  }

  /** The action that is playing, or null. */
  get playing(): string | null {
    return this._running ? this._action!.name : null;
  }

  /** By name or index. An unknown action plays nothing; a loop that already runs is not started anew unless forced. */
  play(action: string | number, loop: boolean, force = false): void {
    const { actions } = this._skeleton;
    const next = typeof action === 'number' ? actions[action] : actions.find((one) => one.name === action);
    const goesOn = loop && this._loop && this._running && !this._paused && next === this._action;
    if (!next || (goesOn && !force)) return;
    this._action = next;
    this._time = 0;
    this._nextPoseTime = 0;
    this._loop = loop;
    this._running = true;
    this._paused = false;
    this._moved = true;
    this._follow();
  }

  /** The figure stands still as it is. */
  stop(): void {
    if (this._running) this._end();
  }

  pause(): void {
    this._paused = true;
    this._follow();
  }

  resume(): void {
    this._paused = false;
    this._follow();
  }

  /**
   * Shows another skin of a slot; null hides it. It stays whatever the actions say, until the slot's first skin is asked for:
   * that one gives the slot back to them, so that open eyes blink again.
   */
  showSkin(slot: string, skin: string | null): void {
    const index = this._skeleton.slots.findIndex((one) => one.name === slot);
    if (index < 0) return;
    const { skins, first } = this._skeleton.slots[index];
    const chosen = skinOf(skins, skin);
    if (skin !== null && !chosen) return;
    this._chosen[index] = chosen === first ? undefined : chosen;
    this._moved = true;
    this._nextPoseTime = 0;
  }

  /** Brings the pictures to the present moment, if they can be seen. Comes before each frame is drawn, when all have their places. */
  draw(): void {
    const { now } = frameClock;
    if (now < this._nextPoseTime) return;
    if (this._countedTo !== null) {
      this._pass(now - this._countedTo);
      this._countedTo = now;
    }
    if (!this._moved || !this._isSeen()) return;
    this._moved = false;
    this._nextPoseTime = this._loop ? this._endOfPose(now) : 0;
    this._pose();
  }

  override destroy(destroyChildren = true): void {
    this._running = false;
    super.destroy(destroyChildren);
  }

  /** Time passes for one-time actions wherever the figure is, since somebody waits for their end; loops wait with it. */
  private _follow(): void {
    const moves = this._running && !this._paused;
    if (moves && !this._loop) frameClock.loop(this, this._advance);
    else frameClock.clear(this, this._advance);
    this._countedTo = moves && this._loop && this.displayedInStage ? frameClock.now : null;
  }

  private _advance(): void {
    this._pass(frameClock.delta);
  }

  private _pass(ms: number): void {
    const { seconds } = this._action!;
    this._time += (ms / 1000) * this.playbackRate;
    this._moved = true;
    if (this._time < seconds) return;
    if (this._loop) {
      this._time = seconds > 0 ? this._time % seconds : 0;
    } else {
      this._time = seconds;
      this._end();
    }
  }

  private _end(): void {
    this._running = false;
    this._follow();
    this.event(Figure.STOPPED);
  }

  private _endOfPose(now: number): number {
    const time = this._action?.isCalm ? poseTime.calm : poseTime.lively;
    return now + time - ((now + this._offbeat) % time);
  }

  /** Whether any of it may lie on the visible stage. */
  private _isSeen(): boolean {
    if (frameClock.now < this._seenUntil) return true;
    const { x, y, width, height } = this._skeleton.bounds;
    centre.setTo(x + width / 2, y + height / 2);
    let reach = Math.hypot(width, height) * (0.5 + margin);
    for (let node: Node | null = this; node; node = node.parent) {
      if (!(node instanceof Sprite)) continue;
      if (!node.visible) return false;
      node._toParent(centre);
      reach *= Math.max(Math.abs(node.scaleX), Math.abs(node.scaleY));
    }
    const { width: right, height: bottom } = stage;
    const isSeen = centre.x > -reach && centre.x < right + reach && centre.y > -reach && centre.y < bottom + reach;
    if (isSeen) this._seenUntil = frameClock.now + trust;
    return isSeen;
  }

  private _pose(): void {
    const skeleton = this._skeleton;
    const { slots, skins, matrices } = skeleton;
    const { view } = this;
    skeleton.pose(this._action, this._time);
    for (let i = 0; i < slots.length; i += 1) {
      const chosen = this._chosen[i];
      const skin = chosen === undefined ? skins[i] : chosen;
      if (skin !== view.skinOf(i)) this._change(i, skin);
      if (skin) view.place(i, matrices, slots[i].matrix);
    }
    view.triangles.alpha = skeleton.alpha;
    view.changed();
  }

  private _change(slot: number, skin: SkinDef | null): void {
    if (skin) this.view.wear(slot, skin, frameOf(this.rig, skin.frame), 1 / this.rig.file.density);
    else this.view.vanish(slot);
  }
}
