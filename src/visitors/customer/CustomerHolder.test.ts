/*
 * Runs the holder inside whole parks and checks the crowd from outside: the queue at the gate,
 * visits with children, the rush to a new vorn, and the switch that stops births. `park` describes
 * a player's records and opens the park, `visitors` lists who is there in order of arrival, and
 * `pass` lets time go by. That order matters, because several tests find the head of the queue, a
 * newcomer or a parent by it. Seeded dice make the random choices repeat.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { walker } from '../../../tests/fixtures/walker';
import { BuildingType } from '../../data/kinds';
import { RpcServer } from '../../data/records/RpcServer';
import { VornData } from '../../data/records/VornData';
import { VornWhere } from '../../data/records/VornSpeci';
import { loader } from '../../engine/load/Loader';
import { Cfg } from '../../foundation/Cfg';
import { seededDice, setRandomSource } from '../../foundation/random';
import { GameDataKey } from '../../foundation/storageKeys';
import { TimeUtil } from '../../foundation/TimeUtil';
import { StorageEntry } from '../../link/store/StorageEntry';
import { openPark } from '../../park/fixture';
import { Gate } from '../../park/Gate';
import { visitorSlot } from '../../park/services';
import type { VornPark } from '../../park/VornPark';
import { pass } from '../../scene/fixture';
import { Npc } from '../../walkers/Npc';
import type { Customer } from './Customer';
import { CustomerHolder } from './CustomerHolder';
import { CustomerState, CustomerUsage } from './kinds';

const { Jam, Enter, TourIn, TourBack } = CustomerState;
const { Normal, Onlooker, Child } = CustomerUsage;

beforeEach(() => visitorSlot.fill({ create: () => new CustomerHolder() }));

/** The park of a player with up to five species, each in its habitat. After five there is a shop, with its side path. */
function park(species: number, isOpen: boolean): VornPark {
  // The third species, for example, gets type 3 and vorn id 10031, the same id that `show` makes
  // from that type further down.
  const homes = Array.from({ length: species }, (_, i) => ({
    type: BuildingType.habitat,
    level: 1,
    vorn: { type: i + 1, vorns: [{ id: 10011 + 10 * i, num: 1, where: VornWhere.Habitat }] },
  }));
  // An open gate has its end time ahead of now, a closed one has it at 0.
  const gate = { type: BuildingType.gate, level: 1, endTime: isOpen ? TimeUtil.nowTime + 1e6 : 0 };
  const shops = species === 5 ? [{ type: BuildingType.store, level: 1 }] : [];
  const VornTypeUnlock = homes.map(({ vorn }) => ({ tp: vorn.type, unlock: true }));
  return openPark({ _SSDScene: { Building: [gate, ...homes, ...shops] }, _SSDBag: { VornTypeUnlock } }, true);
}

function visitors(usage?: CustomerUsage): Customer[] {
  const all: Customer[] = [];
  CustomerHolder.me.traverse((customer) => void all.push(customer));
  return all.filter((customer) => usage === undefined || customer.usage === usage);
}

function openGate({ gate }: VornPark): void {
  // The end time has to lie ahead before the event goes out, so that whoever hears it and asks the
  // gate finds it open.
  RpcServer.parkData.ticketLobby = { ...RpcServer.parkData.ticketLobby, endTime: TimeUtil.nowTime + 1e6 };
  gate.event(Gate.Event.GateOpen);
}

beforeEach(() => {
  setRandomSource(seededDice(2));
  vi.spyOn(loader, 'getRes').mockReturnValue({ file: walker(), texture: null });
});

afterEach(() => vi.restoreAllMocks());

describe('the queue', () => {
  it('stands in line before a closed gate, and walks in when that opens', () => {
    const closed = park(2, false);
    const line = visitors();
    expect(line.map(({ state }) => state)).toEqual(line.map(() => Jam));
    expect(line).toHaveLength(CustomerHolder.me.capacity);
    const ways = line.map(({ u }) => u);
    // After the slice, index i means the one in front, so a gap is positive as long as the queue
    // reaches back in order of arrival.
    const gaps = ways.slice(1).map((u, i) => ways[i] - u);
    const [nearest, farthest] = Cfg.CustomerCfg.jamInterval as [number, number];
    expect([Math.min(...gaps) >= nearest, Math.max(...gaps) <= farthest]).toEqual([true, true]);
    pass(20);
    expect(line.map(({ u }) => u)).toEqual(ways);
    openGate(closed);
    expect(line.map(({ state }) => state)).toEqual(line.map(() => TourIn));
    pass(3);
    expect(line.every(({ u }, i) => u > ways[i])).toBe(true);
  });

  it('is joined from the road, at its end', () => {
    park(1, false);
    const [first] = visitors();
    Npc.destroy(first.npc);
    // `left` keeps the count from before the loop, which goes on in half seconds until that count
    // changes.
    for (const left = visitors().length; visitors().length === left; ) pass(0.5);
    const newcomer = visitors().at(-1)!;
    expect(newcomer.state).toBe(Enter);
    pass(20);
    const others = visitors().filter((one) => one !== newcomer);
    expect([newcomer.state, newcomer.u < Math.min(...others.map(({ u }) => u))]).toEqual([Jam, true]);
  });
});

