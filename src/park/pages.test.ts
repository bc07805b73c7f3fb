import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { BuildingType } from '../data/kinds';
import { RpcServer } from '../data/records/RpcServer';
import { Event } from '../engine/tree/Event';
import { frameClock } from '../foundation/FrameClock';
import { GComponent } from '../kit/GComponent';
import { makeScene, pass } from '../scene/fixture';
import type { SceneNode } from '../scene/SceneNode';
import { ZOrder } from '../scene/ZOrder';
import { MessageTip } from '../ui/dialogs/MessageTip';
import { BonesAnim } from '../ui/widgets/BonesAnim';
import { BuildingScene } from './BuildingScene';
import { openPark } from './fixture';
import { Gate } from './Gate';
import { ParkVisibleController } from './ParkVisibleController';
import { ParkVisibleLevel } from './ParkVisibleLevel';
import { ShadowScene } from './ShadowScene';
import type { VornPark } from './VornPark';

beforeEach(() => vi.spyOn(console, 'log').mockImplementation(() => {}));
afterEach(() => vi.restoreAllMocks());

/** A new park with the page at that place in view; without saved buildings the second is the building site. */
function openPage(index: number, gate = {}): { park: VornPark; page: BuildingScene; node: SceneNode } {
  const park = openPark({ _SSDScene: { Building: [{ type: BuildingType.gate, ...gate }] } });
  park.locateBuilding(index);
  park.scene.projector.invalidatePlaceholder(null, 0);
  let page!: BuildingScene;
  park.buildNode.traverseComponents(
    BuildingScene,
    (one) => void (one.building.index === index && (page = one)),
    null,
    true,
  );
  return { park, page, node: page.node };
}

describe('a page', () => {
  it('sorts newcomers among what stands on it, behind what stands before all', () => {
    const { page, node } = openPage(1);
    const children = node.container!.children;
    const before = children.at(-1)!;
    const newcomer = (name: string, feet: number) => {
      const child = node.createChild(Object.assign(new GComponent(), { name }), undefined, page.zStart);
      child.setLocalPosition(0, feet);
      child.addComponent(ZOrder);
      return child;
    };
    const [near, far] = [newcomer('near', 1300), newcomer('far', 10)];
    const drawn = () => {
      const sorted = children.slice(page.GetUIIndex('sys_split_z0') + 1).filter((child) => child !== before);
      return sorted.filter(({ name }) => name !== 'sys_split_z1').map((child) => child.y + child.height);
    };
    expect([drawn()[0], drawn().at(-1), children.at(-1)]).toEqual([10, 1300, before]);
    expect(drawn()).toEqual([...drawn()].sort((a, b) => a - b));
    near.localY = 5;
    far.localY = 1400;
    expect([drawn()[0], drawn().at(-1), children.at(-1)]).toEqual([5, 1400, before]);
  });

  it('shows the level of its building', () => {
    const { page } = openPage(0);
    const name = 'ticketLobby.build.icon';
    const pictureAt = (level: number) => page.getResByNameLv(name, level);
    const shown = () => page.GetUIComp('ticketLobby')!.getChild('build')!.asCom!.getChild('icon')!.asLoader!.url;
    expect([shown(), pictureAt(3), pictureAt(0), page.getResByNameLv('bench', 1)]).toEqual([
      pictureAt(1),
      pictureAt(1),
      undefined,
      undefined,
    ]);
    for (let level = 1; level < 4; level += 1) RpcServer.parkData.levelupBuilding(0);
    expect(shown()).toBe(pictureAt(4));
    expect(shown()).not.toBe(pictureAt(1));
  });

  it('lets its clouds wander about their places', () => {
    const { page } = openPage(0);
    const cloud = page.GetUIChild('cloud_1')!;
    const { x, y } = cloud;
    const seen = new Set<number>();
    for (let minute = 0; minute < 20; minute += 1) {
      for (let second = 0; second < 60; second += 1) frameClock.step(1000);
      expect(Math.abs(cloud.x - x)).toBeLessThanOrEqual(60);
      expect(Math.abs(cloud.y - y)).toBeLessThanOrEqual(8);
      seen.add(cloud.x);
    }
    expect(seen.size).toBe(20);
  });

  it('holds its landmark still while the camera is on its way', () => {
    const { park, page } = openPage(0);
    const wheel = page.GetUIComp('landmark')!.getChild('round')!;
    const turns = () => {
      const before = wheel.rotation;
      pass(1);
      return wheel.rotation !== before;
    };
    expect(turns()).toBe(true);
    park.locateBuilding(1);
    expect(turns()).toBe(false);
    park.locateBuilding(0);
    expect(turns()).toBe(true);
  });

  it('has leaves before those who walk on the road, and takes them along into its sleep', () => {
    const { park, node } = openPage(0);
    const layers = park.scene.root.container!.children;
    const [walkers, leaves] = ['customer', 'leaves'].map((name) => layers.findIndex((layer) => layer.name === name));
    expect(leaves).toBeGreaterThan(walkers);
    const atGate = layers[leaves].asCom!.children.find(({ x }) => x === 0)!;
    expect(atGate.visible).toBe(true);
    node.activeSelf = false;
    expect(atGate.visible).toBe(false);
  });

  it('tells at the building site how the park grows', () => {
    const tip = vi.spyOn(MessageTip, 'popLittleTip').mockImplementation(() => {});
    openPage(1).page.GetUIChild('shigongzhong')!.displayObject.event(Event.CLICK, new Event());
    expect(tip).toHaveBeenCalledWith('挖化石解锁更多沃恩');
  });
});

