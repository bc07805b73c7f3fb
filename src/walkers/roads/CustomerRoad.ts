import { _Math } from '../../foundation/_Math';
import { EventDispatcher } from '../../foundation/EventDispatcher';
import { TimerServer } from '../../foundation/TimerServer';
import { CustomerRoadNode, CustomerRoadNodeFlag as Flag } from './CustomerRoadNode';

/** Two neighbouring nodes of a road; -1 when nothing is located. */
export interface RoadSegment {
  leftIndex: number;
  rightIndex: number;
}

/** A range of the scene's x in which visitors stand and watch. */
export interface ViewingStop {
  left: number;
  right: number;
  id: number;
}

/** A side path: the nodes where it leaves and rejoins the road, and its own nodes, whose u goes on from there. */
export interface ForkRoad {
  enterNode: number;
  existNode: number;
  road: CustomerRoad;
}

/** A place counts as on a node up to this distance. */
const tolerance = 0.001;
/** How far random places keep from the nodes at the ends of their range. */
const margin = 0.01;

/**
 * The line along which visitors walk, from its entry outside the gate through all pages. Places on it are given by the way
 * from the entry (u) and the distance to the middle line (v). Directions: 1 into the park, -1 back, 0 either. Queries write
 * into the record of their caller and answer whether they could.
 */
export class CustomerRoad extends EventDispatcher {
  static readonly Event = { NodeChanged: 'node_changed' } as const;

  private readonly _nodes: CustomerRoadNode[] = [];
  /** By their left ends. */
  private readonly _stops: ViewingStop[] = [];
  private readonly _forks: ForkRoad[] = [];
  private readonly _segment: RoadSegment = { leftIndex: -1, rightIndex: -1 };
  private _nextStopId = 0;
  private _changeTimer: number | null = null;

  /** Side paths have the index -1. */
  constructor(readonly index: number) {
    super();
  }

  // Nodes.

  /** Length of the road; along a side path it counts on from the main road. */
  get mileage(): number {
    return this._nodes.at(-1)?.u ?? 0;
  }

  get numOfNodes(): number {
    return this._nodes.length;
  }

  getNode(index: number): CustomerRoadNode | undefined {
    return this._nodes[index];
  }

  indexOfNodeIf(condition: (node: CustomerRoadNode) => boolean, thisObj?: unknown): number {
    return this._nodes.findIndex((node) => condition.call(thisObj, node));
  }

  /** The first node of one of these kinds. */
  indexOfNodeByFlag(flag: number): number {
    return this._nodes.findIndex((node) => (node.flag & flag) !== 0);
  }

  /** Lengthens the road by a node and answers its index. What is first, last or between, the road knows itself. */
  addNode(x = 0, y = 0, flags: number = Flag.None): number {
    const last = this._nodes.at(-1);
    const node = new CustomerRoadNode(0, 0, (flags & ~(Flag.Entry | Flag.Stop | Flag.Apex)) | Flag.End);
    node.x = x;
    node.y = y;
    if (last) {
      last.flag = last.flag & ~Flag.End || Flag.Apex;
      node.u = uAfter(last, node);
    } else {
      node.flag |= Flag.Entry;
    }
    this._tellChange();
    return this._nodes.push(node) - 1;
  }

  /** Appends the node as it is. */
  addNodeDirect(node: CustomerRoadNode): void {
    this._nodes.push(node);
  }

  /** Takes nodes out; those behind them move up. */
  removeNode(index: number, count = 1): void {
    const nodes = this._nodes;
    if (index < 0 || index >= nodes.length || count <= 0) return;
    nodes.splice(index, count);
    for (let i = index; i < nodes.length; i += 1) {
      if (i === 0) nodes[i].flag = Flag.Entry;
      else nodes[i].u = uAfter(nodes[i - 1], nodes[i]);
    }
    const last = nodes.at(-1);
    if (last) last.flag = (last.flag & ~Flag.Apex) | Flag.End;
    this._tellChange();
  }

  // Viewing stops and side paths.

  addStop(left: number, right: number): number {
    const stop = { left, right, id: this._nextStopId++ };
    const before = this._stops.findLastIndex((other) => other.left <= left);
    this._stops.splice(before + 1, 0, stop);
    this._tellChange();
    return stop.id;
  }

