import { beforeEach, describe, expect, it } from 'vitest';
import { stage } from '../engine/tree/Stage';
import { makeScene, pass } from './fixture';
import type { Scene } from './Scene';
import { ScenePlaceholder } from './ScenePlaceholder';

let scene: Scene;
let log: string[];

beforeEach(() => {
  scene = makeScene();
  log = [];
});

function place(name: string, x: number, y = 0, width = 100, height = 100): ScenePlaceholder {
  return scene.projector.addPlaceholder(x, y, width, height).setCallback(
    ({ x, y }) => {
      log.push(`${name} mount`);
      const node = scene.root.createChild(name);
      node.setPosition(x, y);
      return node;
    },
    (_, node) => {
      log.push(`${name} unmount`);
      node.dispose();
    },
    null,
    (node, showable) => log.push(`${name} ${node ? '' : 'none '}${showable}`),
  );
}

const heard = () => log.splice(0).join(', ');
const { width: w, height: h } = stage;

describe('a placeholder', () => {
  it.each([
    ['on the screen', 10, 0, 'it mount, it true'],
    ['at its left edge', -99, 0, 'it mount, it true'],
    ['just off its left edge', -100, 0, 'it mount, it false'],
    ['one screen above', 10, -h - 99, 'it mount, it true'],
    ['above that', 10, -h - 100, ''],
    ['within a screen', 2 * w - 1, 0, 'it mount, it false'],
    ['further away', 2 * w, 0, ''],
  ])('%s', (_, x, y, expected) => {
    place('it', x, y);
    pass(0.08);
    expect(heard()).toBe('');
    pass(0.14);
    expect(heard()).toBe(expected);
  });

  it('keeps its node, hidden, until it is two screens away, and then gets a new one', () => {
    const it = place('it', 0);
    pass(0.3);
    heard();
    it.x = 3 * w;
    pass(0.3);
    expect([heard(), it.node?.x]).toEqual(['it false', 3 * w]);
    it.x = 3 * w + 1;
    pass(0.3);
    expect([heard(), it.node]).toEqual(['it false, it unmount', null]);
    it.setScale(-1, 1);
    it.rotation = 30;
    it.setPosition(50, 60);
    pass(0.3);
    expect(heard()).toBe('it mount, it true');
    expect([it.node!.localScaleX, it.node!.localRotation, it.node!.y]).toEqual([-1, 30, 60]);
  });

  it('is taken down through its callbacks, whichever way it goes, and its next owner hears nothing of it', () => {
    for (const destroyNode of [true, false]) {
      const it = place('it', 0);
      pass(0.3);
      heard();
      it.x = 1;
      expect(scene.projector.removePlaceholder(it, destroyNode)).toBeNull();
      expect(heard()).toBe('it false, it unmount');
      const next = ScenePlaceholder.create(null, 5, 6);
      expect([next === it, next.x, next.scene, next.scaleX, next.rotation]).toEqual([true, 5, null, 1, 0]);
      next.x = 9;
      pass(0.3);
      expect(heard()).toBe('');
      ScenePlaceholder.gabage(next);
    }
  });

  it('asks again and again for a node that its owner could not build', () => {
    const it = scene.projector.addPlaceholder(0, 0, 10, 10);
    it.setCallback(
      () => null,
      null,
      null,
      (node, showable) => log.push(`${node} ${showable}`),
    );
    pass(0.3);
    it.x = 2;
    pass(0.3);
    expect(heard()).toBe('null true, null true');
  });
});

describe('a moving camera', () => {
  it('has everything looked at ten times a second, and once more when it rests', () => {
    place('far', 5 * w);
    place('near', 0);
    pass(0.3);
    heard();
    const sweeps: number[] = [];
    for (let frame = 0; frame < 50; frame += 1) {
      scene.camera.x += 1;
      pass(0.02);
      if (heard()) sweeps.push(frame);
    }
    expect(sweeps.length).toBeGreaterThan(7);
    expect(sweeps.length).toBeLessThan(11);
    scene.camera.x = 5 * w;
    // What comes into view is there in the same frame.
    expect(heard()).toBe('far mount, far true');
    pass(0.12);
    expect(heard()).toBe('far true, near false, near unmount');
    pass(1);
    expect(heard()).toBe('');
  });

  it('can ask for it at once', () => {
    place('it', 6 * w);
    scene.camera.x = 5 * w;
    expect(heard()).toBe('');
    scene.projector.invalidatePlaceholder(null, 0);
    expect(heard()).toBe('it mount, it false');
  });

  it('sees what its conversions and boxes say', () => {
    const { camera } = scene;
    camera.x = 300;
    camera.center = { x: camera.centerX, y: 900 };
    expect([scene.stage2sceneX(0), scene.scene2stageX(300), camera.centerY, camera.y]).toEqual([
      300,
      0,
      900,
      900 - h / 2,
    ]);
    const boxes = (x: number) => [camera.inViewScreen(x, 900), camera.in3Screen(x, 900), camera.in5Screen(x, 900)];
    expect([300 + w, 300 + w + 1, 300 - 2 * w, 300 + 3 * w + 1].map(boxes)).toEqual([
      [true, true, true],
      [false, true, true],
      [false, false, true],
      [false, false, false],
    ]);
  });
});
