import { Cfg } from '../../foundation/Cfg';
import { Handler } from '../../foundation/Handler';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import type { UiClip } from '../../kit/UiClip';
import { UILoader, type UIPackInfo } from '../../ui/UILoader';

type Name = 'explosion1' | 'explosion2' | 'stoneBreak';

const counts: Record<Name, number> = { explosion1: 1, explosion2: 4, stoneBreak: 5 };

const missing: Record<Name, string> = {
  explosion1: '爆炸1特效还没加载完',
  explosion2: '爆炸2特效还没加载完',
  stoneBreak: '碎石特效还没加载完',
};

/** Dust and explosions over the board. They come while the player digs, and are used again and again. */
export class DigClips {
  private readonly _idle: Record<Name, UiClip[]> = { explosion1: [], explosion2: [], stoneBreak: [] };

  constructor(private readonly _area: GComponent) {
    const pack = Cfg.PackageLoadCfg.frameEffect as UIPackInfo;
    for (const name of Object.keys(counts) as Name[]) {
      for (let i = 0; i < counts[name]; i += 1) {
        UILoader.me.loadUI(name, pack, (clip: GObject | null) => this._came(name, clip), null, true);
      }
    }
  }

  /**
   * One that waits in the middle of that place for `DigClips.play`, in the colour of the stone that it breaks; null when there
   * is none to be had.
   */
  take(name: Name, x: number, y: number, stone?: GObject): UiClip | null {
    const clip = this._idle[name].pop();
    if (!clip) {
      console.warn(missing[name]);
      return null;
    }
    clip.colour = stone ? String(stone.customData).replace('dye=', '') : '#FFFFFF';
    clip.setXY(x - clip.width / 2, y - clip.height / 2);
    return clip;
  }

  play(clip: UiClip | null, name: Name): void {
    if (!clip) return;
    const done = Handler.create(this, () => {
      clip.visible = false;
      this._idle[name].push(clip);
    });
    clip.visible = true;
    clip.setPlaySettings(0, -1, 1, -1, done);
    clip.playing = true;
  }

  private _came(name: Name, object: GObject | null): void {
    const clip = object?.asMovieClip;
    if (!clip) return;
    // The screen has closed meanwhile.
    if (this._area.disposed) {
      clip.dispose();
      return;
    }
    clip.playing = false;
    clip.visible = false;
    this._idle[name].push(this._area.addChild(clip));
  }
}
