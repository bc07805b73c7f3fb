import { engine } from '../../src/engine/Engine';
import { Container, Matrix, Mesh, NineSliceSprite, Rectangle, Sprite, type Texture } from '../../src/engine/pixi';
import { Body } from '../../src/engine/rig/Body';
import { stage } from '../../src/engine/tree/Stage';

/** What of a picture changes from frame to frame: place, scale, turn and opacity. */
type Pose = [
  x: number,
  y: number,
  scaleX: number,
  scaleY: number,
  rotation: number,
  skewX: number,
  skewY: number,
  alpha: number,
];

interface Drawn extends Container {
  texture: Texture;
}

const screen = new Rectangle();
const turned = new Matrix();
const placed = new Matrix();

/** A bare pixi scene that shows again what was to be seen of the game. */
export class Replay {
  readonly root = new Container({ isRenderGroup: true });
  private readonly _sprites = new Map<object, Container>();
  private readonly _frames: Map<object, Pose>[] = [];
  /** Stand for the pictures of each figure. */
  private readonly _slots = new Map<Body, object[]>();

  /** Notes all pictures that lie on the screen, as they have just been drawn. */
  record(): void {
    screen.width = stage.width;
    screen.height = stage.height;
    const frame = new Map<object, Pose>();
    this._gather(stage.view, 1, frame);
    this._frames.push(frame);
  }

  /** Who isn't there in a frame has no size in it. */
  show(index: number): void {
    const frame = this._frames[index];
    for (const sprite of this._sprites.values()) {
      const pose = frame.get(sprite);
      if (!pose) {
        sprite.scale.set(0);
        continue;
      }
      sprite.position.set(pose[0], pose[1]);
      sprite.scale.set(pose[2], pose[3]);
      sprite.rotation = pose[4];
      sprite.skew.set(pose[5], pose[6]);
      sprite.alpha = pose[7];
    }
  }

  draw(): void {
    engine.renderer?.render(this.root);
  }

  private _gather(view: Container, above: number, frame: Map<object, Pose>): void {
    if (!view.visible || !view.renderable) return;
    const alpha = above * view.alpha;
    if (isDrawn(view) && isOnScreen(view)) {
      const sprite = this._spriteOf(view, () => copyOf(view));
      frame.set(sprite, poseOf(view.worldTransform, alpha));
    } else if (view instanceof Body && isOnScreen(view)) {
      this._gatherFigure(view, alpha, frame);
    }
    for (const child of view.children) this._gather(child, alpha, frame);
  }

  /** Each of its pictures is a sprite here. */
  private _gatherFigure(body: Body, alpha: number, frame: Map<object, Pose>): void {
    const { frames, positions } = body.mesh;
    const slots = this._slots.get(body) ?? frames.map(() => ({}));
    this._slots.set(body, slots);
    frames.forEach((texture, i) => {
      const [x, y, rightX, rightY, , , downX, downY] = positions.subarray(i * 8, i * 8 + 8);
      if (rightX === x && rightY === y) return;
      const { width, height } = texture;
      placed.set((rightX - x) / width, (rightY - y) / width, (downX - x) / height, (downY - y) / height, x, y);
      const sprite = this._spriteOf(slots[i], () => new Sprite(texture));
      frame.set(sprite, poseOf(placed.prepend(body.worldTransform), alpha));
    });
  }

  private _spriteOf(picture: object, copy: () => Container): Container {
    let sprite = this._sprites.get(picture);
    if (!sprite) {
      sprite = this.root.addChild(copy());
      this._sprites.set(picture, sprite);
    }
    return sprite;
  }
}

function isDrawn(view: Container): view is Drawn {
  return 'texture' in view && Boolean(view.texture);
}

/** As many corners of the same pictures: a text has all its letters, a frame its nine parts. */
function copyOf(view: Drawn): Container {
  const { texture } = view;
  if (view instanceof Mesh) return new Mesh({ geometry: view.geometry, texture });
  if (view instanceof NineSliceSprite) {
    const { leftWidth, topHeight, rightWidth, bottomHeight, width, height } = view;
    return new NineSliceSprite({ texture, leftWidth, topHeight, rightWidth, bottomHeight, width, height });
  }
  return new Sprite(texture);
}

function isOnScreen(view: Container): boolean {
  const { minX, minY, maxX, maxY } = view.getBounds();
  return maxX > minX && maxY > minY && maxX > 0 && maxY > 0 && minX < screen.width && minY < screen.height;
}

function poseOf(transform: Matrix, alpha: number): Pose {
  const { position, scale, rotation, skew } = turned.copyFrom(transform).decompose(new Container());
  return [position.x, position.y, scale.x, scale.y, rotation, skew.x, skew.y, alpha];
}
