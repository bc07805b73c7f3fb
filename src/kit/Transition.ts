import { SoundManager } from '../engine/sound/SoundManager';
import { type Mover, setMoving, setResting } from '../engine/time/motion';
import type { Listener } from '../foundation/EventDispatcher';
import type { Handler } from '../foundation/Handler';
import type { GComponent } from './GComponent';
import type { GObject } from './GObject';
import { missSlot } from './missSlot';
import type { Cue, Key, Score, Track } from './Score';

export interface PlayOptions {
  /** -1 plays without end. Default 1. */
  times?: number;
  /** Seconds before it begins. */
  delay?: number;
  /** Runs once after the last time; never when the transition is stopped, or started anew before its end. */
  done?: Handler | null;
}

interface Hook {
  caller: unknown;
  listener: Listener;
  args: unknown[];
}

/** One play, from `play` to its end. Callbacks may end it and begin another, which is another object. */
interface Run {
  reverse: boolean;
  times: number;
  delay: number;
  done: Handler | null;
  /** Seconds since this pass began, whichever way it runs. */
  time: number;
  nextCue: number;
  /** The moment whose values were written last. */
  shown: number;
  voices: Voice[];
  /** Transitions of children that this play has started. */
  inner: Transition[];
}

/** A track with the object that it moves in this play. */
interface Voice {
  track: Track;
  target: GObject;
  memory: Memory;
}

/** What a relative track adds to, and what it wrote last: while that stands untouched, the next play adds to the same. */
interface Memory {
  base: number;
  written: number;
}

const tolerance = 1e-9;

/** An animation of a component, made in its package. Labels and ends are game logic: each fires exactly once, in order. */
export class Transition implements Mover {
  private _run: Run | null = null;
  private _timeScale = 1;
  private _hooks: Map<string, Hook> | null = null;
  private _replaced: Map<string, number> | null = null;
  private readonly _memories: Memory[] = [];
  private _disposed = false;

  constructor(
    private readonly _owner: GComponent,
    private readonly _score: Score,
  ) {}

  get name(): string {
    return this._score.name;
  }

  get playing(): boolean {
    return this._run !== null;
  }

  /** Seconds of one pass. */
  get duration(): number {
    return this._score.duration;
  }

  /** Whether it plays by itself when its component comes on the stage. */
  get auto(): boolean {
    return this._score.auto !== null;
  }

  /** 2 is twice as fast, 0 holds everything in place; may change while playing. */
  get timeScale(): number {
    return this._timeScale;
  }

  set timeScale(scale: number) {
    this._timeScale = scale;
    for (const inner of this._run?.inner ?? []) inner.timeScale = scale;
  }

  play(options?: PlayOptions): void {
    this._begin(false, options);
  }

  /** From the end back to the start. */
  playReverse(options?: PlayOptions): void {
    this._begin(true, options);
  }

  /** Stops where it stands, or sets everything to the end. */
  stop(setToEnd = false): void {
    const run = this._run;
    this._halt();
    for (const inner of run?.inner ?? []) if (inner.playing) inner.stop(setToEnd);
    if (setToEnd && !this._disposed) {
      const ended = run ?? this._makeRun(false, {});
      this._show(ended, ended.reverse ? 0 : this.duration);
    }
    this._replaced = null;
  }

  /** Runs the listener once per pass when the label is reached; replaces the label's earlier one, null takes it off. */
  setHook(label: string, caller?: unknown, listener?: Listener | null, args: unknown[] = []): void {
    this._hooks ??= new Map();
    if (listener) {
      this._expect(label);
      this._hooks.set(label, { caller, listener, args });
    } else this._hooks.delete(label);
  }

  /** Replaces the value of a labelled key for the play that is under way or comes next. */
  setValue(label: string, value: number): void {
    this._expect(label);
    this._replaced ??= new Map();
    this._replaced.set(label, value);
    if (this._run && this._run.delay <= 0) this._show(this._run, this._run.shown);
  }

  /** Seconds from the start at which a label or a labelled key stands; -1 without one. */
  labelTime(label: string): number {
    const cue = this._score.cues.find((one) => 'label' in one && one.label === label);
    const keys = this._score.tracks.flatMap((track) => track.keys);
    return (cue ?? keys.find((key) => key.label === label))?.at ?? -1;
  }

  _playAuto(): void {
    const { times, delay } = this._score.auto!;
    this.play({ times, delay });
  }

  _dispose(): void {
    this._disposed = true;
    this.stop();
    this._hooks = null;
  }

  _move(seconds: number): void {
    const run = this._run;
    let rest = seconds * this._timeScale;
    if (!run || !(rest > 0)) return;
    if (run.delay > 0) {
      run.delay -= rest;
      if (run.delay > tolerance) return;
      rest = Math.max(0, -run.delay);
      run.delay = 0;
      this._show(run, this._momentOf(run));
    }
    // After a long pause an endless play goes on in the middle: nothing is caught up.
    if (run.times < 0 && rest > 2 * this.duration) rest = this.duration + (rest % this.duration || 0);
    while (this._run === run) {
      const left = this.duration - run.time;
      const ends = rest >= left - tolerance;
      this._advance(run, ends ? this.duration : run.time + rest);
      if (!ends || this._run !== run) return;
      rest = Math.max(0, rest - left);
      if (!this._nextPass(run) || !this.duration) return;
    }
  }

