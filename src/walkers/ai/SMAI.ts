import type { AiMachine, AiState } from '../../../world/tables/types';
import { TimerServer } from '../../foundation/TimerServer';
import type { SMAct } from './SMAct';
import { SMActCreator } from './SMActCreator';
import type { SMCustom, SMProxy } from './SMProxy';
import { SMState } from './SMState';

const startState = 'idle';
/** So many states may end at once one after the other; what comes then waits for the next frame. */
const maxStatesInARow = 32;

/**
 * A machine that a table describes: each state runs an act on the proxy, and when that ends, the next state is drawn from its
 * weighted list.
 */
export class SMAI {
  private static readonly _pool: SMAI[] = [];

  private _proxy: SMProxy | null = null;
  private _cfg: AiMachine = {};
  private _custom: SMCustom | null = null;
  private readonly _states = new Map<string, SMState>();
  private _state: SMState | null = null;
  private _depth = 0;
  /** The current state waits for the next frame. */
  private _delay: number | null = null;

  static create(proxy: SMProxy, cfg: AiMachine, custom?: SMCustom | null): SMAI {
    const ai = SMAI._pool.pop() ?? new SMAI();
    ai._proxy = proxy;
    ai._cfg = cfg;
    ai._custom = custom ?? null;
    return ai;
  }

  /** Answers null, so that its owner clears the field in the same statement. */
  static gabage(ai: SMAI | null | undefined): null {
    if (!ai?._proxy) return null;
    ai.stop();
    ai._state = ai._proxy = ai._custom = null;
    ai._cfg = {};
    for (const state of ai._states.values()) state.dispose();
    ai._states.clear();
    SMAI._pool.push(ai);
    return null;
  }

  dispose(): null {
    return SMAI.gabage(this);
  }

  get running(): boolean {
    return this._state?.running ?? false;
  }

  /** Goes on with the state in which the machine was stopped, or starts from the beginning. */
  start(restart = false): void {
    if (restart || !this._state) {
      this.stop();
      this._enter(this._internal_selectState(null, this._cfg._start ?? startState));
    } else if (!this._state.running) {
      this._delay = TimerServer.me.destroy(this._delay);
      this._execute(this._state);
    }
  }

  /** The machine stays in its state. */
  stop(): void {
    this._delay = TimerServer.me.destroy(this._delay);
    this._state?.cancel();
  }

  /** Leaves the present state for that one. The arguments go to its act. */
  interrupt(stateName: string, ...args: unknown[]): void {
    this.stop();
    this._enter(stateName, args);
  }

  _internal_selectState(previous: string | null, suggested: string): string {
    return this._custom?.selectState?.(previous, suggested, this) || suggested;
  }

  _internal_createAct(actName: string, cfg: AiState, state: SMState, args?: unknown[]): SMAct {
    return this._custom?.createAct?.(actName, cfg, state, args) ?? SMActCreator.create(actName, cfg, state, args);
  }

  private _enter(name: string, args?: unknown[]): void {
    const state = this._states.get(name) ?? this._makeState(name);
    if (!state) return;
    this._state = state;
    // A timer without length would still fire in this frame.
    if (this._depth < maxStatesInARow) this._execute(state, args);
    else this._delay = TimerServer.me.delay(0.001, this, this.start, false);
  }

  private _makeState(name: string): SMState | null {
    const cfg = this._cfg[name];
    if (!this._proxy || !cfg || typeof cfg === 'string') return null;
    const state = SMState.create(this, this._proxy, name, cfg);
    this._states.set(name, state);
    return state;
  }

  /** A state that ends at once brings the next one inside this very call. */
  private _execute(state: SMState, args?: unknown[]): void {
    this._depth += 1;
    try {
      state.execute(this._handleState, this, args);
    } finally {
      this._depth -= 1;
    }
  }

  private _handleState(state: SMState): void {
    this._state = null;
    this._enter(this._internal_selectState(state.name, state.next));
  }
}
