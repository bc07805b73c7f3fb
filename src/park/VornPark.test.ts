import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { ViewingStops } from '../../world/tables/types';
import { BuildingType } from '../data/kinds';
import type { BuildingData } from '../data/records/buildings';
import { RpcServer } from '../data/records/RpcServer';
import { VornWhere } from '../data/records/VornSpeci';
import { pointer } from '../engine/pointer/Pointer';
import { stage } from '../engine/tree/Stage';
import { Cfg } from '../foundation/Cfg';
import { frameClock } from '../foundation/FrameClock';
import { GComponent } from '../kit/GComponent';
import { pass } from '../ui/fixture';
import type { RoadSegment } from '../walkers/roads/CustomerRoad';
import { CustomerRoadNodeFlag as Flag } from '../walkers/roads/CustomerRoadNode';
import { Construct } from './Construct';
import { openPark } from './fixture';
import { VornPark } from './VornPark';

const { gate, habitat, store, construct } = BuildingType;
const { Box, Habitat, Nest } = VornWhere;
/** The first vorn of a species. */
const vorn = (species: number) => 10001 + 10 * species;

const home = (type: number, where: number = Habitat): BuildingData => ({
  type: habitat,
  level: 1,
  vorn: { type, vorns: [{ id: vorn(type), num: 1, where }] },
});

/** The park of a player who owns the first species, up to that one, and has opened their eggs. */
function parkWith(species: number): VornPark {
  const types = Array.from({ length: species }, (_, i) => i + 1);
  const buildings = types.map((type) => home(type));
  if (species >= 5) buildings.splice(5, 0, { type: store, level: 1 });
  return openPark({
    _SSDScene: { Building: [{ type: gate, level: 1 }, ...buildings] },
    _SSDBag: { VornTypeUnlock: types.map((tp) => ({ tp, unlock: true })) },
  });
}

const typesOf = (park: VornPark) => Array.from({ length: park.buildingNum }, (_, i) => park.getBuilding(i)!.type);

beforeEach(() => vi.spyOn(console, 'error').mockImplementation(() => {}));
afterEach(() => vi.restoreAllMocks());

it('begins with the gate and a building site; there is only one park', () => {
  const park = openPark();
  expect(typesOf(park)).toEqual([gate, construct]);
  expect([park.gate.x, park.getBuilding(1)!.x, park.gate.y]).toEqual([0, 720, stage.height - 1600]);
  expect(() => new VornPark(new GComponent())).toThrow('BuildingMgr constructed more than once!');
  expect(VornPark.me).toBe(park);
});

it('shows as much of its pages from the floor up as the screen is high, and on tablets the coins over the buildings', () => {
  const park = openPark();
  const tops = [1500, 1280, 960].map((height) => {
    stage.fit(720, height);
    return park.scene.camera.y - park.gate.y;
  });
  expect(tops).toEqual([100, 320, 600]);
  stage.fit(720, 1280);
});

describe('a new species', () => {
  it('finds its habitat built when the camera is to go there', () => {
    const park = openPark();
    const found = vi.fn(() => park.locateBuildingByVornID(vorn(1)));
    RpcServer.vornData.addVorn(vorn(1), 2, found);
    expect([found.mock.results[0].value, park.curBuildingIndex]).toEqual([true, 1]);
    expect(typesOf(park)).toEqual([gate, habitat, construct]);
    expect(RpcServer.vornData.getVornNum(Box, 1)).toBe(2);
    expect(park.locateBuildingByVornID(vorn(2), found)).toBe(false);
    expect(found).toHaveBeenCalledTimes(1);
  });

  it('brings the store that follows its habitat', () => {
    const park = parkWith(4);
    frameClock.now = 5e6;
    RpcServer.vornData.addVorn(vorn(5), 1);
    expect(typesOf(park)).toEqual([gate, habitat, habitat, habitat, habitat, habitat, store, construct]);
    expect(RpcServer.parkData.getBuildingData(6)).toEqual({ type: store, level: 1, income: 0, lastAddTime: 5000 });
    expect(park.getBuilding(7)!.x).toBe(7 * 720);
  });

  it('leaves more of it to the habitat, and then to the nest', () => {
    parkWith(1);
    const { vornData } = RpcServer;
    vornData.addVorn(vorn(1), 5);
    expect([Box, Habitat, Nest].map((where) => vornData.getVornNum(where, 1))).toEqual([0, 3, 3]);
  });
});

it('refuses what doesn’t fit the layout, and all that comes behind it, without touching the records', () => {
  const buildings = [{ type: gate }, home(1), { type: store }, home(2)];
  const park = openPark({ _SSDScene: { Building: buildings } });
  expect(typesOf(park)).toEqual([gate, habitat, construct]);
  expect(RpcServer.parkData.buildingNum).toBe(4);
  RpcServer.vornData.addVorn(vorn(3), 1);
  expect(typesOf(park)).toEqual([gate, habitat, construct]);
  expect(console.error).toHaveBeenCalledWith('build error: ', expect.anything());
});

it('knows its habitats', () => {
  const park = parkWith(3);
  const { parkData } = RpcServer;
  parkData.levelupBuilding(1);
  expect([park.getMinLevelHabitat(), park.getAchieveLevelHabitats(1), park.getAchieveLevelHabitats(2)]).toEqual([
    2,
    [1, 2, 3],
    [1],
  ]);
  expect([park.getHabitatByVornID(vorn(3))?.index, park.getHabitatByVornID(7)]).toEqual([3, undefined]);
  expect(openPark().getMinLevelHabitat()).toBe(-1);
});

