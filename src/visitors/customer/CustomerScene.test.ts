/*
 * Runs visitors, their moods and their bubbles in an opened park with faked resources and
 * services. The tests set a mood on a customer, let time pass, tap the bubble in its view and then
 * look at the mood and at what was booked or counted. Payment and reward pages are callbacks that
 * a test keeps and calls itself, so it decides what happens between a tap and its answer. The
 * hooks run in the order in which they stand, so visitors and crowd are in their slots before the
 * park opens.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { walker } from '../../../tests/fixtures/walker';
import { ItemBag } from '../../data/items/ItemBag';
import { BuildingType } from '../../data/kinds';
import { PendingCredits } from '../../data/PendingCredits';
import { collectionBuffSlot } from '../../data/services';
import { loader } from '../../engine/load/Loader';
import { Event } from '../../engine/tree/Event';
import { Cfg } from '../../foundation/Cfg';
import type { GComponent } from '../../kit/GComponent';
import { crowd } from '../../park/fillings';
import { openPark } from '../../park/fixture';
import { ParkVisibleController } from '../../park/ParkVisibleController';
import { ParkVisibleLevel } from '../../park/ParkVisibleLevel';
import { type RandomEvent, type RandomEvents, randomEventSlot, visitorSlot } from '../../park/services';
import { VornPark } from '../../park/VornPark';
import { pass } from '../../scene/fixture';
import { Npc } from '../../walkers/Npc';
import { CustomerRoadNode } from '../../walkers/roads/CustomerRoadNode';
import { crowdSlot } from '../../walkers/services';
import { CustomerCryScene } from './bubbles/CustomerCryScene';
import type { Customer } from './Customer';
import { CustomerHolder } from './CustomerHolder';
import { CustomerEmotion, CustomerState, CustomerUsage } from './kinds';

const { Faceless, Happy, HappyAfter, Adv, Item } = CustomerEmotion;

beforeEach(() => {
  visitorSlot.fill({ create: () => new CustomerHolder() });
  crowdSlot.fill(crowd);
});

/** Somebody who stands where the camera is. */
function someone(emotion: CustomerEmotion, data?: unknown): Customer {
  // The road needs the place before the customer is created on it: `roadToScene` works on the node
  // that is handed over next.
  const road = VornPark.me.getRoad(0)!;
  const place = new CustomerRoadNode(800);
  road.roadToScene(place);
  const customer = CustomerHolder.me.createCustomer(CustomerUsage.Event, road, place, CustomerState.TourIn);
  customer.setEmotion(emotion, data);
  pass(0.3);
  return customer;
}

const viewOf = ({ avatar }: Customer) => avatar.sceneNpc!.node.container!;
/**
 * CustomerBubble names its root after its asset, so whatever is neither figure nor shadow is the
 * bubble; undefined means that there is none.
 */
const bubbleIn = (view: GComponent) => view.children.find(({ name }) => name !== 'model' && name !== 'shadow');
/**
 * Throws when there is no bubble, so a tap also proves that one was shown.
 */
const tap = (view: GComponent) => bubbleIn(view)!.displayObject.event(Event.CLICK, new Event());

beforeEach(() => {
  vi.spyOn(loader, 'getRes').mockReturnValue({ file: walker(), texture: null });
  openPark({ _SSDScene: { Building: [{ type: BuildingType.gate, level: 1 }] } });
});

afterEach(() => vi.restoreAllMocks());

it('a cheer ends in coins, also for who leaves the screen, and one tap takes them', () => {
  // A buff of 1 doubles the coins, since the bubble multiplies by 1 + buff.
  collectionBuffSlot.fill({ getBuffByType: () => 1 });
  const [seen, gone] = [someone(Happy), someone(Happy)];
  expect(bubbleIn(viewOf(seen))!.touchable).toBe(false);
  // Far off the screen the view goes, and its cheering bubble turns the mood to HappyAfter as it
  // is disposed of. The other visitor is still cheering after the same half second.
  gone.x = 9000;
  pass(0.5);
  expect([seen.emotion, gone.emotion]).toEqual([Happy, HappyAfter]);
  pass(2);
  expect(seen.emotion).toBe(HappyAfter);
  tap(viewOf(seen));
  expect([seen.emotion, bubbleIn(viewOf(seen))]).toEqual([Faceless, undefined]);
  const { min, max } = Cfg.CustomerCfg.happyCustomerReward.num;
  const [{ num: coins }] = PendingCredits.all;
  // The lower bound is rounded down because the reward is: if the least amount were 10.3, doubling
  // would give 20.6 and 20 would be booked. The upper bound needs no rounding.
  expect(coins).toBeGreaterThanOrEqual(Math.floor(2 * ItemBag.me.goldCoinPartToNum(min)));
  expect(coins).toBeLessThanOrEqual(2 * ItemBag.me.goldCoinPartToNum(max));
});

