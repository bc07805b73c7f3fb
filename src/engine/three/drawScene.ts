import { WebGLRenderer as ThreeRenderer, WebGLRenderTarget } from 'three';
import { type Container, type GlRenderTarget, Matrix, type WebGLRenderer } from '../pixi';
import { stage } from '../tree/Stage';
import { Material3D, usualQueue } from './Material3D';
import { sceneAlpha } from './materials';
import type { Camera3D, Scene3D } from './Scene3D';
import { SharedTexture } from './SharedTexture';

/** A function that three.js has and its types leave out: draws into a framebuffer that somebody else made. */
interface Drawer extends ThreeRenderer {
  setRenderTargetFramebuffer(target: WebGLRenderTarget, framebuffer: WebGLFramebuffer | null): void;
}

/** three.js drawing into the canvas and the context of a pixi renderer. */
interface Shared {
  three: Drawer;
  /** Stands for whatever pixi is drawing into: the canvas, or a texture that a filter works on. */
  surface: WebGLRenderTarget;
}

interface Area {
  width: number;
  height: number;
}

/** What three.js sorts. */
type RenderItem = Parameters<NonNullable<Parameters<ThreeRenderer['setTransparentSort']>[0]>>[0];

const shared = new WeakMap<WebGLRenderer, Shared>();
const toClip = new Matrix();

function shareWith(pixi: WebGLRenderer): Shared {
  let pair = shared.get(pixi);
  if (!pair) {
    // What pixi has set for its own uploads would spoil the first textures that three.js makes.
    pixi.gl.pixelStorei(pixi.gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, false);
    const three = new ThreeRenderer({ canvas: pixi.canvas, context: pixi.gl as WebGL2RenderingContext }) as Drawer;
    three.autoClear = false;
    three.setTransparentSort(inQueue);
    // Both make their state anew when a lost context comes back, three.js last: pixi must not trust what it had set.
    const canvas = pixi.canvas as unknown as EventTarget;
    canvas.addEventListener('webglcontextrestored', () => pixi.resetState());
    shared.set(pixi, (pair = { three, surface: new WebGLRenderTarget(1, 1) }));
  }
  return pair;
}

/** Those with an order below 0. */
export const earlyScenes = new Set<Scene3D>();
/** In which frame of its renderer each of them was drawn last. */
const drawnIn = new WeakMap<Scene3D, number>();

/** Called by pixi when the scene's turn in the 2D order has come. */
export function drawScene(scene: Scene3D, pixi: WebGLRenderer): void {
  const earlier = [...earlyScenes].filter((one) => one.order < scene.order && isShown(one));
  for (const one of earlier.sort((a, b) => a.order - b.order)) drawOnce(one, pixi);
  drawOnce(scene, pixi);
}

function isShown({ view }: Scene3D): boolean {
  for (let node: Container | null = view; node; node = node.parent) {
    if (!node.visible) return false;
    if (node === stage.view) return true;
  }
  return false;
}

function drawOnce(scene: Scene3D, pixi: WebGLRenderer): void {
  if (scene.order < 0) {
    if (drawnIn.get(scene) === pixi.tick) return;
    drawnIn.set(scene, pixi.tick);
  }
  drawNow(scene, pixi);
}

/** Each renderer finds its state as it left it. */
function drawNow(scene: Scene3D, pixi: WebGLRenderer): void {
  const { camera, root } = scene;
  if (!root.children.length && camera.clear !== 'solid') return;
  SharedTexture.findAll(pixi);
  const { three, surface } = shareWith(pixi);
  const binding = pixi.renderTarget.getBindState();
  const target = pixi.renderTarget.getGpuRenderTarget(pixi.renderTarget.renderTarget) as GlRenderTarget;

  three.resetState();
  if (camera.target) {
    drawInto(camera.target, scene, three);
  } else {
    three.setRenderTargetFramebuffer(surface, target.framebuffer);
    placeViewport(surface, pixi);
    three.setRenderTarget(surface);
    // A clipped parent clips the scene as well: pixi's stencil test stays on, and three.js keeps its hands off.
    restoreStencil(pixi, target);
    three.state.buffers.stencil.setLocked(true);
    aim(camera, stageToClip(pixi), stage);
    draw(scene, three, scene.view.getGlobalAlpha(false));
    three.state.buffers.stencil.setLocked(false);
  }
  three.resetState();
  pixi.resetState();
  pixi.renderTarget.bind(binding);
  restoreStencil(pixi, target);
}

function drawInto(target: WebGLRenderTarget, scene: Scene3D, three: Drawer): void {
  three.setRenderTarget(target);
  // The first row of a texture is its uppermost, as in loaded pictures.
  aim(scene.camera, toClip.set(2 / target.width, 0, 0, 2 / target.height, -1, -1), target);
  draw(scene, three, 1);
}

function draw({ camera, root }: Scene3D, three: Drawer, alpha: number): void {
  if (camera.clear === 'solid') {
    const [red, green, blue, opacity] = camera.clearColour;
    three.state.buffers.color.setClear(red, green, blue, opacity, false);
    three.clear(true, true, false);
  } else {
    three.clearDepth();
  }
  sceneAlpha.value = alpha;
  three.render(root.object, camera.lens);
}

function restoreStencil(pixi: WebGLRenderer, target: GlRenderTarget): void {
  pixi.stencil.resetState();
  pixi.stencil.setStencilMode(target.stencilMode, target.stencilReference);
}

function placeViewport(surface: WebGLRenderTarget, { renderTarget }: WebGLRenderer): void {
  const { x, y, width, height } = renderTarget.viewport;
  const target = renderTarget.renderTarget;
  // The canvas counts its rows from below, textures that pixi draws into from above.
  surface.viewport.set(x, target.isRoot ? target.pixelHeight - height - y : y, width, height);
}

/** From stage units to the clip space of what pixi draws into. */
function stageToClip(pixi: WebGLRenderer): Matrix {
  const { projectionMatrix, offset } = pixi.globalUniforms.globalUniformData;
  return toClip.copyFrom(stage.view.worldTransform).translate(-offset.x, -offset.y).prepend(projectionMatrix);
}

/** Lets the camera see its part of the scene over an area of that size, whose units (y down) a matrix takes to clip space. */
function aim({ lens, size, near, far }: Camera3D, { a, b, c, d, tx, ty }: Matrix, area: Area): void {
  const unit = area.height / size;
  const [x, y] = [area.width / 2, area.height / 2];
  const depth = far - near;
  // biome-ignore format: a matrix
  lens.projectionMatrix.set(
    a * unit, -c * unit, 0, a * x + c * y + tx,
    b * unit, -d * unit, 0, b * x + d * y + ty,
    0, 0, -2 / depth, -(far + near) / depth,
    0, 0, 0, 1,
  );
  lens.projectionMatrixInverse.copy(lens.projectionMatrix).invert();
}

/** By the queue of their materials, then from far to near, then in the order in which they were made. */
function inQueue(one: RenderItem, other: RenderItem): number {
  return queueOf(one) - queueOf(other) || other.z - one.z || one.id - other.id;
}

function queueOf({ material }: RenderItem): number {
  return material instanceof Material3D ? material.renderQueue : usualQueue;
}
