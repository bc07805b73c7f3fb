import type { GComponent } from '../kit/GComponent';
import { SceneDisplayComponent } from '../scene/SceneDisplayComponent';
import { UIWrapperUtil } from '../ui/UIWrapperUtil';

/** The shade on the ground under somebody who walks, or is lifted. */
export class ShadowScene extends SceneDisplayComponent {
  private _shadow: GComponent | null = null;
  private _middleX = 0;
  private _middleY = 0;

  override onInit(width: number): void {
    this._shadow = this.node.createChild(UIWrapperUtil.getObject('shadowScene')).container;
    if (!this._shadow) return;
    this._middleX = this._shadow.x;
    this._middleY = this._shadow.y;
    this.setShadowWidth(width);
  }

  /** Keeps its shape and its middle. */
  setShadowWidth(width: number): void {
    const shadow = this._shadow;
    if (!shadow || width <= 0) return;
    shadow.setSize(width, (shadow.height * width) / shadow.width);
    shadow.setXY(this._middleX - shadow.width / 2, this._middleY - shadow.height / 2);
  }

  playDragUpAnim(): void {
    this._shadow?.getTransition('up')?.play();
  }

  playDragDowmAnim(): void {
    this._shadow?.getTransition('up')?.stop();
    this._shadow?.getTransition('down')?.play();
  }
}