  /** Code counts on that label. */
  private _expect(label: string): void {
    if (this.labelTime(label) < 0) missSlot.use.tell(`The transition "${this.name}" has no label "${label}"`);
  }

  private _begin(reverse: boolean, options: PlayOptions = {}): void {
    if (this._disposed) return;
    if (this._run) this.stop();
    const run = this._makeRun(reverse, options);
    this._run = run;
    setMoving(this);
    if (run.delay <= 0) this._show(run, this._momentOf(run));
  }

  private _makeRun(reverse: boolean, { times = 1, delay = 0, done = null }: PlayOptions): Run {
    return {
      reverse,
      times: times || 1,
      delay,
      done,
      time: 0,
      nextCue: 0,
      shown: reverse ? Number.POSITIVE_INFINITY : Number.NEGATIVE_INFINITY,
      voices: this._findVoices(),
      inner: [],
    };
  }

  private _findVoices(): Voice[] {
    const voices: Voice[] = [];
    this._score.tracks.forEach((track, i) => {
      const target = track.child === undefined ? this._owner : this._owner.getChild(track.child);
      if (!target) return;
      const memory = (this._memories[i] ??= { base: 0, written: Number.NaN });
      voices.push({ track, target, memory });
      if (!track.relative || track.prop === 'visible') return;
      const present = target[track.prop] - target.driftOf(track.prop);
      if (present !== memory.written) memory.base = present;
    });
    return voices;
  }

  private _halt(): void {
    this._run = null;
    setResting(this);
  }

  /** Plays on to a moment of this pass; what lies on the way happens with the values of its own moment. */
  private _advance(run: Run, to: number): void {
    const { cues } = this._score;
    while (run.nextCue < cues.length) {
      const cue = run.reverse ? cues[cues.length - 1 - run.nextCue] : cues[run.nextCue];
      const time = run.reverse ? this.duration - cue.at : cue.at;
      if (time > to + tolerance) break;
      run.nextCue += 1;
      run.time = Math.max(run.time, time);
      this._show(run, this._momentOf(run));
      this._happen(run, cue);
      if (this._run !== run) return;
    }
    run.time = to;
    this._show(run, this._momentOf(run));
  }

  /** Starts over, or ends; answers whether play goes on. */
  private _nextPass(run: Run): boolean {
    if (run.times > 0) run.times -= 1;
    if (run.times === 0) {
      this._halt();
      this._replaced = null;
      // The last statement: the handler may play this very transition again.
      run.done?.run();
      return false;
    }
    run.time = 0;
    run.nextCue = 0;
    run.shown = run.reverse ? Number.POSITIVE_INFINITY : Number.NEGATIVE_INFINITY;
    return true;
  }

  private _happen(run: Run, cue: Cue): void {
    if ('label' in cue) {
      const hook = this._hooks?.get(cue.label);
      hook?.listener.apply(hook.caller, hook.args);
    } else if ('sound' in cue) {
      SoundManager.playSound(cue.sound);
    } else {
      const inner = this._owner.getChild(cue.child)?.asCom?.getTransition(cue.transition);
      if (!inner) return;
      inner.timeScale = this._timeScale;
      if (!run.inner.includes(inner)) run.inner.push(inner);
      if (run.reverse) inner.playReverse({ times: cue.times });
      else inner.play({ times: cue.times });
    }
  }

  private _momentOf(run: Run): number {
    return run.reverse ? this.duration - run.time : run.time;
  }

  private _show(run: Run, moment: number): void {
    const before = run.shown;
    run.shown = moment;
    for (const voice of run.voices) {
      const { keys } = voice.track;
      const first = keys[0].at;
      const last = keys[keys.length - 1].at;
      // A track is silent before its first key and, once its last value stands, after the last.
      if (moment < first && before < first) continue;
      if (moment > last && before > last && before !== Number.POSITIVE_INFINITY) continue;
      if (!voice.target.disposed) this._write(voice, Math.max(first, Math.min(moment, last)));
    }
  }

  private _write({ track, target, memory }: Voice, moment: number): void {
    const { keys, prop } = track;
    let i = keys.length - 1;
    while (i > 0 && keys[i].at > moment) i -= 1;
    const key = keys[i];
    if (prop === 'visible') {
      target.visible = Boolean(key.value);
      return;
    }
    const drift = target.driftOf(prop);
    const origin = track.relative ? memory.base : 0;
    const next = keys[i + 1];
    let value = this._valueOf(key, drift);
    if (next && key.ease && moment > key.at) {
      value = key.ease(moment - key.at, value, this._valueOf(next, drift) - value, next.at - key.at);
    }
    target[prop] = origin + value + drift;
    memory.written = target[prop] - drift;
  }

  /** What code puts in a key's place is measured as things stand now, so it has the drift in it. */
  private _valueOf(key: Key, drift: number): number {
    const replaced = key.label === undefined ? undefined : this._replaced?.get(key.label);
    return replaced === undefined ? Number(key.value) : replaced - drift;
  }
}
