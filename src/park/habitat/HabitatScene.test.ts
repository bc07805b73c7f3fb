import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { eggBox } from '../../../world/screens/eggBox';
import { RpcServer } from '../../data/records/RpcServer';
import { type VornUnit, VornWhere } from '../../data/records/VornSpeci';
import { parkTargetSlot } from '../../data/services';
import { TableServer } from '../../data/tables/TableServer';
import { loader } from '../../engine/load/Loader';
import { pointer } from '../../engine/pointer/Pointer';
import { Event } from '../../engine/tree/Event';
import { Cfg } from '../../foundation/Cfg';
import type { Handler } from '../../foundation/Handler';
import type { GObject } from '../../kit/GObject';
import { UIPackage } from '../../kit/UIPackage';
import { pass } from '../../scene/fixture';
import { TouchInput } from '../../scene/TouchInput';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { type Binding3D, guideSlot, layer3DSlot } from '../../ui/services';
import { AnimMgr } from '../../walkers/AnimMgr';
import { HabitatDlg } from '../dialogs/HabitatDlg';
import { ItemFly } from '../home/ItemFly';
import { ParkVisibleController } from '../ParkVisibleController';
import { ParkVisibleLevel } from '../ParkVisibleLevel';
import { randomEventSlot } from '../services';
import { VornPark } from '../VornPark';
import { openHabitat, visit, vornsOn } from './fixture';
import type { Habitat } from './Habitat';
import type { VornScene } from './VornScene';

const { Box, Habitat: Home, Nest } = VornWhere;
const id = (level: number) => 10010 + level;
const some = (level: number, num: number, where: number = Home) => ({ id: id(level), num, where });
const click = (object: GObject) => object.displayObject.event(Event.CLICK, new Event());

/** The habitat with the camera on it. */
function open(vorns: VornUnit[], more = {}): Habitat {
  const habitat = openHabitat(vorns, more);
  visit(habitat);
  return habitat;
}
const idsOn = (habitat: Habitat) => vornsOn(habitat).map(({ vornID }) => vornID);
const board = (habitat: Habitat, name: string) => habitat.habitatScene!.GetUIChild(name, 'board')!;

afterEach(() => vi.restoreAllMocks());

