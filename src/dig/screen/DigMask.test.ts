/*
 * Checks where a DigMask stamps and how long pictures stay in a DigMaskLayer. Each test gets a
 * fresh 400 by 300 owner and 60 by 60 pictures held back until files.come is called, while pass
 * moves time on, so loading and the count of frames are tested apart.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Texture, TextureSource } from '../../engine/pixi';
import { Event } from '../../engine/tree/Event';
import { stage } from '../../engine/tree/Stage';
import { GComponent } from '../../kit/GComponent';
import { Files } from '../../scene/three/fixture';
import { Image3D } from '../../scene/three/Image3D';
import { layer3D } from '../../scene/three/layer3D';
import { pass } from '../../ui/fixture';
import { layer3DSlot } from '../../ui/services';
import { UIEmptyWrapper } from '../../ui/UIWrapperBase';
import { DigMask } from './DigMask';
import { DigMaskLayer } from './DigMaskLayer';

const picture = () => new Texture({ source: new TextureSource({ width: 60, height: 60 }) });
let files: Files;
let owner: UIEmptyWrapper;

beforeEach(() => {
  files = new Files({ earth: picture(), head: picture(), trace: picture() });
  layer3DSlot.fill(layer3D);
  const hook = new GComponent();
  hook.setSize(400, 300);
  stage.addChild(hook.displayObject);
  owner = new UIEmptyWrapper();
  owner.init(hook);
});

afterEach(() => {
  owner.destroy();
  layer3DSlot.fill(null);
  vi.restoreAllMocks();
});

it('stamps along the finger’s way, once it is long enough, and each place once', () => {
  const stamps = vi.spyOn(DigMaskLayer.prototype, 'renderMask');
  const drawn = vi.fn();
  const layer = { hook: owner.root, bg: 'earth', penHead: 'head', penTrace: 'trace', density: 10, offsetX: 5 };
  const mask = new DigMask(owner, [layer], 20, drawn);
  // A way of 21, but neither across nor down.
  expect([mask.drawMaskPenTrace(100, 100, 115, 115), stamps.mock.calls]).toEqual([false, []]);
  // With a step of 20 the way of 65 gets stamps at 120, 140 and 160; offsetX adds 5 to each, and
  // the last 5 of the way get none.
  expect(mask.drawMaskPenTrace(100, 100, 165, 100)).toBe(true);
  expect(stamps.mock.calls.map(([url, x, y]) => [url, x, y])).toEqual([
    ['trace', 125, 100],
    ['trace', 145, 100],
    ['trace', 165, 100],
  ]);
  // 120 plus the offset lands in the square of the first stamp, so even another picture gives
  // null; the callback still hears the place, without the offset.
  mask.drawMaskPen(120, 100);
  expect([stamps.mock.results.at(-1)!.value, drawn.mock.lastCall]).toEqual([null, [120, 100]]);
  mask.dispose();
});

it('draws each picture for a few frames only', () => {
  const layer = new DigMaskLayer(owner.root.displayObject, 400, 300);
  layer.iteration = 50;
  layer.density = -3;
  expect([layer.iteration, layer.density]).toEqual([20, 15]);
  // This is the centre of 400 by 300, which is the scene's origin, hence the zeros expected below.
  const stamp = layer.renderMask('head', 200, 150, 2)!;
  // Frames count from the moment the picture is ready, so a long wait for the file must not remove
  // the stamp.
  pass(1);
  expect(stamp.scene).toBe(layer.rtt.scene);
  files.come();
  expect([stamp.width, stamp.localX, stamp.localY]).toEqual([60, 0, 0]);
  pass(0.04);
  expect(stamp.scene).toBe(layer.rtt.scene);
  pass(0.02);
  expect(stamp.scene).toBeNull();
  // A graphics card that has lost the texture gets all of it again.
  const images = vi.spyOn(Image3D, 'create');
  stage.event(Event.REDRAW);
  expect(images.mock.calls).toEqual([['head']]);
  pass(1);
  // Disposed before its picture has come: the late file and the passing frames must not throw.
  layer.renderMask('trace', 20, 20);
  layer.dispose();
  files.come();
  pass(1);
});