describe('the ticket seller', () => {
  const log: string[] = [];
  const heard = () => log.splice(0).join(' ');

  beforeEach(() => {
    vi.spyOn(BonesAnim.prototype, 'playByName').mockImplementation((name) => void log.push(name));
    vi.spyOn(BonesAnim.prototype, 'showSlotSkinByName').mockImplementation((_, skin) => void log.push(skin));
    log.length = 0;
  });

  it('sleeps at a closed gate and blinks at an open one', () => {
    const { gate } = openPage(0).park;
    expect(heard()).toBe('sleep close');
    RpcServer.parkData.getTicketLobbyMoney();
    gate.event(Gate.Event.GateOpen);
    expect(heard()).toBe('idle open idle');
    pass(8.5);
    expect(heard()).toBe('close open');
    gate.event(Gate.Event.GateClose);
    pass(20);
    expect(heard()).toBe('sleep close');
  });

  it('comes with the eyes that fit, however late', () => {
    const load = vi.spyOn(BonesAnim.prototype, 'load');
    openPage(0);
    RpcServer.parkData.getTicketLobbyMoney();
    heard();
    (load.mock.contexts[0] as BonesAnim).event(BonesAnim.Event_LoadComplete);
    expect(heard()).toBe('open');
  });
});

it('hides as much of the park as the open screens ask for', () => {
  const park = openPark();
  const { allHide, parkScene, allVisible } = ParkVisibleLevel;
  const told: boolean[] = [];
  const controller = ParkVisibleController.me;
  controller.on(ParkVisibleController.Events.customer_vornVis, null, (visible: boolean) => told.push(visible));
  const state = () => [park.scene.root.sprite.visible, ParkVisibleController.CustomerVornVis, ...told.splice(0)];
  const open = (dlgName: string, wish: number) => {
    controller.pushState({ dlgName, state: wish });
    return state();
  };
  const close = (dlgName: string) => {
    controller.removeState(dlgName);
    return state();
  };
  expect(open('HabitatDlg', parkScene)).toEqual([true, false, false]);
  expect(open('DigFragmentDlg', allHide)).toEqual([false, false]);
  // Pages that went to sleep would wake in another order.
  expect(park.buildNode.active).toBe(true);
  expect(open('MessageDlg', allVisible)).toEqual([false, false]);
  expect(close('DigFragmentDlg')).toEqual([true, false, false]);
  expect(close('HabitatDlg')).toEqual([true, true, true]);
  expect(close('MessageDlg')).toEqual([true, true, true]);
});

it('a shadow keeps its shape and its middle', () => {
  openPark();
  const node = makeScene().root.createChild();
  const shadow = node.addComponent(ShadowScene, 80);
  const { sprite } = node.getChildAt(0)!;
  const look = () => [sprite.x, sprite.y, sprite.width, sprite.height].map((value) => Math.round(value * 1000) / 1000);
  expect(look()).toEqual([-40, -6.8, 80, 13.6]);
  for (const width of [300, 10, 80]) shadow.setShadowWidth(width);
  expect(look()).toEqual([-40, -6.8, 80, 13.6]);
});