it.each([
  ['diamonds', Adv],
  ['an item', Item],
])('whoever brings %s keeps them until they are paid, and gives them after leaving, too', (_, emotion) => {
  // Item reads its reward from this entry; Adv takes its own from the configuration and ignores
  // it.
  const entry = Cfg.CustomerCfg.itemCustomerCfgs[1];
  const offers: ((isPaid: boolean) => void)[] = [];
  const count = vi.fn();
  randomEventSlot.fill({
    // Keeps the answer instead of paying, so `offers` holds one callback for each tap, in order.
    offerReward: (_reward, done) => void offers.push(done),
    countDiamondVisitor: count,
    countItemVisitor: count,
  } as Partial<RandomEvents> as RandomEvents);
  const guest = someone(emotion, entry);
  tap(viewOf(guest));
  // Turned down: the mood stays and nothing is counted, so the same bubble can be tapped again.
  offers[0](false);
  expect([guest.emotion, count.mock.calls.length]).toEqual([emotion, 0]);
  tap(viewOf(guest));
  offers[1](true);
  expect([guest.emotion, count.mock.calls.length]).toEqual([Faceless, 1]);

  const leaver = someone(emotion, entry);
  tap(viewOf(leaver));
  // The visitor goes while the offer is open, and the next one gets the same Customer object with
  // another npc. The late payment must count, yet leave the newcomer's mood alone. Without `next
  // === leaver` the test would not show that.
  Npc.destroy(leaver.npc);
  const next = someone(emotion, entry);
  offers[2](true);
  expect([next === leaver, next.emotion, count.mock.calls.length]).toEqual([true, emotion, 2]);
});

it('what can be read is never mirrored', () => {
  const guest = someone(Adv);
  guest.avatar.scaleX = -1;
  // The bubble is inside the view, so -1 times -1 gives 1 and it reads the right way round.
  expect([viewOf(guest).scaleX, bubbleIn(viewOf(guest))!.scaleX]).toEqual([-1, -1]);
});

it('screens that hide those who walk in the park hide newcomers, too', () => {
  const early = someone(Faceless);
  const wish = { dlgName: 'any', state: ParkVisibleLevel.parkScene };
  ParkVisibleController.me.pushState(wish);
  // Created after the change was announced, so its view has to ask for the current visibility by
  // itself.
  const late = someone(Faceless);
  expect([viewOf(early).visible, viewOf(late).visible]).toEqual([false, false]);
  ParkVisibleController.me.removeState(wish.dlgName);
  expect([viewOf(early).visible, viewOf(late).visible]).toEqual([true, true]);
});

it('a crying child is led home, also when its page has gone by then', () => {
  const event = { id: 1, rewardID: 2, rewardNum: 3, title: '', content: '', contentSave: '' };
  const events: RandomEvent[] = [];
  const closes: (() => void)[] = [];
  const save = vi.fn();
  randomEventSlot.fill({
    randomEvents: () => events,
    showReward: (_event, closed) => void closes.push(closed),
    saveCryingChild: save,
  } as Partial<RandomEvents> as RandomEvents);
  const nodes = [1, 2].map(() => VornPark.me.buildNode.createChild('child'));
  const children = nodes.map((node) => node.addComponent(CustomerCryScene));
  // No event is waiting yet, so this tap opens no page.
  tap(nodes[0].container!);
  expect(closes).toEqual([]);
  events.push(event);
  for (const { container } of nodes) tap(container!);
  // The second child goes before its page is closed; closing must then skip the disposal but still
  // save, which makes two saves for two children.
  nodes[1].dispose();
  for (const close of closes) close();
  expect([save.mock.calls.length, children.map(({ isDisposed }) => isDisposed)]).toEqual([2, [true, true]]);
});
