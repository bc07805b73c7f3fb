import { NodeComponent } from '../../engine/tree/NodeComponent';
import { Sprite } from '../../engine/tree/Sprite';
import { SMPar } from '../../foundation/SMPar';
import type { GObject } from '../../kit/GObject';

/** Who handles an event. */
export const UIOpEventDir = {
  /** The component itself. */
  Current: 1,
  /** All on the same node, the sender included. */
  Sibling: 2,
  /** The environment, and through it the other objects of the screen. */
  Refer: 4,
  Node: 3,
  Dispatch: 6,
  All: 7,
} as const;

/** An event that a component sends when it fires. */
interface Trigger {
  event: string;
  dir?: number;
}

// biome-ignore lint/suspicious/noExplicitAny: parameters are whatever a designer has written
type Pars = Record<string, any>;

/**
 * An effect on a UI object, named in the object's package. Effects know of each other by the names of events only: what
 * one triggers, others listen to.
 */
export class UIOpCom extends NodeComponent {
  static readonly SystemEvent = {
    /** Sent with the component when it ends. */
    Destroy: 'destroy',
    Start: 'start',
    Stop: 'stop',
    Toggle: 'toggle',
  } as const;

  /** Where events of direction `Refer` go on. */
  refer: UIOpCom | null = null;

  private _ui: GObject | null = null;
  private _pars: SMPar | null = null;
  private _triggers: Trigger[] | null = null;
  private _startNames: string[] | null = null;
  private _stopNames: string[] | null = null;
  private _triggering = false;

  get ui(): GObject | null {
    return this._ui;
  }

  /** None for an effect that stands in no package. */
  get pars(): SMPar | null {
    return this._pars;
  }

  get sprite(): Sprite | null {
    return this.node instanceof Sprite ? this.node : null;
  }

  /** The events that it sends when it fires; null for none. */
  get eventsTrigger(): readonly Trigger[] | null {
    this._triggers ??= readTriggers(this._pars?.singlePar('trigger'));
    return this._triggers;
  }

  get eventsStartListen(): readonly string[] | null {
    this._startNames ??= readNames(this._pars?.singlePar('startListen'));
    return this._startNames;
  }

  get eventsStopListen(): readonly string[] | null {
    this._stopNames ??= readNames(this._pars?.singlePar('stopListen'));
    return this._stopNames;
  }

  isStartEvent(name: string): boolean {
    return this.eventsStartListen?.includes(name) ?? false;
  }

  isStopEvent(name: string): boolean {
    return this.eventsStopListen?.includes(name) ?? false;
  }

  /** Passes an event on; true when somebody intercepted it. */
  inject(name: string, sender: UIOpCom | null, dir: number, args?: unknown): boolean {
    const { Current, Sibling, Refer } = UIOpEventDir;
    const way = dir || Current;
    if (way & Current && this.onInject(name, sender, way, args)) return true;
    if (way & Sibling) {
      const passes = (com: UIOpCom) => !com.inject(name, sender, Current, args);
      if (this.node.traverseComs(UIOpCom, passes) === false) return true;
    }
    return Boolean(way & Refer && this.refer?.inject(name, sender, Refer | Current, args));
  }

  /** Fires: sends all its events. */
  triggerEvents(): void {
    // Events that lead back here would go round for ever.
    if (this._triggering) return;
    this._triggering = true;
    try {
      for (const { event, dir } of this.eventsTrigger ?? []) this.inject(event, this, dir || UIOpEventDir.Dispatch);
    } finally {
      this._triggering = false;
    }
  }

  /** An event has come; true keeps it from the others. */
  onInject(_name: string, _sender: UIOpCom | null, _dir: number, _args?: unknown): boolean {
    return false;
  }

  onInit(_entry?: Pars | null, _args?: Pars | null): void {}

  onDispose(): void {}

  /** `args` override the entry's parameters key by key. */
  protected override _b_onInit(ui?: GObject | null, entry?: Pars | null, args?: Pars | null): void {
    this._ui = ui ?? null;
    if (entry) this._pars = SMPar.wrap(entry, args);
    else if (args) this._pars = SMPar.wrap(args);
    this.onInit(entry, args);
  }

  protected override _b_onDispose(): void {
    this.event(UIOpCom.SystemEvent.Destroy, this);
    this.onDispose();
    this._pars = SMPar.unwrap(this._pars);
    this.refer = null;
    this._ui = null;
  }
}

function readTriggers(value: unknown): Trigger[] | null {
  if (!value) return null;
  if (typeof value === 'string') return [{ event: value }];
  return Array.isArray(value) ? value : [value as Trigger];
}

/** Names with "|" between them. */
function readNames(value: unknown): string[] | null {
  if (typeof value !== 'string') return null;
  return value
    .split('|')
    .map((name) => name.trim())
    .filter(Boolean);
}
