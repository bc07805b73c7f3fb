import type { GameBoxFlag } from '../../../world/tables/types/system';
import { BoxCell } from './BoxCell';

/** A game as the host's own lists have it. */
export interface BannerGame {
  banner_name: string;
  banner_icon: string;
}

const secondsOfFrame = 0.2;
const flags: Record<string, GameBoxFlag> = {
  reddot: { url: 'ui://GameUI/reddot', pos: { x: -20, y: -10, rx: 1, ry: 0 }, once: true },
};

/** Shows such a game, always as a new one. */
export class WXGameBoxCell extends BoxCell {
  refresh({ banner_name: name, banner_icon: icon }: BannerGame): void {
    this._show({ name, frames: [icon], seconds: secondsOfFrame, flags });
  }
}