describe('vorns on a page', () => {
  it('are those of the record, a frame later, and stay where they stand', () => {
    const habitat = open([some(2, 2), some(1, 1), some(3, 5, Nest)], { level: 6 });
    expect(idsOn(habitat)).toEqual([id(2), id(2), id(1)]);
    const [first, second, cub] = vornsOn(habitat);
    RpcServer.vornData.transferVorn(id(2), 1, Home, Nest);
    RpcServer.vornData.transferVorn(id(3), 1, Nest, Home);
    expect(vornsOn(habitat)).toEqual([first, second, cub]);
    pass(0.02);
    expect(vornsOn(habitat).slice(0, 2)).toEqual([first, cub]);
    expect([idsOn(habitat)[2], second.isDisposed]).toEqual([id(3), true]);
  });

  it('are there as soon as their page slides in, and the same ones when it comes again', () => {
    const habitat = openHabitat([some(1, 3), some(2, 1)], { level: 6 });
    VornPark.me.locateBuilding(0);
    const welcomed = vi.fn();
    VornPark.me.on(VornPark.Event.NewVornInHabitat, null, welcomed);
    pass(1);
    const slideIn = () => {
      VornPark.me.locateBuilding(habitat.index, false);
      pass(0.02);
      return vornsOn(habitat).filter(({ visible, node }) => visible && node.active);
    };
    habitat.changeHideVornList(some(1, 1), true);
    const first = slideIn();
    expect(first.map(({ vornID }) => vornID)).toEqual([id(1), id(1), id(2)]);
    pass(1);
    VornPark.me.locateBuilding(0, false);
    pass(1);
    expect(first[0].node.active).toBe(false);
    expect(slideIn()).toEqual(first);
    expect(welcomed).not.toHaveBeenCalled();
  });

  it('wander in their meadow, none behind the sign, sorted by their feet', () => {
    const habitat = open([some(1, 3), some(4, 3)], { level: 20 });
    const { vornZone, vornLedge } = habitat.habitatScene!;
    const { right, top, bottom } = vornZone;
    const places = new Set<number>();
    for (let second = 0; second < 60; second += 1) {
      pass(1);
      for (const { localX: x, localY: y, vornID } of vornsOn(habitat)) {
        const half = TableServer.vornTable.getVorn(vornID)!.shadowWidth / 2;
        const { left } = y > vornLedge.bottom ? vornZone : vornLedge;
        expect(x - half >= left && x + half <= right && y >= top && y <= bottom).toBe(true);
        places.add(x);
      }
      const drawn = vornsOn(habitat).sort((a, b) => a.node.parent!.indexOf(a.node) - b.node.parent!.indexOf(b.node));
      const feet = drawn.map(({ localY }) => localY);
      expect(feet).toEqual([...feet].sort((a, b) => a - b));
    }
    expect(places.size).toBeGreaterThan(12);
  });

  it('make room for those who come, and none jumps or leaves where the player has put it', () => {
    const habitat = open([some(2, 2)], { level: 49 });
    const [put, other] = vornsOn(habitat);
    put.sceneNpc.event(TouchInput.Event.TouchDown, [put.getComponent(TouchInput)]);
    put.setLocalPosition(420, 1140);
    put.sceneNpc.event(TouchInput.Event.Drag, [put.getComponent(TouchInput), 0, 0]);
    put.sceneNpc.event(TouchInput.Event.TouchUp, [put.getComponent(TouchInput)]);
    RpcServer.vornData.addVorn(id(1), 6);
    let longest = 0;
    for (let frame = 0; frame < 3000; frame += 1) {
      const before = [put, other].map(({ localX, localY }) => [localX, localY]);
      pass(0.02);
      [put, other].forEach((vorn, i) => {
        longest = Math.max(longest, Math.hypot(vorn.localX - before[i][0], vorn.localY - before[i][1]));
      });
    }
    expect([vornsOn(habitat).length, longest < 3]).toEqual([8, true]);
    const { left, right, top, bottom } = put.home.vornZone;
    for (const [x, y] of [
      [420, 1140],
      [put.localX, put.localY],
    ]) {
      expect(x >= left && x <= right && y >= top && y <= bottom).toBe(true);
    }
  });

  it('can be touched once the sparkles around a cub are gone', () => {
    let end = () => {};
    const effect = { scene: null, putInScene: () => {} };
    layer3DSlot.fill({
      createScene: () => null,
      bind: () => ({}) as Binding3D,
      unbind: () => {},
      createEffect: (_name, _seconds, ended) => {
        end = () => ended(effect);
        return effect;
      },
    });
    const habitat = open([some(3, 1)], { level: 6 });
    const told: unknown[] = [];
    VornPark.me.on(VornPark.Event.NewVornInHabitat, null, (place: unknown) => told.push(place));
    const canLift = () => vornsOn(habitat).map(({ sceneNpc }) => sceneNpc.hasListener(TouchInput.Event.Drag));
    RpcServer.vornData.addVorn(id(1), 1);
    pass(0.02);
    expect(canLift()).toEqual([true, false]);
    end();
    expect([canLift(), told]).toEqual([[true, true], [expect.objectContaining({ x: expect.any(Number) })]]);
    layer3DSlot.fill(null);
  });

  it('are hidden with all others, and who has strayed stays hidden', () => {
    const habitat = open([some(1, 2), some(2, 1)]);
    const seen = () => vornsOn(habitat).map(({ visible }) => visible);
    habitat.changeHideVornList(some(1, 1), true);
    expect(seen()).toEqual([false, true, true]);
    ParkVisibleController.me.pushState({ dlgName: 'HabitatDlg', state: ParkVisibleLevel.parkScene });
    expect(seen()).toEqual([false, false, false]);
    RpcServer.vornData.transferVorn(id(2), 1, Home, Nest);
    pass(0.02);
    ParkVisibleController.me.removeState('HabitatDlg');
    expect(seen()).toEqual([false, true]);
    habitat.changeHideVornList(some(1, 1), false);
    expect(seen()).toEqual([true, true]);
  });

  it('go home when they have strayed and are touched', () => {
    const habitat = open([some(1, 1)]);
    const stray = { id: 10021, num: 1, where: Home };
    habitat.changeFakeVornList(stray, true);
    const vorn = vornsOn(habitat)[1];
    const saveErrorVorn = vi.fn(() => habitat.changeFakeVornList(stray, false));
    const places = vornsOn(habitat).map(({ node }) => node.parent!.indexOf(node));
    vorn.setLocalPosition(300, habitat.habitatScene!.vornZone.top - 99);
    expect(places).toEqual(places.toSorted((a, b) => a - b));
    const event = { id: 2, rewardID: 2, rewardNum: 5, title: '', content: '', contentSave: '' };
    const touch = () => vorn.sceneNpc.event(TouchInput.Event.TouchDown, vorn.getComponent(TouchInput));
    touch();
    randomEventSlot.fill({ randomEvents: () => [event], showReward: (_, closed) => closed(), saveErrorVorn });
    touch();
    expect([saveErrorVorn.mock.calls, vorn.isDisposed]).toEqual([[[10021, 1, expect.anything()]], true]);
  });
});

