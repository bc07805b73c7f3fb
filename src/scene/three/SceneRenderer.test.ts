/*
 * Checks how SceneRenderer is pooled, hung in the 2D tree, converted to and from stage units, and
 * moved after a target. Each test hangs its scenes on a new sprite, while the static pool lives on
 * between tests.
 */
import { beforeEach, expect, it } from 'vitest';
import { Node3D } from '../../engine/three/Node3D';
import { Sprite } from '../../engine/tree/Sprite';
import { stage } from '../../engine/tree/Stage';
import { pass } from '../fixture';
import { Files } from './fixture';
import { SceneRenderer } from './SceneRenderer';

let parent: Sprite;

beforeEach(() => {
  // Puts the default camera into the configuration, which `create` reads when it gets no
  // parameters: size 1280, at x 0.
  new Files();
  parent = stage.addChild(new Sprite());
});

it('is used again, empty and as new', () => {
  const renderer = SceneRenderer.create(parent);
  const left = renderer.root.addChild(new Node3D());
  renderer.visible = false;
  renderer.scene.pos(5, 5);
  SceneRenderer.destroy(renderer);
  // The second call finds the renderer in the pool and does nothing. Pushed twice, it would also
  // be handed to the third `create` below.
  SceneRenderer.destroy(renderer);
  expect([left.destroyed, parent.numChildren]).toEqual([true, 0]);
  const fresh = SceneRenderer.create(parent, null, false);
  const again = SceneRenderer.create(parent, { size: 640, pos: { x: 1, y: 2, z: 3 }, color: '#ff0000' });
  expect([fresh === renderer, again === renderer, SceneRenderer.create(parent) === renderer]).toEqual([
    false,
    true,
    false,
  ]);
  // `clear` has undone the hiding and the move to 5, 5 that the earlier user left behind.
  expect([again.visible, again.scene.x, again.scene.parent, again.camera.size]).toEqual([true, 0, parent, 640]);
  expect(again.camera.clearColour).toEqual([1, 0, 0, 0]);
});

it('is drawn last in its parent each time that it is shown, and outlives it', () => {
  const renderer = SceneRenderer.create(parent);
  parent.addChild(new Sprite());
  renderer.visible = false;
  expect(renderer.scene.parent).toBe(null);
  // Showing adds the scene to its parent anew, which puts it behind the sprite that was added
  // after it in the list of children.
  renderer.visible = true;
  expect(parent.children.at(-1)).toBe(renderer.scene);
  const shown = renderer.root.addChild(new Node3D());
  // The scene is marked as lasting, so it is taken off a parent that ends, with its content
  // intact.
  parent.destroy();
  expect([renderer.scene.destroyed, shown.destroyed, renderer.scene.parent]).toEqual([false, false, null]);
});

it('converts between the stage and what its camera sees', () => {
  const renderer = SceneRenderer.create(parent, { size: 640, pos: { x: 10, y: 20, z: 100 }, color: '#000000' });
  // 640 * 720 / 1280 = 360. Stage x 540 is then (0.75 - 0.5) * 360 + 10 = 100, and y 320 is (0.5 -
  // 0.25) * 640 + 20 = 180.
  expect(renderer.camera_width).toBe(360);
  expect([renderer.x_stage_to_scene(540), renderer.y_stage_to_scene(320)]).toEqual([100, 180]);
  expect([renderer.x_scene_to_stage(100), renderer.y_scene_to_stage(180)]).toEqual([540, 320]);
  // Beside the stage.
  expect([renderer.x_stage_to_scene(-50), renderer.x_scene_to_stage(-260)]).toEqual([-170, -180]);
  // Stage to scene is not clamped for widths: 1440 / 720 * 360 = 720. The way back is: 720 / 360
  // is cut to 1, which gives the stage width of 720.
  expect([renderer.width_stage_to_scene(1440), renderer.width_scene_to_stage(720)]).toEqual([720, 720]);
  expect([renderer.height_stage_to_scene(320), renderer.height_scene_to_stage(160)]).toEqual([160, 320]);
});

it.each([
  ['in the time that it is given', 2, 50],
  ['fast', 0, 1000],
])('follows a target %s', (_, duration, speed) => {
  const renderer = SceneRenderer.create(parent);
  renderer.setCameraTarget({ x: 90 }, duration, 10);
  pass(0.06);
  // The way is 90 + 10 = 100. In 2 seconds that makes 50 a second, so 3 after 0.06 seconds;
  // without a duration it is 1000 a second, so 60.
  expect(renderer.cameraX).toBeCloseTo(speed * 0.06);
  pass(2);
  expect(renderer.cameraX).toBeCloseTo(100, 2);
});
