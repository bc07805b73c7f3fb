import type { HostAudio } from '../minigame/MiniGameHost';

/** A player of sounds; without a page it is a silent one. */
export class StandinAudio implements HostAudio {
  autoplay = false;
  playing = false;
  destroyed = false;
  private _src = '';
  private _ended: (() => void)[] = [];
  private readonly _element = typeof Audio === 'undefined' ? null : new Audio();

  constructor() {
    this._element?.addEventListener('ended', () => this.end());
  }

  get src(): string {
    return this._src;
  }

  set src(src: string) {
    this._src = src;
    if (this._element) this._element.src = src;
  }

  volume = 1;
  loop = false;

  play(): void {
    this.playing = true;
    if (!this._element) return;
    Object.assign(this._element, { volume: this.volume, loop: this.loop });
    // Before the first tap the page stays silent; hosts know no such rule.
    this._element.play().catch(() => {
      addEventListener('pointerup', () => this.playing && this.play(), { once: true });
    });
  }

  pause(): void {
    this.playing = false;
    this._element?.pause();
  }

  stop(): void {
    this.pause();
    if (this._element) this._element.currentTime = 0;
  }

  destroy(): void {
    this.stop();
    this.destroyed = true;
  }

  onEnded(listener: () => void): void {
    this._ended.push(listener);
  }

  /** The sound is over. */
  end(): void {
    this.playing = false;
    for (const listener of this._ended) listener();
  }
}
