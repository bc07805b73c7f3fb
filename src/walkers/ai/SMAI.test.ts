/*
 * Drives the state machine through a puppet in place of a view, and reads from the puppet's log
 * which actions were begun or cancelled, and in what order. A test ends an action by hand with
 * `end`, or lets time pass in frames of 20 ms. Chance is replaced by a draw that a test can set,
 * so that ranges and choices have a known outcome. The later tests watch what a walk does to the
 * puppet's place and turn, and how long a changed skin holds its state.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import type { AiMachine } from '../../../world/tables/types';
import { frameClock } from '../../foundation/FrameClock';
import { Rect } from '../../foundation/Rect';
import { setRandomSource } from '../../foundation/random';
import { SeedRandom } from '../../foundation/SeedRandom';
import { SMAct } from './SMAct';
import { SMAI } from './SMAI';
import type { ActionCallback, AIActPar, SMProxy } from './SMProxy';

/** Plays "actor" until `end`, and knows no other action. */
class Puppet implements SMProxy {
  ai_x = 50;
  ai_y = 50;
  ai_turn = 1;
  readonly ai_zone = new Rect(0, 0, 100, 100);
  readonly log: string[] = [];
  private _done: (() => void) | null = null;

  ai_setPos(x: number, y: number): void {
    this.ai_x = x;
    this.ai_y = y;
  }

  ai_playAction(
    actName: string,
    pars: AIActPar,
    _cfg: object,
    _extra?: unknown,
    callback?: ActionCallback | null,
    thisObj?: unknown,
  ): void {
    const done = () => callback?.call(thisObj, actName);
    if (actName !== 'actor') {
      this.log.push(actName);
      done();
      return;
    }
    this._done = done;
    this.log.push(`${pars.arrayPar('anim', 'idle')} ${pars.rangePar('loop', -1, true)}`);
  }

  ai_cancelAction(): void {
    // Whoever is cancelled doesn't report its end: a later `end` finds nothing to call.
    this._done = null;
    this.log.push('cancel');
  }

  end(): void {
    const done = this._done;
    // Cleared before the call, since the callback may begin the next action at once and set
    // `_done` anew. Cleared afterwards, that action could never end.
    this._done = null;
    done?.();
  }
}

let puppet: Puppet;
let draw: number;
const heard = () => puppet.log.splice(0).join(', ');
const pass = (seconds: number) => {
  // A step once begun counts whole: 0.1 seconds take 5 steps, and 0.25 take 13, which is 260 ms.
  for (let left = seconds; left > 0; left -= 0.02) frameClock.step(20);
};

beforeEach(() => {
  puppet = new Puppet();
  // So close to 1, the draw takes the upper end: `loop: [1, 3]` gives 3, and a plain list gives
  // its last entry.
  draw = 0.99;
  setRandomSource(() => draw);
});
afterEach(() => setRandomSource());

const rest = (next?: unknown) => ({ act: 'actor', anim: 'rest', next }) as AiMachine[string];
const play = (next?: unknown) => ({ act: 'actor', anim: 'play', loop: [1, 3], next }) as AiMachine[string];

describe('a machine', () => {
  // Two ends follow the start, so a machine that goes on logs at least three entries, and one
  // without a comma has ended. A state without `next` leads back to `idle`, but a `next` that
  // names no known state ends the machine.
  it.each<[string, AiMachine, string]>([
    ['knows no state', {}, ''],
    ['begins idle', { idle: rest('play'), play: play() }, 'rest -1, play 3, rest -1'],
    ['begins where it is told to', { _start: 'play', idle: rest('play'), play: play() }, 'play 3, rest -1, play 3'],
    ['draws the next state', { idle: rest(['idle', 'play']), play: play('idle') }, 'rest -1, play 3, rest -1'],
    [
      'draws by weight',
      { idle: rest([{ value: 'play' }, { value: 'idle', prob: 300 }]), play: play() },
      'rest -1, rest -1, rest -1',
    ],
    ['ends where nothing follows', { idle: rest('nowhere') }, 'rest -1'],
    [
      'passes by what ends at once',
      { idle: rest('wink'), wink: { act: 'blink' } },
      'rest -1, blink, rest -1, blink, rest -1',
    ],
  ])('%s', (_, machine, expected) => {
    const ai = SMAI.create(puppet, machine);
    ai.start();
    puppet.end();
    puppet.end();
    expect(heard()).toBe(expected);
    expect(ai.running).toBe(expected.includes(','));
    ai.dispose();
  });

  it('goes on where it was stopped, or begins anew', () => {
    const ai = SMAI.create(puppet, { idle: rest('play'), play: play() });
    ai.start();
    puppet.end();
    ai.stop();
    expect(ai.running).toBe(false);
    ai.start();
    // Already running, so this adds nothing to the log.
    ai.start();
    expect(heard()).toBe('rest -1, play 3, cancel, play 3');
    ai.start(true);
    ai.interrupt('play');
    expect(heard()).toBe('cancel, rest -1, cancel, play 3');
    ai.dispose();
    puppet.end();
    expect(heard()).toBe('cancel');
  });

  it('takes a breath when states that end at once lead in a circle', () => {
    const ai = SMAI.create(puppet, { idle: { act: 'blink' } });
    ai.start();
    const atOnce = puppet.log.length;
    // The circle is cut off after a limited number of states and taken up again in the next frame,
    // which logs as many once more. Without the limit `start` would never return.
    expect(atOnce).toBeLessThan(100);
    pass(0.02);
    expect(puppet.log.length).toBe(2 * atOnce);
    ai.stop();
    pass(0.1);
    expect(puppet.log.length).toBe(2 * atOnce);
    ai.dispose();
  });

  it('lets somebody else choose states and make acts, and follows failures', () => {
    class Trip extends SMAct {
      protected override onReset(...args: unknown[]): void {
        puppet.log.push(`trip ${args}`);
      }
      protected override onExe(): void {
        this.complete(false);
      }
    }
    const machine = { idle: rest(), trip: { act: 'trip', next: 'idle', fail: 'cry' }, cry: play() } as AiMachine;
    const ai = SMAI.create(puppet, machine, {
      selectState: (previous) => (previous === 'cry' ? 'trip' : null),
      createAct: (name, _, state, args) => (name === 'trip' ? SMAct.create(Trip, state, args) : null),
    });
    ai.interrupt('trip', 'left', 'foot');
    puppet.end();
    // The trip fails at once, so `cry` follows. When that ends, `selectState` picks the trip
    // again, this time without arguments, which leaves the blank after its name.
    expect(heard()).toBe('trip left,foot, play 3, trip , play 3');
    ai.dispose();
  });

  it('may be given back from within, and served anew to somebody else', () => {
    const ai = SMAI.create(puppet, { idle: { act: 'leave' } });
    const other = new Puppet();
    // The machine is given back while its own `start` is still under way. What is left of that
    // call must not disturb the one that now serves the other puppet, so a single `rest` is
    // expected there.
    puppet.ai_playAction = () => {
      ai.dispose();
      SMAI.create(other, { idle: rest() }).start();
    };
    ai.start();
    pass(0.1);
    expect(other.log).toEqual(['rest -1']);
  });
});

