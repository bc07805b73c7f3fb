import type { Sprite } from '../../engine/tree/Sprite';
import { stage } from '../../engine/tree/Stage';
import { FreeList } from '../../foundation/ferrun/FreeList';
import type { SharedCanvas } from '../../platform/minigame/MiniGameHost';
import type { OpenGUI } from '../../platform/Open';
import { Platform } from '../../platform/Platform';
import { RectBlockAllocator } from './RectBlockAllocator';
import type { wxOpen } from './wxOpen';
import { wxOpenBlockBinder } from './wxOpenBlockBinder';
import { wxRankWidget } from './wxRankWidget';
import { wxWidget } from './wxWidget';

/** Divides the canvas that the host's script draws on among the widgets of the screens. */
export class wxOpenGUI implements OpenGUI {
  private _open!: wxOpen;
  private _canvas: SharedCanvas | null = null;
  private _sheet!: RectBlockAllocator;
  private _nextID = 1;
  private readonly _widgets = new FreeList<wxWidget>();

  init(open: wxOpen): void {
    this._open = open;
    this._canvas = open.shareCanvas;
    if (this._canvas) {
      const { windowWidth, windowHeight } = Platform.inst.getDeviceInfo();
      console.log('window', windowWidth, windowHeight);
      console.log('stage', stage.width, stage.height);
    }
    this._sheet = new RectBlockAllocator(stage.width, stage.height, undefined, this, this._handleAllocRectChanged);
  }

  /** Each reading takes one. */
  get _nextGlobalID(): number {
    return this._nextID++;
  }

  /** `soloType` names something that the script can draw. */
  createWidget(soloType: string, aSprite: Sprite | null, aWidth: number, aHeight: number): wxWidget {
    return this._add(new wxWidget(soloType, this._bind(aSprite, aWidth, aHeight), this));
  }

  createRankWidget(aSprite: Sprite | null, aWidth: number, aHeight: number): wxRankWidget {
    return this._add(new wxRankWidget(this._bind(aSprite, aWidth, aHeight), this));
  }

  removeWidget(widget: wxWidget | null | undefined): null {
    widget?.destroy();
    return null;
  }

  /** Corners of a picture's part, clockwise from the left top one. */
  createUV(left: number, top: number, right: number, bottom: number): number[] {
    return [left, top, right, top, right, bottom, left, bottom];
  }

  /** Has the script do something with a widget, or with all of them. */
  _call(func: 'render' | 'remove' | 'renderAll', args?: Record<string, unknown>): void {
    this._open.rpc('GUI', func, args);
  }

  _handleWidgetRemoved(widget: wxWidget): void {
    this._widgets.remove(widget);
  }

  /** With its new size the canvas has lost its picture. */
  _handleAllocRectChanged(width: number, height: number): void {
    if (this._canvas) Object.assign(this._canvas, { width, height });
    this._widgets.foreach_safe((widget) => widget.rebind());
    this._call('renderAll');
  }

  private _bind(sprite: Sprite | null, width: number, height: number): wxOpenBlockBinder {
    return new wxOpenBlockBinder(this._sheet, this._canvas, width, height, sprite);
  }

  private _add<Widget extends wxWidget>(widget: Widget): Widget {
    this._widgets.push(widget);
    return widget;
  }
}
