/*
 * Plays rewarded videos whose end the director decides. Loading takes its outcome from a queue of
 * faults, while showing settles on the decision and then tells the close listeners through
 * frameClock.
 */
import { frameClock } from '../../foundation/FrameClock';
import type { HostError, HostVideo } from '../minigame/MiniGameHost';
import type { Director } from './Director';

/** The host's player of rewarded videos. */
export class StandinVideo implements HostVideo {
  private readonly _closed: ((end?: { isEnded: boolean }) => void)[] = [];

  constructor(
    public adUnitId: string,
    private readonly _director: Director,
    /** What the next loads fail with, one after the other. */
    private readonly _faults: HostError[],
  ) {}

  load(): Promise<void> {
    // Each load uses up one fault: with one queued, the first load rejects and the second
    // resolves.
    const fault = this._faults.shift();
    return fault ? Promise.reject(fault) : Promise.resolve();
  }

  show(): Promise<void> {
    return new Promise((resolve, reject) => {
      this._director.decide('video', this.adUnitId, (end) => {
        // Without a video the promise rejects, and the close listeners hear nothing.
        if (end === 'none') {
          reject({ errMsg: 'no video' });
          return;
        }
        resolve();
        frameClock.later(0, () => this._close({ isEnded: end === 'watched' }));
      });
    });
  }

  onLoad(): void {}

  onError(): void {}

  onClose(listener: (end?: { isEnded: boolean }) => void): void {
    this._closed.push(listener);
  }

  private _close(end: { isEnded: boolean }): void {
    for (const listener of this._closed) listener(end);
  }
}
