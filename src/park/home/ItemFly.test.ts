/*
 * Checks that coins reach the bag exactly once, however their flight ends, and that the money bar
 * counts up ahead of the bag while icons land. Each test starts from a fresh home screen with a
 * plain flight set-up, moves time on with `pass`, and compares the bag, the bar's label and the
 * notes of unfinished flights in the remote storage.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { RewardVO } from '../../data/rewards';
import { Cfg } from '../../foundation/Cfg';
import { GameDataKey } from '../../foundation/storageKeys';
import { GComponent } from '../../kit/GComponent';
import { StorageEntry } from '../../link/store/StorageEntry';
import { SoundMgr } from '../../platform/SoundMgr';
import { pass } from '../../ui/fixture';
import { AnimMgr } from '../../walkers/AnimMgr';
import { flyPlainly, openHome } from './fixture';
import { ItemFly } from './ItemFly';
import type { MoneyBarDlg } from './MoneyBarDlg';

const { MoneyId: coin, DiamondId: diamond } = ItemBag;
const here = { x: 300, y: 900 };

let bar: MoneyBarDlg;
const held = (id = coin) => ItemBag.me.getItemNum(id);
const shown = (name = 'money') => Number(bar.GetButton(name)!.title);
const notes = () => StorageEntry.remote.getValue(GameDataKey.MissingItemOnFly, {});
/**
 * Puts notes into the storage as a run that ended in mid-flight would have left them.
 */
const leave = (left: unknown) => StorageEntry.remote.setValue(GameDataKey.MissingItemOnFly, left);

/** Coins that are the player's. */
const send = (num: number, parent?: GComponent) =>
  ItemFly.flyGain(book({ gain: [RewardVO.item(coin, num)] })[0], here, { parent });

beforeEach(() => {
  bar = openHome();
  flyPlainly(3);
});
afterEach(() => vi.restoreAllMocks());

describe('coins that fly', () => {
  it('count up as they land, and are the player’s at the end', () => {
    const steps: string[] = [];
    const note = () => steps.push(`${held()} ${shown()} ${Object.keys(notes()).length}`);
    const sounds = vi.spyOn(SoundMgr, 'playSound');
    const playID = send(10);
    // Ten coins on three icons make three each. The first two landings raise the bar to 3 and 6
    // while the bag stays at 0; the last one ends the flight, whose credit brings both to 10,
    // remainder included, and clears the note.
    for (const seconds of [0, 0.49, 0.04, 0.1]) {
      pass(seconds);
      note();
    }
    pass(0.1);
    note();
    expect(steps).toEqual(['0 0 1', '0 0 1', '0 3 1', '0 6 1', '10 10 0']);
    expect(ItemFly.isFlying(playID)).toBe(false);
    expect(sounds.mock.calls.filter(([sound]) => sound === Cfg.SoundCfg.moneyIncrease)).toHaveLength(3);
  });

  it('bend aside on their way and end on the coin of the bar', () => {
    ItemFly.flyCoin(10, here);
    const icon = bar.rootComponent.children.at(-1)!.asCom!.getChildAt(0)!;
    const way: { x: number; y: number }[] = [];
    for (let i = 0; i < 6; i += 1) {
      pass(0.1);
      way.push({ x: icon.x, y: icon.y });
    }
    const target = ItemFly.globalToLocal(bar.getMoneyPos());
    expect(way.at(-1)).toEqual({ x: target.x, y: target.y });
    // To the right of the straight line upwards.
    const middle = way[1];
    // The x that a straight flight would have at the icon's present height.
    const straight = here.x + ((target.x - here.x) * (middle.y - here.y)) / (target.y - here.y);
    expect(middle.x).toBeGreaterThan(straight + 5);
  });

  it('may be ended early', () => {
    const playID = send(10);
    // The first call ends the flight and credits it. The second finds no flyer with that id any
    // more, and 77 belongs to none, so neither adds anything.
    expect([ItemFly.destroy(playID), ItemFly.destroy(playID, true), ItemFly.destroy(77)]).toEqual([0, 0, 0]);
    expect([held(), notes()]).toEqual([10, {}]);
  });

  it('are credited when the screen that they fly over ends', () => {
    const screen = bar.rootComponent.addChild(new GComponent());
    send(10, screen);
    pass(0.2);
    screen.dispose();
    // A short step is enough, as no icon has to land. The five coins sent afterwards show that a
    // flyer whose root is disposed does not get in the way of the next flight.
    pass(0.02);
    expect(held()).toBe(10);
    send(5);
    pass(1);
    expect(held()).toBe(15);
  });

  it('are credited once, whatever those do who hear of it', () => {
    // Sends one more coin from within the end event, when the old flyer is already free but its
    // own ten are not yet credited. Hence 11 in the end.
    const flyOn = vi.fn(() => void send(1));
    const fail = vi.fn(() => {
      throw new Error('of a listener');
    });
    AnimMgr.me.once(AnimMgr.Event.ItemFlyEnd, null, flyOn);
    // The credit stands in a `finally`, so a listener that throws cannot keep it back.
    AnimMgr.me.once(AnimMgr.Event.ItemFlyEnd, null, fail);
    vi.spyOn(console, 'error').mockImplementation(() => {});
    send(10);
    pass(3);
    expect([flyOn.mock.calls.length, fail.mock.calls.length, held(), notes()]).toEqual([1, 1, 11, {}]);
  });

  it('are credited without any icon', () => {
    // Ten coins stay below the only floor, so no icon is made. `every` holds for an empty list,
    // and the first update ends the flight.
    Cfg.ItemFlyCfg.CoinFlyNum = [{ floor: 1000, num: 5 }];
    send(10);
    pass(0.02);
    expect(held()).toBe(10);
  });
});