describe('a walk', () => {
  const machine: AiMachine = { idle: { act: 'walk', speed: 100 } };

  it('turns round at the edge of the zone, and never leaves it or walks backwards', () => {
    const ai = SMAI.create(puppet, machine);
    // At 100 a second a frame is worth 2, which would lead to 101. The walk stops at 100 and
    // turns; five more frames bring it to 90.
    puppet.ai_x = 99;
    ai.start();
    expect(heard()).toBe('walk -1');
    pass(0.02);
    expect([puppet.ai_x, puppet.ai_turn]).toEqual([100, -1]);
    pass(0.1);
    expect(puppet.ai_x).toBeCloseTo(90);
    const dice = new SeedRandom(7);
    setRandomSource(() => dice.rand());
    for (let frame = 0; frame < 3000; frame += 1) {
      // The turn is read before the step, because it changes on reaching the edge: the step from
      // 99 to 100 still belongs to turn 1. A step to the left with turn -1 gives a positive
      // product, too.
      const { ai_x: x, ai_turn: turn } = puppet;
      pass(0.02);
      const { left, right, top, bottom } = puppet.ai_zone;
      expect((puppet.ai_x - x) * turn).toBeGreaterThanOrEqual(0);
      expect(puppet.ai_x >= left && puppet.ai_x <= right && puppet.ai_y >= top && puppet.ai_y <= bottom).toBe(true);
    }
    ai.dispose();
    const { ai_x } = puppet;
    pass(0.1);
    expect(puppet.ai_x).toBe(ai_x);
  });

  it('ends where there is no room for it', () => {
    // The zone now reaches from 40 to 60, with the puppet at 50. After the first 13 frames it has
    // turned once and is still walking; within the next 13 the walk gives up, cancels its endless
    // animation and makes way for `idle`.
    puppet.ai_zone.setTo(40, 0, 20, 100);
    const ai = SMAI.create(puppet, { _start: 'walk', walk: { act: 'walk', speed: 100, next: 'idle' }, idle: rest() });
    ai.start();
    pass(0.25);
    expect([heard(), puppet.ai_turn]).toEqual(['walk -1', -1]);
    pass(0.25);
    expect(heard()).toBe('cancel, rest -1');
    const { ai_x } = puppet;
    pass(0.25);
    expect(puppet.ai_x).toBe(ai_x);
    ai.dispose();
  });

  it('steps as fast as it goes', () => {
    const rates: number[] = [];
    // Keeps the rate alone. The fallback of 1 would show up here if the walk passed no rate of its
    // own.
    puppet.ai_playAction = (_, pars) => void rates.push(pars.singlePar('playRate', 1));
    draw = 0;
    SMAI.create(puppet, machine).start();
    expect(rates).toEqual([expect.closeTo(100 / 120)]);
  });
});

it('a changed skin lasts its time', () => {
  const ai = SMAI.create(puppet, {
    idle: { act: 'slot_skin', slot: 'eyes', skin: 'shut', dur: 0.1, next: 'on' },
    on: rest(),
  });
  ai.start();
  // The puppet reports the end of the skin action at once, yet the state holds for its `dur`: 80
  // ms are too few for 0.1 seconds, and 120 are enough.
  pass(0.08);
  expect(heard()).toBe('slot_skin');
  pass(0.04);
  expect(heard()).toBe('rest -1');
  ai.dispose();
});
