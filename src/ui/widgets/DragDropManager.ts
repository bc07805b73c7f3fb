import { pointer } from '../../engine/pointer/Pointer';
import type { Event } from '../../engine/tree/Event';
import type { Node } from '../../engine/tree/Node';
import { stage } from '../../engine/tree/Stage';
import { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import { UiLoader } from '../../kit/UiLoader';
import { UiRoot } from '../../kit/UiRoot';
import { DragManager } from './DragManager';

const iconSize = 100;

/** Carries an object, or an icon, over all screens and drops it on whatever waits for it there. */
export class DragDropManager {
  /** Sent on the node of the object that it is dropped on, with the data of `startDrag` and the pointer's event. */
  static readonly DROP = 'drop';

  private static _inst: DragDropManager | null = null;

  /** What moves; the carried object lies in it. */
  readonly dragAgent = new GComponent();

  private readonly _icon = new UiLoader();
  private _source: GObject | null = null;
  private _data: unknown = null;

  static get inst(): DragDropManager {
    DragDropManager._inst ??= new DragDropManager();
    return DragDropManager._inst;
  }

  private constructor() {
    this.dragAgent.touchable = false;
    this.dragAgent.displayObject.on(DragManager.DRAG_END, this, this._drop);
    this._icon.setSize(iconSize, iconSize);
    this._icon.setPivot(0.5, 0.5, true);
    this._icon.align = 'center';
    this._icon.valign = 'middle';
  }

  /** What is carried. */
  get source(): GObject {
    return this._source ?? this._icon;
  }

  get dragging(): boolean {
    return this.dragAgent.parent !== null;
  }

  startDrag(source: GObject | null, icon: string, data?: unknown): void {
    this.cancel();
    this._source = source;
    this._data = data;
    if (!source) {
      this._icon.url = icon;
      this._icon.setXY(0, 0);
    }
    this.dragAgent.addChild(this.source);
    UiRoot.inst.addChild(this.dragAgent);
    const { x, y } = UiRoot.inst.globalToLocal(stage.mouse.x, stage.mouse.y);
    this.dragAgent.setXY(x, y);
    DragManager.inst.startDrag(this.dragAgent);
  }

  /** It no longer follows the pointer, but stays to be seen. */
  stopDrag(): void {
    DragManager.inst.stopDrag();
  }

  /** Ends it without a drop. */
  cancel(): void {
    if (!this.dragging) return;
    DragManager.inst.stopDrag();
    this._takeAway();
  }

  private _drop(event: Event): void {
    if (!this.dragging) return;
    const data = this._data;
    this._takeAway();
    let node: Node | null = pointer.nodeAt(event.stageX, event.stageY);
    while (node && !node.hasListener(DragDropManager.DROP)) node = node.parent;
    node?.event(DragDropManager.DROP, [data, event]);
  }

  private _takeAway(): void {
    this.dragAgent.removeChild(this.source);
    this.dragAgent.removeFromParent();
    this._source = null;
    this._data = null;
  }
}