  removeStop(id: number): void {
    const index = this._stops.findIndex((stop) => stop.id === id);
    if (index >= 0) this._stops.splice(index, 1);
  }

  /** The next stop ahead; never one in whose range x lies. */
  nextStop(x: number, direction: number): ViewingStop | undefined {
    return direction > 0 ? this._stops.find(({ left }) => left > x) : this._stops.findLast(({ right }) => right < x);
  }

  addForkRoad(enterNode: number, existNode: number, road: CustomerRoad): void {
    this._forks.push({ enterNode, existNode, road });
  }

  removeForkNode(enterNode: number): void {
    const index = this._forks.findIndex((fork) => fork.enterNode === enterNode);
    if (index >= 0) this._forks.splice(index, 1);
  }

  /** The side path that begins on this segment for somebody who walks in that direction. */
  getForkRoad({ leftIndex, rightIndex }: RoadSegment, direction: number): ForkRoad | undefined {
    if (direction === 1) return this._forks.find(({ enterNode }) => enterNode === leftIndex);
    if (direction === -1) return this._forks.find(({ existNode }) => existNode === rightIndex);
    return undefined;
  }

  // Where something is.

  /**
   * Finds the segment that holds u; on a node, the one ahead. Where the road ends and nothing is ahead the answer is false,
   * but the last segment is still told.
   */
  locateSeg(u: number, direction: number, segment: RoadSegment): boolean {
    return this._locate('u', u, direction, segment);
  }

  /** The same by the scene's x. */
  locateSegByX(x: number, direction: number, segment: RoadSegment): boolean {
    return this._locate('x', x, direction, segment);
  }

  sceneXToRoadU(x: number, left: CustomerRoadNode, right: CustomerRoadNode): number {
    return left.u + share(x - left.x, right.x - left.x) * (right.u - left.u);
  }

  /** Writes the place of (u, v) in the scene. Into the park, a positive v lies higher up. */
  roadUVToSceneXY(
    left: CustomerRoadNode,
    right: CustomerRoadNode,
    u: number,
    v: number,
    result: CustomerRoadNode,
  ): void {
    const dx = right.x - left.x;
    const dy = right.y - left.y;
    const t = share(u - left.u, right.u - left.u);
    const aside = share(v, Math.hypot(dx, dy));
    result.x = left.x + dx * t + dy * aside;
    result.y = left.y + dy * t - dx * aside;
  }

  /** Writes the place of the record's own u and v. A given segment tells where that is. */
  roadToScene(result: CustomerRoadNode, direction = 0, segment = this._segment): boolean {
    if (!this.locateSeg(result.u, direction, segment)) return false;
    this._writePlace(segment, result);
    return true;
  }

  // Where to go.

  /**
   * The next place for somebody at (u, v): a random one in the viewing stop ahead, if `mask` has `Stop` and this segment
   * reaches it, or the next node. `adjust` may change the result's u and v before they are turned into a place.
   */
  next(
    u: number,
    v: number,
    mask: number,
    direction: number,
    result: CustomerRoadNode,
    adjust?: ((result: CustomerRoadNode) => void) | null,
  ): boolean {
    const segment = this._segment;
    result.flag = Flag.None;
    if (!this.locateSeg(u, direction, segment)) return false;
    const left = this._nodes[segment.leftIndex];
    const right = this._nodes[segment.rightIndex];
    const stopX = mask & Flag.Stop ? this._drawStopAhead(left, right, u, v, direction, result) : null;
    const node = direction > 0 ? right : left;
    result.u = stopX === null ? node.u : this.sceneXToRoadU(stopX, left, right);
    result.v = v;
    result.flag = stopX === null ? node.flag : Flag.Stop;
    adjust?.(result);
    this.roadUVToSceneXY(left, right, result.u, result.v, result);
    return true;
  }