describe('the roads of the visitors', () => {
  /** Ways, kinds and stops of the road, as a visitor meets them. */
  function walk(park: VornPark) {
    const road = park.getRoad(0)!;
    const nodes = Array.from({ length: road.numOfNodes }, (_, i) => road.getNode(i)!);
    const stops: number[] = [];
    for (let stop = road.nextStop(-1e4, 1); stop; stop = road.nextStop(stop.left, 1)) stops.push(stop.left);
    return { nodes: nodes.map(({ x, u, flag }) => [x, u, flag]), stops };
  }

  it('grow with the park as if it had always been that large', () => {
    const grown = parkWith(3);
    for (const species of [4, 5]) {
      RpcServer.vornData.addVorn(vorn(species), 1);
      RpcServer.vornData.setVornTypeUnlock(species, true);
      RpcServer.vornData.transferVorn(vorn(species), 1, Box, Habitat);
    }
    const road = walk(grown);
    expect(road).toEqual(walk(parkWith(5)));
    const [[start]] = road.nodes;
    expect(road.nodes[0]).toEqual([start, 0, Flag.Entry]);
    expect(road.nodes.filter(([, , flag]) => flag === Flag.Jam)).toHaveLength(1);
    const [[{ left }]] = Cfg.SceneCfg.building.stop_habitat as ViewingStops;
    expect([road.nodes.every(([x, u]) => u === x - start), road.stops]).toEqual([
      true,
      expect.arrayContaining([720 + left]),
    ]);
  });

  it('lead through a store and back', () => {
    const road = parkWith(4).getRoad(0)!;
    RpcServer.vornData.addVorn(vorn(5), 1);
    const segment: RoadSegment = { leftIndex: -1, rightIndex: -1 };
    road.locateSegByX(6 * 720 + 200, 1, segment);
    const fork = road.getForkRoad(segment, 1)!;
    const enter = road.getNode(fork.enterNode)!;
    const side = fork.road;
    expect([side.numOfNodes, side.getNode(0)]).toEqual([6, enter]);
    expect(side.mileage).toBeGreaterThan(road.getNode(fork.existNode)!.u);
    road.locateSegByX(6 * 720 + 500, -1, segment);
    expect(road.getForkRoad(segment, -1)).toBe(fork);
  });
});

describe('the camera', () => {
  it('slides to an egg that waits in the first habitat', () => {
    const withEgg = openPark({ _SSDScene: { Building: [{ type: gate }, home(1, Box)] } });
    expect(withEgg.curBuildingIndex).toBe(1);
    expect(parkWith(1).curBuildingIndex).toBe(0);
  });

  it('tells when a page is there and when it has arrived', () => {
    const park = parkWith(4);
    const log: string[] = [];
    pass(0.5);
    const far = park.getBuilding(4)!;
    expect([park.gate.hasProjected, far.hasProjected]).toEqual([true, false]);
    park.locateBuilding(
      4,
      false,
      () => log.push('there'),
      null,
      () => log.push('arrived'),
    );
    pass(0.5);
    expect([log.join(), far.hasProjected, park.gate.hasProjected]).toEqual(['there,arrived', true, false]);
    park.locateBuilding(
      4,
      false,
      () => log.push('still there'),
      null,
      () => log.push('at once'),
    );
    park.locateBuilding(0, true, () => log.push('gate'));
    expect(log.slice(2)).toEqual(['still there', 'at once', 'gate']);
  });

  it('keeps all pages on the lower edge of a screen that changes', () => {
    const park = parkWith(1);
    stage.fit(360, 780);
    RpcServer.vornData.addVorn(vorn(2), 1);
    park.locateBuilding(2);
    pass(0.5);
    const lowest = park.buildNode.container!.children.map((page) => page.localToGlobal(0, page.height).y);
    stage.fit(720, 1280);
    expect(lowest).toEqual(lowest.map(() => 1560));
    expect(lowest.length).toBeGreaterThan(2);
  });

  it('follows the finger, unless it is held', () => {
    const park = parkWith(3);
    pass(0.5);
    const drag = (dx: number) => {
      pointer.press(600, 150, 1);
      pass(0.3);
      pointer.move(600 + dx / 2, 150, 1);
      pass(0.1);
      pointer.move(600 + dx, 150, 1);
      pointer.release(600 + dx, 150, 1);
      pass(0.5);
      return [park.curBuildingIndex, park.scene.camera.x];
    };
    expect(drag(-400)).toEqual([1, 720]);
    expect(drag(-60)).toEqual([1, 720]);
    park.setSliderEnable(false);
    expect(drag(-400)).toEqual([1, 720]);
    park.setSliderEnable(true);
    expect(drag(400)).toEqual([0, 0]);
    expect(drag(400)).toEqual([0, 0]);
  });
});

it('takes a building site away with all that it had brought', () => {
  const park = openPark();
  const site = park.getBuilding(1)!;
  const nodes = park.getRoad(0)!.numOfNodes;
  pass(0.5);
  expect([site instanceof Construct, site.hasProjected, park.buildNode.numOfChildren]).toEqual([true, true, 2]);
  site._internal_destroy();
  expect([site.hasProjected, park.buildNode.numOfChildren, park.getRoad(0)!.numOfNodes]).toEqual([false, 1, nodes]);
  pass(0.5);
  park.locateBuilding(9);
  expect(park.curBuildingIndex).toBe(0);
});
