/*
 * Checks how a road keeps its nodes, finds segments, picks places and announces changes. Most
 * tests build a level road with `roadOver`, where u equals the scene's x, so that expected places
 * can be read off the node positions. Queries write into a record that the test owns, and both
 * their answer and that record are compared. Tests that draw places replace the shared random
 * source by an even sequence.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { setRandomSource } from '../../foundation/random';
import { pass } from '../../ui/fixture';
import { CustomerRoad } from './CustomerRoad';
import { CustomerRoadNode, CustomerRoadNodeFlag as Flag } from './CustomerRoadNode';

/** A road over these points; x alone where the road is level. */
function roadOver(...points: (number | [x: number, y: number, flag?: number])[]): CustomerRoad {
  const road = new CustomerRoad(0);
  // A bare number becomes a node at y 0.
  for (const point of points) road.addNode(...(Array.isArray(point) ? point : ([point, 0] as const)));
  return road;
}

const flagsOf = (road: CustomerRoad) => Array.from({ length: road.numOfNodes }, (_, i) => road.getNode(i)!.flag);
const waysOf = (road: CustomerRoad) => Array.from({ length: road.numOfNodes }, (_, i) => road.getNode(i)!.u);

/** Draws 0, 0.01, 0.02 and so on. */
function drawEvenly(): void {
  let draw = 0;
  // Starts over after 0.99, so 100 draws in a row take each hundredth once and counts come out
  // exact.
  setRandomSource(() => (draw++ % 100) / 100);
}

// The random source is shared by the tests, so an even sequence must not last into the next one.
afterEach(() => setRandomSource());

it('knows its ends, its way and its queue, whatever comes and goes', () => {
  const road = roadOver([0, 0], [0, 160], [120, 160, Flag.Jam], [220, 160]);
  expect([flagsOf(road), waysOf(road), road.mileage]).toEqual([
    [Flag.Entry, Flag.Apex, Flag.Jam, Flag.End],
    [0, 160, 280, 380],
    380,
  ]);
  road.removeNode(3);
  expect([flagsOf(road), road.indexOfNodeByFlag(Flag.Jam)]).toEqual([[Flag.Entry, Flag.Apex, Flag.Jam | Flag.End], 2]);
  road.addNode(170, 160);
  // Without the corner the way runs straight from (0, 0) to (120, 160), which is 200 long, and the
  // last node follows 50 later.
  road.removeNode(1);
  expect([flagsOf(road), waysOf(road)]).toEqual([
    [Flag.Entry, Flag.Jam, Flag.End],
    [0, 200, 250],
  ]);
  // An index behind the end changes nothing, while too large a count takes just what is there.
  road.removeNode(7);
  road.removeNode(1, 99);
  expect(flagsOf(road)).toEqual([Flag.Entry | Flag.End]);
});

// Each row holds u, direction, answer and segment on a road with nodes at 0, 100 and 250. A node
// belongs to the segment ahead, so 100 gives [0, 1] only for -1. 100.0005 still counts as on the
// node, within the tolerance of 0.001; 250.002 is off the road.
it.each([
  [100, 1, true, [1, 2]],
  [100, 0, true, [1, 2]],
  [100, -1, true, [0, 1]],
  [100.0005, -1, true, [0, 1]],
  [170, -1, true, [1, 2]],
  [250, 1, false, [1, 2]],
  [250, 0, true, [1, 2]],
  [250, -1, true, [1, 2]],
  [0, 1, true, [0, 1]],
  [0, -1, false, [0, 1]],
  [250.002, 0, false, [-1, -1]],
  [-0.002, 0, false, [-1, -1]],
])('finds the segment of %s for direction %s', (u, direction, found, [leftIndex, rightIndex]) => {
  // Starts with indices that no row expects, so a failed search must really overwrite them with
  // -1.
  const segment = { leftIndex: 8, rightIndex: 9 };
  expect([roadOver(0, 100, 250).locateSeg(u, direction, segment), segment]).toEqual([found, { leftIndex, rightIndex }]);
});

