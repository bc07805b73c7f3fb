import { describe, expect, it } from 'vitest';
import type { TransitionDef } from '../../world/format/screen';
import { moverCount } from '../engine/time/motion';
import { stage } from '../engine/tree/Stage';
import { frameClock } from '../foundation/FrameClock';
import { Handler } from '../foundation/Handler';
import { makeComponent } from './fixture';
import type { Transition } from './Transition';

/** A dot that runs from 0 to 100 in a second, with a label in the middle and one at each end. */
function build(def: Partial<TransitionDef> = {}) {
  const component = makeComponent({
    children: [{ type: 'graph', name: 'dot', x: 5, y: 7 }],
    transitions: [
      {
        name: 'run',
        tracks: [
          {
            child: 'dot',
            prop: 'x',
            keys: [
              { at: 0, value: 0, label: 'from' },
              { at: 1, value: 100, label: 'to' },
            ],
          },
        ],
        labels: [
          { name: 'start', at: 0 },
          { name: 'half', at: 0.5 },
          { name: 'end', at: 1 },
        ],
        ...def,
      },
    ],
  });
  const run = component.getTransition('run')!;
  const log: string[] = [];
  for (const label of ['start', 'half', 'end']) run.setHook(label, null, () => log.push(label));
  const done = () => Handler.create(null, () => log.push('done'));
  return { component, dot: component.getChild('dot')!, run, log, done };
}

type World = ReturnType<typeof build>;

const pass = (...frames: number[]) => frames.forEach((ms) => frameClock.step(ms));

describe('Transition', () => {
  it.each<[string, (world: World) => void, string[], number]>([
    [
      'tells labels and end in order',
      ({ run, done }) => {
        run.play({ done: done() });
        pass(0, 400, 200, 400, 100);
      },
      ['start', 'half', 'end', 'done'],
      100,
    ],
    [
      'skips nothing in one long frame, over several passes',
      ({ run, done }) => {
        run.play({ times: 2, done: done() });
        pass(5000);
      },
      ['start', 'half', 'end', 'start', 'half', 'end', 'done'],
      100,
    ],
    [
      'runs backwards',
      ({ run, done }) => {
        run.playReverse({ done: done() });
        pass(250, 250, 500);
      },
      ['end', 'half', 'start', 'done'],
      0,
    ],
    [
      'waits for its delay, which a frame may overrun',
      ({ run }) => {
        run.play({ delay: 1 });
        pass(900, 350);
      },
      ['start'],
      25,
    ],
    [
      'is twice as fast at a time scale of 2, and holds exactly at 0',
      ({ run }) => {
        run.timeScale = 2;
        run.play();
        pass(300);
        run.timeScale = 0;
        pass(1000, 1000);
      },
      ['start', 'half'],
      60,
    ],
    [
      'stops where it stands, without its end',
      ({ run, done }) => {
        run.play({ done: done() });
        pass(300);
        run.stop();
        pass(1000);
      },
      ['start'],
      30,
    ],
    [
      'can be set to the end',
      ({ run, done }) => {
        run.play({ done: done() });
        pass(300);
        run.stop(true);
      },
      ['start'],
      100,
    ],
    [
      'starts anew in the middle and forgets the first end',
      ({ run, done }) => {
        run.play({ done: done() });
        pass(700);
        run.play();
        pass(200);
      },
      ['start', 'half', 'start'],
      20,
    ],
    [
      'falls silent when its component ends',
      ({ run, component, done }) => {
        run.play({ done: done() });
        pass(300);
        component.dispose();
        pass(1000);
      },
      ['start'],
      30,
    ],
    [
      'goes on in the middle after a long pause of an endless play',
      ({ run }) => {
        run.play({ times: -1 });
        pass(100);
        pass(3600_000 + 300);
      },
      ['start', 'half', 'end', 'start'],
      40,
    ],
    [
      'takes another value for a labelled key, for one play',
      ({ run }) => {
        run.play();
        run.setValue('to', 200);
        pass(1000);
        run.play();
        pass(500);
      },
      ['start', 'half', 'end', 'start', 'half'],
      50,
    ],
  ])('%s', (_, act, log, x) => {
    const world = build();
    act(world);
    expect(world.log).toEqual(log);
    expect(world.dot.x).toBeCloseTo(x);
  });

  it('can be played again from its own end handler and stopped from a label', () => {
    const { run, log, dot } = build();
    let rounds = 0;
    const again = () => {
      log.push('done');
      if (++rounds < 3) run.play({ done: Handler.create(null, again) });
    };
    again();
    pass(1000, 1000, 1000, 1000);
    expect(log.filter((entry) => entry === 'done')).toHaveLength(3);
    expect(run.playing).toBe(false);

    run.setHook('half', null, () => run.stop());
    run.play({ done: Handler.create(null, () => log.push('never')) });
    pass(900);
    expect(log).not.toContain('never');
    expect(dot.x).toBe(50);
  });

  it('adds relative values to where the child stood, however often it is broken off', () => {
    const track = { child: 'dot', prop: 'y' as const, relative: true };
    const keys = [
      { at: 0, value: 0 },
      { at: 1, value: -50 },
    ];
    const { run, dot } = build({ tracks: [{ ...track, keys }] });
    for (const ms of [300, 700, 1000, 1000]) {
      run.play();
      pass(ms);
      run.stop();
    }
    expect(dot.y).toBe(7 - 50);
    run.playReverse();
    pass(1000);
    expect(dot.y).toBe(7);
    dot.y = 20;
    run.play();
    pass(1000);
    expect(dot.y).toBe(-30);
  });

  it('plays by itself while its component is on the stage, from the start each time', () => {
    const { component, run, dot } = build({ auto: { times: -1 } });
    const others = moverCount();
    pass(100);
    expect(run.playing).toBe(false);
    stage.addChild(component.displayObject);
    pass(300);
    component.displayObject.removeSelf();
    pass(300);
    expect(dot.x).toBeCloseTo(30);
    stage.addChild(component.displayObject);
    expect(dot.x).toBe(0);
    component.dispose();
    expect(moverCount()).toBe(others);
  });

  it('leaves a value alone before its first key, and answers where labels stand', () => {
    const tracks = [{ child: 'dot', prop: 'visible' as const, keys: [{ at: 0.5, value: false, label: 'gone' }] }];
    const { run, dot } = build({ tracks });
    run.play();
    pass(400);
    expect(dot.visible).toBe(true);
    pass(200);
    expect(dot.visible).toBe(false);
    expect(['gone', 'half', 'nothing'].map((label) => run.labelTime(label))).toEqual([0.5, 0.5, -1]);
  });

  it('starts transitions of children, which follow its speed and its end', () => {
    const inner: TransitionDef = {
      name: 'in',
      tracks: [
        {
          prop: 'alpha',
          keys: [
            { at: 0, value: 1 },
            { at: 1, value: 0 },
          ],
        },
      ],
    };
    const pack = makeComponent({
      children: [],
      transitions: [inner],
    });
    const outer = makeComponent({
      children: [{ type: 'component', name: 'child', of: pack.address!, x: 0, y: 0 }],
      transitions: [
        {
          name: 'out',
          tracks: [],
          plays: [{ at: 0.5, child: 'child', transition: 'in' }],
          labels: [{ name: 'end', at: 2 }],
        },
      ],
    });
    const transition = outer.getTransition('out') as Transition;
    const child = outer.getChild('child')!;
    transition.timeScale = 2;
    transition.play();
    pass(250, 250);
    expect(child.alpha).toBeCloseTo(0.5);
    transition.stop(true);
    expect(child.alpha).toBe(0);
  });
});
