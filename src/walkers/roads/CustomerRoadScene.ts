/*
 * Draws a road as one segment per pair of neighbouring nodes, while a developer flag keeps the
 * scene node active. Enabling the component subscribes to changes of the road and builds the
 * segments; each change fits them to the nodes again. A segment registers a placeholder with the
 * scene's projector and makes its graphics when the projector calls back. Disabling gives the
 * placeholders back but keeps the segment objects for the next time.
 */
import { Graphics } from '../../engine/pixi';
import { Sprite } from '../../engine/tree/Sprite';
import { developerFlagSlot } from '../../foundation/developerFlags';
import type { SceneNode } from '../../scene/SceneNode';
import { SceneNodeComponent } from '../../scene/SceneNodeComponent';
import type { ScenePlaceholder } from '../../scene/ScenePlaceholder';
import { CustomerRoad } from './CustomerRoad';
import { type CustomerRoadNode, CustomerRoadNodeFlag as Flag } from './CustomerRoadNode';

/** Shows and hides all roads. */
export const roadFlag = 'road.show';

const lineColour = 0x559955;
/** The first that fits. */
const nodeColours = [
  [Flag.Jam, 0xff00ff],
  [Flag.End, 0x0000ff],
  [Flag.Entry, 0x00ff00],
] as const;
const usualColour = 0xff0000;

/** Draws a road of the visitors into the scene, for developers. */
export class CustomerRoadScene extends SceneNodeComponent {
  private _road!: CustomerRoad;
  private readonly _segments: _RoadSegElement[] = [];

  override onInit(road: CustomerRoad): void {
    this._road = road;
    // Listens from the start and not from `onEnabled`, because the flag has to be heard while the
    // node is still inactive.
    developerFlagSlot.use.onChange(this, (name, value) => {
      if (name === roadFlag) this.node.activeSelf = Boolean(value);
    });
  }

  protected override onEnabled(): void {
    this.addEvent(this._road, CustomerRoad.Event.NodeChanged, this._sync);
    // Changes made while the component was disabled were not heard, so it catches up once.
    this._sync();
  }

  /** A road that nobody looks at costs nothing. */
  protected override onDisabled(): void {
    this.removeEvent(this._road);
    for (const segment of this._segments) segment.destroy();
  }

  private _sync(): void {
    // Three nodes need two segments; an empty road gives 0 and not -1.
    const count = Math.max(0, this._road.numOfNodes - 1);
    while (this._segments.length < count) this._segments.push(new _RoadSegElement(this.node));
    // Segments beyond the count stay in the list without a placeholder, and `reset` revives them
    // when the road grows.
    for (const [i, segment] of this._segments.entries()) {
      if (i < count) segment.reset(this._road.getNode(i)!, this._road.getNode(i + 1)!);
      else segment.destroy();
    }
  }
}

/** The way from one node to the next, drawn while it is near the camera. */
class _RoadSegElement {
  private _left!: CustomerRoadNode;
  private _right!: CustomerRoadNode;
  private _placeholder: ScenePlaceholder | null = null;
  private _drawing: Graphics | null = null;

  constructor(private readonly _root: SceneNode) {}

  reset(left: CustomerRoadNode, right: CustomerRoadNode): void {
    // Stored before a placeholder is made, since `_mount` draws from both ends.
    this._left = left;
    this._right = right;
    const width = Math.abs(right.x - left.x);
    const height = Math.abs(right.y - left.y);
    if (!this._placeholder) {
      const { projector } = this._root.scene;
      this._placeholder = projector.addPlaceholder(left.x, left.y, width, height).setCallback(this._mount, null, this);
      return;
    }
    this._placeholder.setPosition(left.x, left.y);
    this._placeholder.setSize(width, height);
    // Without a mounted node there is nothing to redraw; `_mount` will draw the ends stored above.
    if (this._placeholder.node) this._draw();
  }

  /** A later `reset` brings it back. */
  destroy(): void {
    this._placeholder = this._root.scene.projector.removePlaceholder(this._placeholder, true);
  }

  private _mount({ x, y, width, height }: ScenePlaceholder): SceneNode {
    const node = this._root.createChild('road_node');
    node.setPosition(x, y);
    node.setSize(width, height);
    this._drawing = new Graphics();
    node.container!.container.addChild(new Sprite(this._drawing));
    this._draw();
    return node;
  }

  private _draw(): void {
    const x = this._right.x - this._left.x;
    const y = this._right.y - this._left.y;
    this._drawing!.clear().moveTo(0, 0).lineTo(x, y).stroke({ color: lineColour, width: 2 });
    this._drawNode(this._left, 0, 0);
    // Other right nodes are drawn by the next segment as its left one; the end of the road has no
    // next segment.
    if (this._right.flag === Flag.End) this._drawNode(this._right, x, y);
  }

  private _drawNode({ flag }: CustomerRoadNode, x: number, y: number): void {
    // The flag is tested bit by bit: 1 shares none with 8, 4 or 2 and gets the usual colour, while
    // 6 would match `End` before `Entry`.
    const [, colour] = nodeColours.find(([kind]) => flag & kind) ?? [0, usualColour];
    this._drawing!.circle(x, y, 10).fill(colour).stroke({ color: 0, width: 1 });
  }
}