describe('the next place', () => {
  const { Stop, NoStop, All } = Flag;

  it.each([
    ['ahead', 100, NoStop, 1, { u: 250, flag: Flag.End }],
    ['behind', 100, NoStop, -1, { u: 0, flag: Flag.Entry }],
    ['from between the nodes', 130, NoStop, -1, { u: 100, flag: Flag.Apex }],
    ['past the stop in which one stands', 50, All, 1, { u: 100, flag: Flag.Apex }],
    ['past a stop that begins beyond the next node', 20, NoStop | Stop, -1, { u: 0, flag: Flag.Entry }],
  ])('%s', (_, u, mask, direction, wanted) => {
    const road = roadOver(0, 100, 250);
    road.addStop(40, 60);
    const result = new CustomerRoadNode();
    expect([road.next(u, 15, mask, direction, result), result]).toMatchObject([
      true,
      { ...wanted, v: 15, x: wanted.u },
    ]);
  });

  it('may be in a stop ahead, as far as the segment reaches', () => {
    drawEvenly();
    const road = roadOver(0, 100, 250);
    // The stop reaches far beyond the node at 100, so places may come only from 80 to 100, the
    // part on the walker's segment.
    road.addStop(80, 400);
    const result = new CustomerRoadNode();
    for (let i = 0; i < 100; i += 1) {
      expect(road.next(10, -5, All, 1, result)).toBe(true);
      expect([result.flag, result.y]).toEqual([Stop, 5]);
      expect(result.u).toBeCloseTo(result.x);
      expect(result.u >= 80 && result.u < 100).toBe(true);
    }
  });

  it('ends with the road', () => {
    const result = new CustomerRoadNode(1, 2, 3);
    // A failed query clears the flag but leaves u as it was.
    expect([roadOver(0, 100).next(100, 0, All, 1, result), result.u, result.flag]).toEqual([false, 1, Flag.None]);
    // One node makes no segment, so each of these queries has to refuse.
    const stub = roadOver(0);
    const answers = [stub.next(0, 0, All, 1, result), stub.random(0, 0, -1, result), stub.entry(0, result)];
    expect(answers).toEqual([false, false, false]);
  });
});

it('draws places between two nodes, in either order', () => {
  drawEvenly();
  const road = roadOver(0, 100, 250, 300);
  const result = new CustomerRoadNode(0, 0, 77);
  for (const [left, right, from, to] of [
    [2, 0, 0, 250],
    [1, -1, 100, 300],
  ]) {
    // A failed draw would give false, which `Math.min` takes as 0, and the lower bound would not
    // hold.
    const ways = Array.from({ length: 100 }, () => road.random(20, left, right, result) && result.u);
    expect(Math.min(...(ways as number[]))).toBeGreaterThan(from);
    expect(Math.max(...(ways as number[]))).toBeLessThan(to);
    // The v of 20 shows as y -20, and the flag 77 survives because `random` leaves it alone.
    expect([result.x, result.y, result.flag]).toEqual([result.u, -20, 77]);
  }
  expect(road.random(0, 1, 1, result)).toBe(false);
});

it('chooses among viewing stops by how much of them lies in the range', () => {
  drawEvenly();
  const road = roadOver(0, 1000);
  expect([road.addStop(200, 300), road.addStop(100, 130), road.addStop(200, 210)]).toEqual([0, 1, 2]);
  // Takes out the later of two stops with the same left end; ids follow the order of adding, not
  // the place.
  road.removeStop(2);
  const result = new CustomerRoadNode();
  const count = { left: 0, right: 0 };
  for (let i = 0; i < 100; i += 1) {
    // Up to 210 the stops offer 30 and 10, together 40. Draws below 0.75 fall into the first 30,
    // so 75 of 100 land left. Places count back from a stop's right end: a draw of 0 gives 130,
    // one of 0.75 gives 210.
    expect(road.randomStopByX(0, 210, 0, result)).toBe(true);
    count[result.x < 150 ? 'left' : 'right'] += 1;
    expect((result.x > 100 && result.x <= 130) || (result.x > 200 && result.x <= 210)).toBe(true);
  }
  expect(count).toEqual({ left: 75, right: 25 });
  // Both stops only touch this range at its edges, which leaves no width to choose from.
  expect([road.randomStopByX(130, 200, 0, result), result.flag]).toEqual([false, Flag.None]);
  // At 130 one still stands in the stop that ends there, so it isn't behind until 131.
  expect([road.nextStop(130, 1)?.id, road.nextStop(130, -1), road.nextStop(131, -1)?.id]).toEqual([0, undefined, 1]);
});

it('lets visitors appear on the entry itself', () => {
  const result = new CustomerRoadNode();
  // The v of 20 is kept in the record but doesn't move the place: turned into the scene, it would
  // give y -14 instead of 6.
  expect([roadOver([5, 6], [105, 6]).entry(20, result), result]).toMatchObject([true, { x: 5, y: 6, u: 0, v: 20 }]);
});

it('tells of the changes of a frame once, in the next one', () => {
  const road = roadOver();
  const heard = vi.fn();
  road.on(CustomerRoad.Event.NodeChanged, null, heard);
  road.addNode(0, 0);
  road.addNode(9, 0);
  const stop = road.addStop(1, 2);
  expect(heard).not.toHaveBeenCalled();
  pass(0.02);
  // Neither call announces anything: removing a stop is silent, and there is no node 7. The count
  // therefore stays at the one event for the three additions.
  road.removeStop(stop);
  road.removeNode(7);
  pass(0.1);
  expect(heard).toHaveBeenCalledTimes(1);
});