describe('a lifted vorn', () => {
  let habitat: Habitat;
  let vorn: VornScene;
  const touch = (event: string, ...values: number[]) =>
    vorn.sceneNpc.event(event, [vorn.getComponent(TouchInput), ...values]);
  const { TouchDown, Drag, TouchUp } = TouchInput.Event;

  beforeEach(() => {
    habitat = open([some(1, 1), some(2, 1)]);
    vorn = vornsOn(habitat)[0];
  });

  it('dangles before all others, and lives on where it is put down', () => {
    const play = vi.spyOn(vorn.sceneNpc.anim, 'play');
    const { y } = vorn.getTouchRect();
    touch(TouchDown);
    pass(0.2);
    expect([play.mock.lastCall?.[0], vorn.sceneNpc.modelRoot.localY]).toEqual([AnimMgr.catched, -vorn.dragHeight]);
    expect(vorn.getTouchRect().y).toBe(y - vorn.dragHeight);
    vorn.setLocalPosition(300, 950);
    touch(Drag, 20, -10);
    expect([vorn.localX, vorn.localY, vorn.zOrder.z]).toEqual([320, 940, 9999]);
    pass(5);
    expect(vorn.localX).toBe(320);
    touch(TouchUp);
    expect(play.mock.lastCall?.[0]).not.toBe(AnimMgr.catched);
    pass(0.2);
    expect([vorn.sceneNpc.modelRoot.localY, vorn.zOrder.z < 9999]).toEqual([0, true]);
  });

  it('stays on the ground when the finger only turns the page', () => {
    const { x, y } = vorn.sceneNpc.modelRoot.sprite.localToGlobal(0, -40);
    const lifted = () => vorn.sceneNpc.modelRoot.localY < 0;
    pointer.press(x, y, 1);
    for (const way of [30, 100, 200]) {
      pass(0.1);
      pointer.move(x + way, y, 1);
    }
    pointer.release(x + 200, y, 1);
    expect([lifted(), VornPark.me.curBuildingIndex]).toEqual([false, 0]);
  });

  it('can be put above the sign, and never slips behind it', () => {
    const { vornZone, vornLedge } = habitat.habitatScene!;
    vorn.setLocalPosition(400, 1000);
    touch(TouchDown);
    const places = [
      [-999, 0],
      [0, -999],
      [-999, 0],
      [0, 999],
    ].map(([dx, dy]) => {
      touch(Drag, dx, dy);
      return [vorn.localX < vornZone.left, vorn.localY];
    });
    expect(places).toEqual([
      [false, 1000],
      [false, vornZone.top],
      [true, vornZone.top],
      [true, vornLedge.bottom],
    ]);
    touch(Drag, 999, 0);
    expect([vorn.localX > vornZone.left, vorn.localY]).toEqual([true, 1000]);
  });

  it('waits at the edge until the finger comes back to it', () => {
    const { bottom } = habitat.habitatScene!.vornZone;
    vorn.setLocalPosition(300, bottom - 10);
    touch(TouchDown);
    const moves = [40, -20, -15, 25, 5, -50].map((dy) => {
      touch(Drag, 0, dy);
      return vorn.localY - bottom;
    });
    expect(moves).toEqual([0, 0, -5, 0, 0, -25]);
  });
});