  /** Any place between two nodes; -1 as the right one means the last. The result keeps its v and flag. */
  random(v: number, leftIndex: number, rightIndex: number, result: CustomerRoadNode): boolean {
    const nodes = this._nodes;
    if (nodes.length < 2) return false;
    const one = Math.max(0, leftIndex);
    const other = rightIndex < 0 || rightIndex >= nodes.length ? nodes.length - 1 : rightIndex;
    if (one === other) return false;
    const from = nodes[Math.min(one, other)].u + margin;
    const to = nodes[Math.max(one, other)].u - margin;
    const u = _Math.random_range(from, to);
    if (!this.locateSeg(u, 0, this._segment)) return false;
    const { leftIndex: left, rightIndex: right } = this._segment;
    result.u = u;
    this.roadUVToSceneXY(nodes[left], nodes[right], u, v, result);
    return true;
  }

  /** Any place in the viewing stops between two x of the scene; a wide stop is chosen more often. */
  randomStopByX(leftX: number, rightX: number, v: number, result: CustomerRoadNode): boolean {
    result.flag = Flag.None;
    let total = 0;
    for (const stop of this._stops) total += overlap(stop, leftX, rightX);
    if (total <= 0) return false;
    const x = this._xInStops(leftX, rightX, _Math.random_range(0, total));
    if (!this.locateSegByX(x, 1, this._segment)) return false;
    const left = this._nodes[this._segment.leftIndex];
    result.u = this.sceneXToRoadU(x, left, this._nodes[this._segment.rightIndex]);
    result.v = v;
    result.flag = Flag.Stop;
    this._writePlace(this._segment, result);
    return true;
  }

  /** Where visitors appear: on the first node itself, whatever their v. */
  entry(v: number, result: CustomerRoadNode): boolean {
    result.flag = Flag.None;
    if (this._nodes.length < 2) return false;
    this._nodes[0].copyTo(result);
    result.v = v;
    return true;
  }

  private _locate(axis: 'u' | 'x', at: number, direction: number, segment: RoadSegment): boolean {
    const nodes = this._nodes;
    const last = nodes.length - 1;
    segment.leftIndex = segment.rightIndex = -1;
    if (last < 1) return false;
    let i = last;
    while (i >= 0 && nodes[i][axis] > at + tolerance) i -= 1;
    if (i < 0) return false;
    const isInside = nodes[i][axis] < at - tolerance;
    if (isInside && i === last) return false;
    const left = !isInside && direction < 0 ? i - 1 : i;
    segment.leftIndex = _Math.clamp(0, last - 1, left);
    segment.rightIndex = segment.leftIndex + 1;
    return left === segment.leftIndex || (left === last && direction === 0);
  }

  private _writePlace({ leftIndex, rightIndex }: RoadSegment, result: CustomerRoadNode): void {
    this.roadUVToSceneXY(this._nodes[leftIndex], this._nodes[rightIndex], result.u, result.v, result);
  }

  /** An x in the part of the next stop that lies on the segment, if there is one. */
  private _drawStopAhead(
    left: CustomerRoadNode,
    right: CustomerRoadNode,
    u: number,
    v: number,
    direction: number,
    scratch: CustomerRoadNode,
  ): number | null {
    this.roadUVToSceneXY(left, right, u, v, scratch);
    const stop = this.nextStop(scratch.x, direction);
    if (!stop || overlap(stop, left.x, right.x) <= 0) return null;
    return _Math.random_range(Math.max(left.x, stop.left), Math.min(right.x, stop.right));
  }

  /** The x that lies so far into the stops between two x, taken one after the other, each from its right end. */
  private _xInStops(leftX: number, rightX: number, distance: number): number {
    let rest = distance;
    for (const stop of this._stops) {
      const length = overlap(stop, leftX, rightX);
      if (rest < length) return Math.min(stop.right, rightX) - rest;
      rest -= length;
    }
    return rightX;
  }

  /** Tells of all changes of this frame together, in the next one. */
  private _tellChange(): void {
    if (this._changeTimer !== null) return;
    this._changeTimer = TimerServer.me.nextFrame(this, () => {
      this._changeTimer = null;
      this.event(CustomerRoad.Event.NodeChanged);
    });
  }
}

const uAfter = (before: CustomerRoadNode, node: CustomerRoadNode) =>
  before.u + _Math.distance(before.x, before.y, node.x, node.y);

/** 0 on a road that doesn't move on. */
const share = (part: number, whole: number) => (whole ? part / whole : 0);

const overlap = ({ left, right }: ViewingStop, from: number, to: number) =>
  Math.max(0, Math.min(right, to) - Math.max(left, from));