describe('visits', () => {
  it('lead through the park and home again, and others follow', () => {
    park(2, true);
    const first = visitors(Normal);
    expect(first.every(({ state }) => state === TourIn || state === TourBack)).toBe(true);
    const left = vi.fn();
    for (const { npc } of first) npc.on(Npc.Event.Destroy, null, left);
    pass(150);
    expect(left).toHaveBeenCalledTimes(first.length);
    // Each departure plans another birth, so the park refills without exceeding its capacity.
    const now = visitors(Normal).length;
    expect([now > 0, now <= CustomerHolder.me.capacity]).toEqual([true, true]);
  });

  it('never leap, and keep to the path', () => {
    const open = park(5, true);
    const { y: middle } = open.getRoad(0)!.getNode(0)!;
    const before = new Map<Customer, { id: number; x: number; y: number; seenFor: number; nearFor: number }>();
    let fastest = 0;
    let lowest = 0;
    for (let frame = 0; frame < 6000; frame += 1) {
      pass(0.02);
      for (const customer of visitors()) {
        const { x, y, npc } = customer;
        const last = before.get(customer);
        // Whom nobody sees takes many steps at once, and children then run after their parents.
        const seenFor = npc.avatar.isSeen ? (last?.seenFor ?? 0) + 1 : 0;
        const nearFor = npc.avatar.sceneNpc ? (last?.nearFor ?? 0) + 1 : 0;
        // The time that one move may stand for. With the limit of 250 a second, somebody seen for
        // more than 6 frames may go 5 units at once, somebody with a scene NPC for more than 25
        // frames 50 units, and anybody else 150.
        const seconds = seenFor > 6 ? 0.02 : nearFor > 25 ? 0.2 : 0.6;
        // The id tells whether this is still the same visitor; a Customer that carries a new NPC
        // begins elsewhere, which is no leap.
        if (last?.id === npc.globalID) fastest = Math.max(fastest, Math.hypot(x - last.x, y - last.y) / seconds);
        before.set(customer, { id: npc.globalID, x, y, seenFor, nearFor });
        lowest = Math.max(lowest, y - middle);
      }
    }
    expect(fastest).toBeLessThan(250);
    // At its end some walk a little beside it.
    expect(lowest).toBeLessThan(90);
  });

  it('are shared by children, who leave when their parents have left', () => {
    park(3, true);
    const all = visitors();
    const firstChild = all.findIndex(({ usage }) => usage === Child);
    // Children are created right after their parent, so the one before the first child is the
    // parent.
    const parent = all[firstChild - 1];
    const rest = all.slice(firstChild);
    const children = rest.slice(
      0,
      rest.findIndex(({ usage }) => usage !== Child),
    );
    pass(5);
    for (const child of children) expect(Math.abs(child.x - parent.x)).toBeLessThan(150);
    Npc.destroy(parent.npc);
    // They outlive their parent at first, and are gone within the next 40 seconds.
    expect(children.every(({ npc }) => npc.state === Npc.State.Ready)).toBe(true);
    const gone = vi.fn();
    for (const { npc } of children) npc.on(Npc.Event.Destroy, null, gone);
    pass(40);
    expect(gone).toHaveBeenCalledTimes(children.length);
  });
});

describe('a new vorn', () => {
  const show = (type: number) => RpcServer.vornData.event(VornData.Event.NewVornExhibit, [type, 10001 + 10 * type]);

  it('draws those who are in the park, and as many onlookers as still fit', () => {
    const open = park(3, true);
    const habitat = open.getHabitatByVornType(2)!;
    const inside = visitors(Normal);
    // No habitat in this park holds type 9, so nobody is drawn.
    show(9);
    expect(visitors(Onlooker)).toEqual([]);
    show(2);
    const onlookers = visitors(Onlooker);
    expect(onlookers.length).toBeGreaterThan(0);
    // Everybody already there uses up one of crazyCustomerMax, and only the rest is left for
    // onlookers.
    expect(onlookers.length).toBeLessThanOrEqual(Cfg.CustomerCfg.crazyCustomerMax - inside.length);
    pass(9);
    const there = [...inside, ...onlookers].filter(({ x }) => x > habitat.x && x < habitat.x + habitat.width);
    // More than the onlookers alone can only be there if some of the earlier visitors ran too.
    expect(there.length).toBeGreaterThan(onlookers.length);
    // Onlookers who are still there count, so a second call tops them up instead of adding a full
    // group.
    show(2);
    expect(visitors(Onlooker).length).toBeLessThanOrEqual(10);
    pass(60);
    expect(visitors(Onlooker)).toEqual([]);
  });

  it('draws nobody to a closed gate', () => {
    park(3, false);
    show(2);
    expect(visitors(Onlooker)).toEqual([]);
  });
});

it('lets nobody be born while the developer says so, but for guests with a gift', () => {
  openPark({ _SSDScene: { Building: [{ type: BuildingType.gate, level: 1 }] } });
  pass(30);
  expect([CustomerHolder.me.customerNum, CustomerHolder.me.capacity]).toEqual([0, 0]);
  // Guests are created without asking for the capacity, so they come even when it is 0.
  expect(CustomerHolder.me.createEventCustomer()?.usage).toBe(CustomerUsage.Event);
  StorageEntry.remote.setValue(GameDataKey.CloseCustomerBorn, false);
  expect(CustomerHolder.me.capacity).toBeGreaterThan(0);
});
