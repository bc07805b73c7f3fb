import { OneFactor } from 'three';
import { beforeEach, expect, it, vi } from 'vitest';
import { Texture, TextureSource } from '../../engine/pixi';
import { stage } from '../../engine/tree/Stage';
import { Files } from './fixture';
import { Image3D } from './Image3D';
import { SceneRenderer } from './SceneRenderer';
import { UIRtt } from './UIRtt';

let files: Files;

beforeEach(() => {
  files = new Files({
    'wide.png': new Texture({ source: new TextureSource({ width: 200, height: 100 }) }),
    'high.png': new Texture({ source: new TextureSource({ width: 100, height: 200 }) }),
  });
});

function load(url = 'wide.png'): Image3D {
  const image = Image3D.create(url);
  files.come();
  return image;
}

const scaleOf = ({ sprite }: Image3D) => sprite.transform.localScale.toArray();

it('has the shape of its picture until it is given a size', () => {
  const image = load();
  expect([image.textureWidth, scaleOf(image)]).toEqual([200, [1, 0.5, 1]]);
  image.width = 4;
  expect(scaleOf(image)).toEqual([4, 0.5, 1]);
  image.setSize(4, 2);
  image.scale = 2;
  expect(scaleOf(image)).toEqual([8, 4, 1]);
  image.destroy();
});

it('covers a rectangle of the stage', () => {
  const image = load();
  image.setRectAsUI(0, 0, 9, 9);
  image.putInScene(SceneRenderer.create(stage));
  image.setRectAsUI(360, 640, 100, 50);
  expect([image.localX, image.localY, ...scaleOf(image)]).toEqual([50, -25, 100, 50, 1]);
  SceneRenderer.destroy(image.scene);
  image.destroy();
});

it('shows itself when its picture has come, or failed, and is still wanted', () => {
  const ready = vi.fn();
  const image = Image3D.create('wide.png');
  image.onImageReady(ready);
  image.visible = false;
  files.come();
  expect([image.ready, image.sprite.active, ready.mock.calls]).toEqual([true, false, [[image]]]);
  image.visible = true;
  expect(image.sprite.active).toBe(true);
  image.url = 'gone.png';
  expect([image.ready, image.sprite.active]).toEqual([false, false]);
  image.onImageReady(ready);
  files.come();
  expect([image.ready, image.sprite.active, image.textureWidth, ready.mock.calls.length]).toEqual([true, true, 0, 2]);
  image.url = '';
  expect([image.ready, image.sprite.active]).toEqual([false, false]);
  image.destroy();
});

it('is as new for its next user, also when its scene has ended with it', () => {
  const image = load();
  const { material } = image;
  material.blendSrc = OneFactor;
  material.renderQueue = 1;
  material.alpha = 0.2;
  const scene = SceneRenderer.create(stage);
  image.putInScene(scene);
  SceneRenderer.destroy(scene);
  // The one who waits may end it before it has begun.
  image.onImageReady((one) => one.destroy());
  const next = load('high.png');
  expect(next).toBe(image);
  expect([material.renderQueue, material.alpha, material.blendSrc === OneFactor]).toEqual([3000, 1, false]);
  expect([next.sprite.destroyed, next.scene, scaleOf(next)]).toEqual([false, null, [1, 2, 1]]);
  next.destroy();
});

it('shows what was drawn into a texture for as long as it wants', () => {
  const mask = new UIRtt(stage, 60, 30);
  const ended = vi.fn();
  mask.scene.camera.target!.addEventListener('dispose', ended);
  const image = Image3D.create(mask.name);
  expect([image.ready, image.textureWidth, scaleOf(image)]).toEqual([true, 60, [1, 0.5, 1]]);
  expect([mask.x_UI2Scene(10, 5), mask.y_UI2Scene(10, 5), mask.x_Scene2UI(0), mask.y_Scene2UI(0)]).toEqual([
    -15, 0, 30, 15,
  ]);
  mask.dispose();
  mask.dispose();
  expect(ended).not.toHaveBeenCalled();
  image.destroy();
  expect(ended).toHaveBeenCalledTimes(1);
  expect(new UIRtt(stage, 1, 1).name).not.toBe(mask.name);
});
