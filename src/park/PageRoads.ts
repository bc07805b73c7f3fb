import type { EnterPaths, ViewingStops, Walkways } from '../../world/tables/types';
import { CustomerRoad, type RoadSegment } from '../walkers/roads/CustomerRoad';
import { CustomerRoadNode, CustomerRoadNodeFlag } from '../walkers/roads/CustomerRoadNode';
import type { BuildingProvider } from './Building';

/**
 * What one page adds to the roads of the visitors, and takes away with it. Only the last page ever goes, so its nodes are the
 * last of each road.
 */
export class PageRoads {
  /** By road: the first and the last node of the page. */
  private _walkways: { first: number; last: number }[] | null = null;
  /** By road: the ids of its stops. */
  private _stops: number[][] | null = null;
  /** By road: the node where its side path begins. */
  private _forks: (number | null)[] | null = null;

  constructor(private readonly _provider: BuildingProvider) {}

  addWalkways(): void {
    const { x, y } = this._provider;
    this._walkways ??= this._list<Walkways>('path').map((points, r) => {
      const road = this._provider.fetchRoad(r);
      const indexes = points.map((point) => road.addNode(point.x + x, point.y + y, point.flag));
      return { first: indexes[0] ?? -1, last: indexes.at(-1) ?? -1 };
    });
  }

  removeWalkways(): void {
    this._walkways?.forEach(({ first, last }, r) => {
      this._provider.fetchRoad(r).removeNode(first, last - first + 1);
    });
    this._walkways = null;
  }

  addStops(): void {
    const { x } = this._provider;
    this._stops ??= this._list<ViewingStops>('stop').map((ranges, r) => {
      const road = this._provider.fetchRoad(r);
      return ranges.map(({ left, right }) => road.addStop(left + x, right + x));
    });
  }

  removeStops(): void {
    this._stops?.forEach((ids, r) => {
      for (const id of ids) this._provider.fetchRoad(r).removeStop(id);
    });
    this._stops = null;
  }

  /** Side paths through the page. One that doesn't reach its road at both ends is left out. */
  addEnterPaths(): void {
    this._forks ??= this._list<EnterPaths>('enter').map((points, r) => {
      const road = this._provider.fetchRoad(r);
      const direction = r === 0 ? 1 : -1;
      const enter = this._locate(road, points[0].x, direction)?.leftIndex;
      const exit = this._locate(road, points[points.length - 1].x, direction)?.rightIndex;
      if (enter === undefined || exit === undefined) return null;
      road.addForkRoad(enter, exit, this._makeFork(road, enter, exit, points));
      return enter;
    });
  }

  removeEnterPaths(): void {
    this._forks?.forEach((enter, r) => {
      if (enter !== null) this._provider.fetchRoad(r).removeForkNode(enter);
    });
    this._forks = null;
  }

  private _list<T extends Walkways | ViewingStops | EnterPaths>(kind: 'path' | 'stop' | 'enter'): T {
    const { cfg, rootCfg } = this._provider;
    return (rootCfg[cfg[kind] ?? ''] ?? []) as T;
  }

  private _locate(road: CustomerRoad, pageX: number, direction: number): RoadSegment | null {
    const segment = { leftIndex: -1, rightIndex: -1 };
    return road.locateSegByX(pageX + this._provider.x, direction, segment) ? segment : null;
  }

  /** From the road's own node through the page and back to a node of the road; its way counts on. */
  private _makeFork(road: CustomerRoad, enter: number, exit: number, points: EnterPaths[number]): CustomerRoad {
    const { x, y } = this._provider;
    const fork = new CustomerRoad(-1);
    const append = (node: CustomerRoadNode) => {
      const before = fork.getNode(fork.numOfNodes - 1);
      if (before) node.u = before.u + Math.hypot(node.x - before.x, node.y - before.y);
      fork.addNodeDirect(node);
    };
    append(copyOf(road.getNode(enter)!));
    for (const point of points) {
      const node = new CustomerRoadNode(0, 0, CustomerRoadNodeFlag.Apex);
      node.x = point.x + x;
      node.y = point.y + y;
      append(node);
    }
    append(copyOf(road.getNode(exit)!));
    return fork;
  }
}

function copyOf(node: CustomerRoadNode): CustomerRoadNode {
  const copy = new CustomerRoadNode();
  node.copyTo(copy);
  return copy;
}
