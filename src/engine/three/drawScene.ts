import { WebGLRenderer as ThreeRenderer, WebGLRenderTarget } from 'three';
import { type GlRenderTarget, Matrix, type WebGLRenderer } from '../pixi';
import { stage } from '../tree/Stage';
import type { Camera3D, Scene3D } from './Scene3D';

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

const shared = new WeakMap<WebGLRenderer, Shared>();
const toClip = new Matrix();

function shareWith(pixi: WebGLRenderer): Shared {
  let pair = shared.get(pixi);
  if (!pair) {
    // What pixi has set for its own uploads would spoil the first textures that three.js makes.
    pixi.gl.pixelStorei(pixi.gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, false);
    const three = new ThreeRenderer({ canvas: pixi.canvas, context: pixi.gl as WebGL2RenderingContext }) as Drawer;
    three.autoClear = false;
    shared.set(pixi, (pair = { three, surface: new WebGLRenderTarget(1, 1) }));
  }
  return pair;
}

/** Called by pixi when the scene's turn in the 2D order has come. Each renderer finds its state as it left it. */
export function drawScene({ root, camera }: Scene3D, pixi: WebGLRenderer): void {
  if (!root.children.length) return;
  const { three, surface } = shareWith(pixi);
  const binding = pixi.renderTarget.getBindState();
  const target = pixi.renderTarget.getGpuRenderTarget(pixi.renderTarget.renderTarget) as GlRenderTarget;
  const stencil = three.state.buffers.stencil;

  three.resetState();
  three.setRenderTargetFramebuffer(surface, target.framebuffer);
  placeViewport(surface, pixi);
  three.setRenderTarget(surface);
  // A clipped parent clips the scene as well: pixi's stencil test stays on, and three.js keeps its hands off.
  restoreStencil(pixi, target);
  stencil.setLocked(true);
  aim(camera, pixi);
  if (camera.clear === 'solid') {
    const [red, green, blue, alpha] = camera.clearColour;
    three.state.buffers.color.setClear(red, green, blue, alpha, false);
    three.clear(true, true, false);
  } else {
    three.clearDepth();
  }
  three.render(root.object, camera.lens);
  stencil.setLocked(false);

  three.resetState();
  pixi.resetState();
  pixi.renderTarget.bind(binding);
  restoreStencil(pixi, target);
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

/** From scene units over stage units to the clip space of what pixi draws into. */
function aim({ lens, size, near, far }: Camera3D, pixi: WebGLRenderer): void {
  const { projectionMatrix, offset } = pixi.globalUniforms.globalUniformData;
  const { a, b, c, d, tx, ty } = toClip
    .copyFrom(stage.view.worldTransform)
    .translate(-offset.x, -offset.y)
    .prepend(projectionMatrix);
  const unit = stage.height / size;
  const [x, y] = [stage.width / 2, stage.height / 2];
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
