import { Event } from '../../engine/tree/Event';
import type { Node } from '../../engine/tree/Node';
import { stage } from '../../engine/tree/Stage';
import { UIOpCom } from './UIOpCom';

/** What the player does, by the names that packages use. */
const inputs = new Map<string, { type: string; anywhere?: boolean }>([
  ['click', { type: Event.CLICK }],
  ['double_click', { type: Event.DOUBLE_CLICK }],
  ['mouse_down', { type: Event.MOUSE_DOWN }],
  ['mouse_up', { type: Event.ANY_RELEASE, anywhere: true }],
]);

/** Fires when the player does one of the things that it listens to, or when an event of such a name comes. */
export class UIOpBind extends UIOpCom {
  /** What it listens to, from the first time that it is shown. */
  private _names: readonly string[] = [];

  /** Also while its object is hidden. */
  override onInject(name: string): boolean {
    if (this._names.includes(name)) this.triggerEvents();
    return false;
  }

  protected override onEnabled(): void {
    this._names = this.eventsStartListen ?? [];
    this._eachInput((node, type) => node.on(type, this, this.triggerEvents));
  }

  protected override onDisabled(): void {
    this._eachInput((node, type) => node.off(type, this, this.triggerEvents));
  }

  private _eachInput(visit: (node: Node, type: string) => void): void {
    for (const name of this._names) {
      const input = inputs.get(name);
      if (input) visit(input.anywhere ? stage : this.node, input.type);
    }
  }
}