it.each<[string, (landed: () => void) => number]>([
  ['coins for show', (landed) => ItemFly.flyCoin(10, here, null, landed)],
  ['popularity', (landed) => ItemFly.flyPopularIcon(10, here, null, landed)],
  ['thrown coins', (landed) => ItemFly.createThrowCoin(10, bar.getThrowArea(), null, landed)],
])('%s belong to nobody', (_, fly) => {
  const landed = vi.fn(() => expect(Object.keys(notes())).toEqual([]));
  const credit = vi.spyOn(ItemBag.me, 'addItem');
  fly(landed);
  expect(notes()).toEqual({});
  pass(1);
  expect([credit.mock.calls, landed.mock.calls.length]).toEqual([[], 1]);
});

it('thrown coins land all over their target, in silence', () => {
  const heard = vi.fn();
  for (const event of Object.values(AnimMgr.Event)) AnimMgr.me.on(event, null, heard);
  const area = bar.getThrowArea();
  flyPlainly(20);
  ItemFly.createThrowCoin(10, area);
  // Copied while they fly, since the end of the flight hands the icons back.
  const icons = bar.rootComponent.children.at(-1)!.asCom!.children.slice();
  pass(3);
  for (const event of Object.values(AnimMgr.Event)) AnimMgr.me.off(event, null, heard);
  const places = icons.map(({ x, y }) => [x - area.x, y - area.y]);
  expect(places.every(([x, y]) => x >= 0 && x < area.width && y >= 0 && y < area.height)).toBe(true);
  expect(new Set(places.map(String)).size).toBeGreaterThan(10);
  expect(heard).not.toHaveBeenCalled();
});

describe('what an earlier run has left flying', () => {
  it('is credited once, and what flies now is left alone', () => {
    leave({ 1: { id: coin, num: 10 }, 2: { id: diamond, num: 3 } });
    // Sending is enough to have the old notes paid; the 100 just booked stay out of the bag until
    // they land.
    send(100);
    expect([held(), held(diamond)]).toEqual([10, 3]);
    ItemFly.getMissingItem();
    expect([held(), Object.values(notes())]).toEqual([10, [{ id: coin, num: 100 }]]);
    pass(1);
    ItemFly.getMissingItem();
    expect([held(), notes()]).toEqual([110, {}]);
  });

  it('is nothing that a player can make up', () => {
    const left = [{ id: 999, num: 5 }, { id: 0, num: 5 }, { id: coin, num: -5 }, { id: coin, num: null }, { id: coin }];
    // The spread gives the array's members the keys 0 to 4. Of all these notes only the two
    // diamonds are paid, and the others are dropped rather than kept for a later try.
    leave({ ...left, 7: { id: coin, num: '5' }, 8: null, 9: { id: diamond, num: 2 } });
    ItemFly.getMissingItem();
    expect([held(), held(diamond), notes()]).toEqual([0, 2, {}]);
  });
});
