import { expect, it } from 'vitest';
import { frameClock } from '../foundation/FrameClock';
import { pass } from './fixture';
import { type DockPreset, UIDocker } from './UIDocker';

const makeTarget = () => ({ x: 0, y: 0, width: 720, height: 1280, alpha: 1, scaleX: 1, scaleY: 1 });
const { Dock } = UIDocker;

it.each<[string, DockPreset, object, object]>([
  ['Left', Dock.Left, { x: -120 }, { x: -724 }],
  ['Right', Dock.Right, { x: 100 }, { x: 724 }],
  ['Top', Dock.Top, { y: -120 }, { y: -1284 }],
  ['Bottom', Dock.Bottom, { y: 120 }, { y: 1284 }],
  ['Fade', Dock.Fade, { alpha: 0 }, { alpha: 0 }],
  ['Bubble', Dock.Bubble, { scaleX: 0.7, scaleY: 0.7, alpha: 0 }, { scaleX: 0, scaleY: 0, alpha: 0 }],
  ['nothing', {}, {}, {}],
])('%s comes from one place, stands in its own, and goes to another', (_name, preset, from, to) => {
  const target = makeTarget();
  const arrivals: unknown[] = [];
  const docker = UIDocker.create(target, preset, (_docker, reversing, userdata) => arrivals.push(reversing, userdata));
  expect(target).toEqual({ ...makeTarget(), ...from });
  docker.dockOut('in');
  pass(0.5);
  expect(target).toEqual(makeTarget());
  docker.dockBack('out');
  pass(0.5);
  expect(target).toEqual({ ...makeTarget(), ...to });
  expect(arrivals).toEqual([false, 'in', true, 'out']);
});

it('turns round on the way, and answers only where it arrives, with the last word it was given', () => {
  const target = makeTarget();
  const follower = makeTarget();
  const arrivals: unknown[] = [];
  const docker = UIDocker.create(target, Dock.Left, (_docker, reversing, userdata) =>
    arrivals.push(reversing, userdata),
  );
  docker.take(UIDocker.create(follower, Dock.Fade)).take(null);
  docker.dockOut(1);
  frameClock.step(200);
  const { x } = target;
  docker.dockBack(2);
  frameClock.step(0);
  expect([target.x, follower.alpha > 0]).toEqual([x, true]);
  docker.dockBack(3);
  pass(0.5);
  expect([target.x, follower.alpha, arrivals]).toEqual([-724, 0, [true, 3]]);
  docker.dockOut();
  expect([UIDocker.destroy(docker), UIDocker.destroy(null)]).toEqual([null, null]);
  pass(0.5);
  expect([target.x, follower.alpha, arrivals.length]).toEqual([-724, 0, 2]);
});
