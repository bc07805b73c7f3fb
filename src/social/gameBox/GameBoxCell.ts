/*
 * Turns a game's config entry into what the cell shows, and a tap into a jump to that game. A
 * refresh replaces the kept entry, so a reused cell leads to the game it shows now. The host's
 * library version is checked at the tap, before the jump.
 */
import type { GameBoxGame } from '../../../world/tables/types/system';
import { AppVersion } from '../../foundation/AppVersion';
import { ttt } from '../../foundation/text';
import { Platform } from '../../platform/Platform';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { BoxCell } from './BoxCell';
import { GameBox } from './GameBox';

/** The first library of the host that leads to other games. */
const firstLibrary = '2.4.1';

/** A game of the box; a tap leads there. */
export class GameBoxCell extends BoxCell {
  private _game: GameBoxGame | null = null;

  override onInit(isEntry = false): void {
    super.onInit(isEntry);
    this.root.onClick(this, this._enter);
  }

  override onDestroy(): void {
    super.onDestroy();
    this.root.offClick(this, this._enter);
  }

  refresh(game: GameBoxGame): void {
    this._game = game;
    const { name, fontSize, icon, flag = {} } = game;
    // A bare string stands for `url` alone, so such an icon has no entry picture and no `frq`;
    // `'a.png'` becomes the frames `['a.png']`.
    const { url, entryUrl, frq } = typeof icon === 'string' ? { url: icon } : icon;
    const frames = (this._isEntry && entryUrl) || url || [];
    this._show({ name, fontSize, frames: [frames].flat(), seconds: frq, flags: flag });
  }

  private _enter(): void {
    const { SDKVersion } = Platform.inst.getDeviceInfo();
    if (AppVersion.check(SDKVersion, firstLibrary) < 0) MessageTip.popWarnTip(ttt('请升级微信版本'));
    else if (this._game) GameBox.me.enter(this._game);
  }
}
