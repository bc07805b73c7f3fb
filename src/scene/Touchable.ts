import type { EventDispatcher } from '../foundation/EventDispatcher';
import { Rect } from '../foundation/Rect';
import { GComponent } from '../kit/GComponent';
import { SceneNodeComponent } from './SceneNodeComponent';
import { TouchInput } from './TouchInput';

/** Where a node can be touched when nothing else is said. */
const standard = { width: 150, height: 200 };

/** Lets a node be touched anywhere in a rectangle around its origin. */
export class Touchable extends SceneNodeComponent {
  private _input!: TouchInput;
  private readonly _area = new GComponent();

  /** The gestures are sent through the dispatcher, or through this component. */
  override onInit(
    eventDispatcher?: EventDispatcher | null,
    touchAreaWidth?: number,
    touchAreaHeight?: number,
    touchAreaOffX?: number,
    touchAreaOffY?: number,
  ): void {
    this._input = this.addComponent(TouchInput, eventDispatcher ?? this);
    this._area.opaque = true;
    if (this.node.container) this.node.container.addChild(this._area);
    else console.error('add touchable error: a leaf node');
    this.setTouchArea(touchAreaWidth, touchAreaHeight, touchAreaOffX, touchAreaOffY);
  }

  protected override onEnabled(): void {
    this._area.touchable = true;
    this.node.sprite.touchable = true;
    this._input.enabled = true;
  }

  protected override onDisabled(): void {
    this._area.touchable = false;
    this._input.enabled = false;
  }

  get eventDispatcher(): EventDispatcher {
    return this._input.eventDispatcher;
  }

  set eventDispatcher(dispatcher: EventDispatcher | null | undefined) {
    this._input.eventDispatcher = dispatcher ?? this;
  }

  get touchOffsetX(): number {
    return this._area.x;
  }

  get touchOffsetY(): number {
    return this._area.y;
  }

  get touchWidth(): number {
    return this._area.width;
  }

  get touchHeight(): number {
    return this._area.height;
  }

  /** What is left out or 0 stays as it is, at first 150 x 200 around the origin. */
  setTouchArea(
    touchAreaWidth?: number,
    touchAreaHeight?: number,
    touchAreaOffX?: number,
    touchAreaOffY?: number,
  ): void {
    const area = this._area;
    const width = touchAreaWidth || area.width || standard.width;
    const height = touchAreaHeight || area.height || standard.height;
    area.setXY(touchAreaOffX || area.x || -width * 0.5, touchAreaOffY || area.y || -height * 0.5);
    area.setSize(width, height);
  }

  /** The touch area in the scene, or in the space of the node's parent. */
  getTouchRect(rect: Rect = new Rect(), globalRect = false): Rect {
    const { node, _area: area } = this;
    const x = globalRect ? node.x : node.localX;
    const y = globalRect ? node.y : node.localY;
    return rect.setTo(x + area.x, y + area.y, area.width, area.height);
  }
}
