import type { Listener } from '../../foundation/EventDispatcher';
import { FastDict } from '../../foundation/ferrun/FastDict';
import type { GObject } from '../../kit/GObject';
import type { UVec2 } from '../UVec2';
import { NotifyNode } from './NotifyNode';
import { NotifyNodeID } from './NotifyNodeID';

/**
 * The red dots on buttons: a tree of nodes, each lit by its own feature or by any node below it. A feature registers its
 * check once and says `invalidNode` whenever the answer may have changed; the marker follows within a second.
 */
export class NotifyMgr {
  private static _me: NotifyMgr | null = null;

  private readonly _nodes = new FastDict<NotifyNode>();
  private _enable = true;

  static get me(): NotifyMgr {
    NotifyMgr._me ??= new NotifyMgr();
    return NotifyMgr._me;
  }

  /** `urlGet` gives the address of the marker. Without a check, a node shows through those below it only. */
  regNode(
    id: number,
    urlGet: () => string,
    parentID?: number | null,
    thisObj?: unknown,
    checkFunc?: Listener | null,
    args?: unknown,
  ): void {
    let node = this._nodes.getValue(id);
    if (!node) {
      node = new NotifyNode(id, urlGet, thisObj, checkFunc, args);
      this._nodes.setValue(id, node);
    }
    if (!parentID) return;
    const parent = this._nodes.getValue(parentID);
    if (parent) parent.addChild(node);
    else console.error('父节点不存在，请确认已经注册过节点：', parentID);
  }

  /** The node's answer may have changed. */
  invalidNode(id: number): void {
    this._nodes.getValue(id)?.invalid();
  }

  /** Shows the node's marker on that object from now on: at its top right corner, or at `pos`. */
  bindNode(id: number, ui: GObject, pos?: UVec2 | null): void {
    this._findNode(id)?.setUI(ui, pos);
  }

  /** Given an object, only when it still is the one that bears the marker. */
  unbindNode(id: number, ui?: GObject | null): void {
    const node = this._findNode(id);
    if (!ui || node?.ui === ui) node?.setUI(null);
  }

  /** Off while guides run: no marker shows, and nobody is asked. */
  get enable(): boolean {
    return this._enable;
  }

  set enable(enable: boolean) {
    this._enable = enable;
    this.refreshAll();
  }

  refreshAll(): void {
    this._nodes.forEach((_, node) => node.invalid());
  }

  /** Asks again what comes with time, without anything that tells of it. */
  triggerSomeInvalid(): void {
    const { knockEgg, explorerHireBtn, fishBtn, myMiniGame } = NotifyNodeID;
    for (const id of [knockEgg, explorerHireBtn, fishBtn, myMiniGame]) this.invalidNode(id);
  }

  private _findNode(id: number): NotifyNode | undefined {
    const node = this._nodes.getValue(id);
    if (!node) console.error('节点不存在：', id);
    return node;
  }
}
