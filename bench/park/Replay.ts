/*
 * Notes where the game's pictures lie in each frame and shows them again as direct children of one
 * pixi container. `record` walks the stage and keeps a pose for each picture; `show` puts the
 * poses of one noted frame on the copies, and `draw` renders them. A copy is made when its picture
 * is first met and is shared by all later frames. Frames have to be recorded before they can be
 * shown, and their index is the order of recording.
 */
import { engine } from '../../src/engine/Engine';
import { Container, Matrix, Mesh, MeshGeometry, Rectangle, Sprite, Texture } from '../../src/engine/pixi';
import { Body } from '../../src/engine/rig/Body';
import { Drawing } from '../../src/engine/tree/Drawing';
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

/**
 * Shared by all replays: `record` sets the size of `screen` before `isOnScreen` compares with it.
 * The two matrices are overwritten at each use, so poses keep plain numbers and no reference to
 * them.
 */
const screen = new Rectangle();
const turned = new Matrix();
const placed = new Matrix();

/** A bare pixi scene that shows again what was to be seen of the game. */
export class Replay {
  readonly root = new Container({ isRenderGroup: true });
  private readonly _sprites = new Map<object, Container>();
  /**
   * Keyed by the copy and not by the game's picture, so that `show` can look up poses while it
   * goes through the copies.
   */
  private readonly _frames: Map<object, Pose>[] = [];
  /** Stand for the pictures of each drawing. */
  private readonly _parts = new Map<Drawing, object[]>();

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
        // The copy stays in the scene, and the next frame that has a pose for it gives it its
        // scale back.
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

  /**
   * A hidden view ends the walk for its whole branch, but one that lies off the screen is only
   * left out itself, as its children may still reach into view. Opacity is multiplied on the way
   * down, because copies have no parents to inherit it from: 0.5 within 0.5 gives 0.25.
   */
  private _gather(view: Container, above: number, frame: Map<object, Pose>): void {
    if (!view.visible || !view.renderable) return;
    const alpha = above * view.alpha;
    if (view instanceof Drawing) {
      if (view.triangles.indexSize && isOnScreen(view)) this._gatherParts(view, alpha, frame);
    } else if (isDrawn(view) && isOnScreen(view)) {
      const sprite = this._spriteOf(view, () => copyOf(view));
      frame.set(sprite, poseOf(view.worldTransform, alpha));
    }
    for (const child of view.children) this._gather(child, alpha, frame);
  }

  /** Each picture is a sprite here, and whatever isn't a rectangle a mesh. */
  private _gatherParts(view: Drawing, alpha: number, frame: Map<object, Pose>): void {
    const { positions, uvs, indices, texture, attributeSize } = view.triangles;
    const isFigure = view instanceof Body;
    // More than four corners that aren't a `Body` can't be taken apart into rectangles, so they
    // become one mesh.
    if (!isFigure && attributeSize > 4) {
      const copy = () =>
        new Mesh({ geometry: new MeshGeometry({ positions, uvs, indices }), texture: wholeOf(texture) });
      frame.set(this._spriteOf(view, copy), poseOf(view.worldTransform, alpha));
      return;
    }
    // Empty objects that serve only as keys in `_sprites`. They are kept for each drawing, so that
    // a part finds the same sprite again in later frames.
    const parts = this._parts.get(view) ?? Array.from({ length: attributeSize / 4 }, () => ({}));
    this._parts.set(view, parts);
    parts.forEach((part, i) => {
      // Offsets into `positions` and `uvs`, which hold two numbers for each corner. Part 2 starts
      // at corner 8, so its offsets are 16, 18 and 20, or 16, 18 and 22 in a `Body`, where the
      // fourth corner is the one below the first.
      const [corner, right, below] = [0, 1, isFigure ? 3 : 2].map((k) => (i * 4 + k) * 2);
      const [x, y] = [positions[corner], positions[corner + 1]];
      // A part whose first two corners coincide has no width. Without a pose, `show` gives its
      // sprite no size.
      if (positions[right] === x && positions[right + 1] === y) return;
      const sprite = this._spriteOf(part, () => new Sprite(partOf(texture, uvs, corner, right, below)));
      const { width, height } = (sprite as Sprite).texture;
      // Maps the pixels of the texture onto the three corners: (width, 0) lands on the right one
      // and (0, height) on the one below. With a texture 50 wide and corners 100 apart, the first
      // value is 2.
      placed.set(
        (positions[right] - x) / width,
        (positions[right + 1] - y) / width,
        (positions[below] - x) / height,
        (positions[below + 1] - y) / height,
        x,
        y,
      );
      // The part is placed within its drawing first, and the drawing's own transform is applied
      // after that.
      frame.set(sprite, poseOf(placed.prepend(view.worldTransform), alpha));
    });
  }

  /**
   * `copy` runs only the first time. New copies go to the end of the root, so they are drawn in
   * the order in which they were first met.
   */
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

/** As many corners of the same picture: a text has all its letters. */
function copyOf(view: Drawn): Container {
  const { texture } = view;
  return view instanceof Mesh ? new Mesh({ geometry: view.geometry, texture }) : new Sprite(texture);
}

/**
 * The uvs of a drawing count over the whole source, so the mesh needs a texture without a frame.
 */
const wholeOf = ({ source }: Texture) => new Texture({ source });

/** The part of a sheet between three corners. */
function partOf({ source }: Texture, uvs: Float32Array, corner: number, right: number, below: number): Texture {
  // Turns shares of the source into pixels: on a source 1024 wide, uvs from 0.25 to 0.5 give a
  // frame that starts at 256 and is 256 wide.
  const [u, v] = [uvs[corner] * source.width, uvs[corner + 1] * source.height];
  const frame = new Rectangle(u, v, uvs[right] * source.width - u, uvs[below + 1] * source.height - v);
  return new Texture({ source, frame });
}

/**
 * Bounds without width or height don't count, nor do those that merely touch an edge of the
 * screen.
 */
function isOnScreen(view: Container): boolean {
  const { minX, minY, maxX, maxY } = view.getBounds();
  return maxX > minX && maxY > minY && maxX > 0 && maxY > 0 && minX < screen.width && minY < screen.height;
}

function poseOf(transform: Matrix, alpha: number): Pose {
  // The new container only receives the parts of the matrix. Its pivot is at 0, so the position is
  // the plain shift of the transform.
  const { position, scale, rotation, skew } = turned.copyFrom(transform).decompose(new Container());
  return [position.x, position.y, scale.x, scale.y, rotation, skew.x, skew.y, alpha];
}