describe('the egg box', () => {
  const { name, components } = eggBox;
  let answer: (came: boolean) => void;

  beforeEach(() => {
    vi.spyOn(UIPackage, 'addPackage').mockReturnValue(
      UIPackage.addFile({ name, components, clips: [], atlases: [], pictures: {} }),
    );
  });

  /** A habitat whose vorns wait in their box, with its package on the way. */
  function arrive(vorns: VornUnit[], level = 1): Habitat {
    const habitat = openHabitat(vorns, { unlock: false, level });
    vi.mocked(loader.load).mockImplementation((_, done) => {
      answer = (came) => void (done as Handler | null)?.runWith(came);
    });
    visit(habitat);
    return habitat;
  }

  it('comes when its package comes, and lets out as many as there is room for', () => {
    const habitat = arrive([some(1, 5, Box), some(2, 1, Box)]);
    const page = habitat.habitatScene!;
    answer(false);
    expect(page.box).toBeNull();
    pass(2);
    answer(true);
    const { root } = page.box!;
    click(root);
    click(root);
    pass(0.4);
    expect(idsOn(habitat)).toEqual([]);
    pass(0.3);
    const { vornZone } = page;
    expect(idsOn(habitat)).toEqual([id(1), id(1), id(1)]);
    expect(Math.abs(vornsOn(habitat)[0].localY - vornZone.centerY)).toBeLessThan(20);
    expect([RpcServer.vornData.getVornNum(Nest, 1), RpcServer.vornData.getVornTypeUnlock(1)]).toEqual([3, true]);
    pass(1);
    expect(page.box).toBeNull();
    expect(board(habitat, 'vornName').text).toBe('嫩叶沃恩');
  });

  it('is of no use to a page that is gone', () => {
    const habitat = arrive([some(1, 1, Box)]);
    const page = habitat.habitatScene!;
    page.node.dispose();
    answer(true);
    expect([page.box, habitat.habitatScene]).toEqual([null, null]);
  });
});

describe('the sign', () => {
  it('shows name, popularity and till, and lets the coins fly', () => {
    const habitat = open([some(1, 2), some(2, 1)], { level: 3, income: 20 });
    const till = board(habitat, 'incomeBtn');
    expect([board(habitat, 'vornName').text, board(habitat, 'popular').text]).toEqual(['嫩叶沃恩', '+42']);
    expect([till.visible, till.asCom!.getController('isMax')!.page]).toEqual([true, 0]);
    const fly = vi.spyOn(ItemFly, 'flyGain').mockReturnValue(1);
    click(till);
    const [[gain, from]] = fly.mock.calls;
    expect([gain.number, from === till, habitat.income, till.visible]).toEqual([20, true, 0, false]);
    habitat.data.income = habitat.maxCoin - 1;
    pass(5.1);
    expect([till.visible, till.asCom!.getController('isMax')!.page]).toEqual([true, 1]);
  });

  it('opens wherever it is tapped while a guide points at it', () => {
    const showHabitat = vi.spyOn(HabitatDlg, 'show').mockReturnValue();
    const habitat = open([some(1, 2)], { level: 3, income: 20 });
    guideSlot.fill({ checkIsGuiding: (name) => name === Cfg.GuideName.Merge });
    const heard = vi.fn();
    board(habitat, 'board').onClick(null, heard);
    click(board(habitat, 'incomeBtn'));
    expect([habitat.income, showHabitat.mock.calls.length, heard.mock.calls.length]).toEqual([20, 1, 1]);
  });

  it('tells of a merge as soon as the park level allows it', () => {
    let level = 0;
    const levelUps: (() => void)[] = [];
    parkTargetSlot.fill({
      parkLevel: () => level,
      onLevelUp: (caller, listener) => levelUps.push(() => listener.call(caller)),
    });
    const habitat = open([some(3, 2)], { level: 6 });
    const dot = board(habitat, 'redPoint');
    expect(dot.visible).toBe(false);
    level = 99;
    for (const tell of levelUps) tell();
    expect(dot.visible).toBe(true);
    parkTargetSlot.fill(null);
  });

  it('leads to the screen of the habitat once its species is known', () => {
    const showHabitat = vi.spyOn(HabitatDlg, 'show').mockReturnValue();
    const tip = vi.spyOn(MessageTip, 'popLittleTip').mockImplementation(() => {});
    const habitat = open([some(1, 1, Box)], { unlock: false });
    expect([board(habitat, 'vornName').text, board(habitat, 'popular').text]).toEqual(['？', '+?']);
    click(board(habitat, 'board'));
    expect(tip).toHaveBeenCalledWith('请先点击箱子');
    RpcServer.vornData.setVornTypeUnlock(1, true);
    click(board(habitat, 'board'));
    expect(showHabitat.mock.calls).toEqual([[1]]);
  });
});

it('a lost child keeps its place', () => {
  const child: { habitatID: number; x?: number; y?: number } = { habitatID: 1 };
  const showCryingChild = vi.fn();
  const placeCryingChild = vi.fn();
  randomEventSlot.fill({ cryingChild: () => child, showCryingChild, placeCryingChild });
  const page = open([some(1, 1)]).habitatScene!;
  page.showCryCustomer();
  const places = showCryingChild.mock.calls.map(([node]) => [node.localX, node.localY]);
  expect(places).toEqual([
    [child.x, child.y],
    [child.x, child.y],
  ]);
  expect(placeCryingChild).toHaveBeenCalledTimes(1);
});
