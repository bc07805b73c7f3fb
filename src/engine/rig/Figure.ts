import type { RigFile } from '../../../world/format/rig';
import type { Texture } from '../pixi';
import { Sprite } from '../tree/Sprite';

/** A loaded rig: the data and texture that any number of figures share. What `loader` answers for type "rig". */
export interface Rig {
  file: RigFile;
  texture: Texture | null;
}

/** A figure that plays the actions of a rig. Feet at 0, 0; faces right. Sends "stopped" when a one-time action ends and when code stops it. */
export declare class Figure extends Sprite {
  constructor(rig: Rig);
  readonly rig: Rig;
  playbackRate: number;
  readonly actions: readonly string[];
  readonly playing: string | null;
  /** By name or index. An unknown action plays nothing; a loop that already runs is not started anew unless forced. */
  play(action: string | number, loop: boolean, force?: boolean): void;
  stop(): void;
  pause(): void;
  resume(): void;
  /** Shows another skin of a slot; null hides it. */
  showSkin(slot: string, skin: string | null): void;
}
