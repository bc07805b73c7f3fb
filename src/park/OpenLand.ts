import { sheets } from '../engine/load/sheets';
import { Tween } from '../engine/time/Tween';
import { frameClock } from '../foundation/FrameClock';
import { Handler } from '../foundation/Handler';
import type { GComponent } from '../kit/GComponent';
import { UIWrapperUtil } from '../ui/UIWrapperUtil';

/** Milliseconds in which it fades. */
const fading = 600;
/** Milliseconds after which a page with holes is better than none. */
const longestWait = 60_000;

/** Open land, whose pictures are always there. It covers a page of the park until those of all that stands there have come. */
export class OpenLand {
  private readonly _cover = UIWrapperUtil.getObject('OpenLand')!;
  private readonly _end = frameClock.now + longestWait;

  constructor(private readonly _page: GComponent) {
    this._cover.touchable = false;
    _page.addChild(this._cover);
    frameClock.loop(this, this._look);
  }

  private _look(): void {
    const isMissing = !this._cover.disposed && sheets.missingIn(this._page.displayObject.view) > 0;
    if (isMissing && frameClock.now < this._end) return;
    frameClock.clear(this, this._look);
    Tween.to(this._cover, { alpha: 0 }, fading, { done: Handler.create(this._cover, this._cover.dispose) });
  }
}
