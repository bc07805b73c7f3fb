/*
 * Runs the item bag on real game records, from adding and paying to saving, migrating and item
 * effects. A fresh login comes before each test, with the worth of a money bag part fixed so that
 * coin sums can be worked out by hand. Tests change the bag, then read it through `stacks` or as
 * role data through `saved`; handing `savedPlayer()` back to `start` plays the next login.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { frameClock } from '../../foundation/FrameClock';
import { setRandomSource } from '../../foundation/random';
import { RemoteStorage } from '../../link/store/RemoteStorage';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { logIn, savedPlayer } from '../fixture';
import { RpcServer } from '../records/RpcServer';
import { parkTargetSlot, shopSlot } from '../services';
import { TableServer } from '../tables/TableServer';
import { Item } from './Item';
import { ItemBag } from './ItemBag';
import { ItemUse, itemUseRetType } from './ItemUse';

const { MoneyId: coin, DiamondId: diamond, MoneyBagId: part, InviteLetter: letter, PowerId: stamina } = ItemBag;

/** A part of a money bag is worth 100 coins at level 0, and 10 more for each level squared. */
const MoneyStorageCfg = { moneyBag: { a: 10, b: 100 }, gateIncome: { m: 0, a: 0, b: 0, c: 0 } };

/**
 * Sections are spread over the tables whole, so `MoneyStorageCfg` replaces its namesake entirely
 * and has to bring `gateIncome` along.
 */
const start = (roleData = {}) => void logIn(roleData, { MoneyStorageCfg });
/** Everything in the bag: numbers by id. */
const stacks = () => {
  // `traverse` skips stacks of zero or less, so an overdrawn stack is missing here though it may
  // still be saved.
  const all: Record<number, number> = {};
  ItemBag.me.traverse(({ id, num }) => {
    all[id] = num;
  });
  return all;
};
const saved = () => savedPlayer()._pr_itembag;

beforeEach(() => start());
afterEach(() => vi.restoreAllMocks());

describe('the bag', () => {
  // Changes apply in order. Two parts taken away are -200 coins, so 500 becomes 300. Letters go 3,
  // then -2, which `getItem` hides; the next 4 therefore replaces the stack instead of making it
  // 2.
  it.each<[string, [number, number?][], Record<number, number>]>([
    ['adds one without a number', [[coin], [coin, Number.NaN]], { [coin]: 2 }],
    ['turns parts into coins', [[part, 2.5]], { [coin]: 250 }],
    ['has a coin for the smallest part', [[part, 0.001]], { [coin]: 1 }],
    [
      'pays with parts as well',
      [
        [coin, 500],
        [part, -2],
      ],
      { [coin]: 300 },
    ],
    [
      'forgets what was overdrawn',
      [
        [letter, 3],
        [letter, -5],
        [letter, 4],
      ],
      { [letter]: 4 },
    ],
    ['keeps nothing that has an effect', [[stamina, 3]], {}],
    ['knows no unknown items', [[999, 3]], {}],
  ])('%s', (_, changes, expected) => {
    for (const [id, num] of changes) ItemBag.me.addItem(id, num);
    expect(stacks()).toEqual(expected);
  });

  it('gives back no more than it has', () => {
    const paid = vi.fn();
    for (const id of [coin, diamond, letter]) ItemBag.me.addItem(id, 3);
    // Without a number one coin goes, leaving 2. Taking 5 of 3 diamonds removes the stack, and 401
    // isn't held at all, yet each promise still resolves. The callbacks are counted without an
    // await, so `Promise5` has to call them synchronously.
    ItemBag.me.removeItem(coin).then(paid);
    ItemBag.me.removeItem(diamond, 5).then(paid);
    ItemBag.me.removeItem(401, 5).then(paid);
    ItemBag.me.clearItem(letter).then(paid);
    expect([stacks(), paid.mock.calls.length]).toEqual([{ [coin]: 2 }, 4]);
  });

  it('tells each change when it has happened', () => {
    const heard: string[] = [];
    for (const name of [ItemBag.Event_Add, ItemBag.Event_Del, ItemBag.Event_Num]) {
      // The listener reads the number during the event, so it hears the new value only if the
      // stack changes before the event goes out.
      ItemBag.me.on(name, null, (id: number) => heard.push(`${name} ${id}: ${ItemBag.me.getItemNum(id)}`));
    }
    vi.spyOn(NotifyMgr.me, 'invalidNode').mockImplementation((id) => void heard.push(`dot ${id}`));
    ItemBag.me.addItem(401, 3);
    ItemBag.me.removeItem(401, 2);
    // No diamonds are held, so this adds nothing to the list.
    ItemBag.me.removeItem(diamond, 2);
    expect(heard).toEqual(['Add 401: 3', 'Num 401: 3', `dot ${NotifyNodeID.collection}`, 'Del 401: 1', 'Num 401: 1']);
  });

  it('asks the shop when the player can’t pay', () => {
    const needItem = vi.fn();
    shopSlot.fill({ needItem });
    ItemBag.me.addItem(coin, 199);
    // Two parts cost 200 coins, one more than there are, and the shop is asked for coins, not
    // parts. The diamond check fails silently because `pop` is off.
    const can = [
      ItemBag.me.checkItem(coin, 199),
      ItemBag.me.checkItem(part, 2),
      ItemBag.me.checkItem(diamond, 1, false),
    ];
    expect([can, needItem.mock.calls]).toEqual([[true, false, false], [[coin]]]);
  });

  it('counts parts by the park level', () => {
    // At level 3 a part is worth 10 * 9 + 100 = 190 coins: two make 380, and 100 coins are 0.526
    // parts, rounded to 0.53. The floor of 0.2 parts lies at 38 coins, so 37 doesn't reach it.
    parkTargetSlot.fill({ parkLevel: () => 3 });
    const bag = ItemBag.me;
    expect([bag.goldCoinPartToNum(2), bag.coinNumToPart(100)]).toEqual([380, 0.53]);
    expect([0, 1, 37, 38, 190, 1_000_000].map((coins) => bag.getFlyCoinPart(coins))).toEqual([0, 0, 0, 0.2, 1, 5]);
  });
});

describe('what is saved', () => {
  it('is the same on the next day', () => {
    ItemBag.me.addItem(letter, 3);
    ItemBag.me.addItem(coin, 500);
    // With no diamonds held, this creates a stack of -2. It is saved and loaded again, but stays
    // hidden from `stacks`.
    ItemBag.me.addItem(diamond, -2);
    const items = [
      { id: coin, num: 500 },
      { id: diamond, num: -2 },
      { id: letter, num: 3 },
    ];
    expect(saved()).toEqual({ version: 1, items });
    start(savedPlayer());
    expect(stacks()).toEqual({ [coin]: 500, [letter]: 3 });
  });

  it('is still there when it holds more than can be counted', () => {
    // The running bag keeps 2e15; `serialize` caps the number when it is written, so the next
    // login finds 1e15.
    ItemBag.me.addItem(coin, 2e15);
    frameClock.step(16);
    start(savedPlayer());
    expect(stacks()).toEqual({ [coin]: 1e15 });
  });

  it('is written once a frame', () => {
    // This change already schedules the save, and the three below share its timer. The spy comes
    // after login, so the writes of the migration aren't counted.
    ItemBag.me.addItem(coin);
    const write = vi.spyOn(RemoteStorage.prototype, 'setValue');
    for (let change = 0; change < 3; change += 1) ItemBag.me.addItem(coin);
    expect(write).not.toHaveBeenCalled();
    for (let frame = 0; frame < 3; frame += 1) frameClock.step(16);
    expect(write.mock.calls.map(([key]) => key)).toEqual(['_pr_itembag']);
  });

  it('comes from the old record once', () => {
    vi.spyOn(console, 'log').mockImplementation(() => {});
    const Package = { Items: { 1: 500, 12: 3 } };
    start({ Package });
    expect(stacks()).toEqual({ [coin]: 500, [letter]: 3 });
    // With the coins spent, a second migration would show up as 500 coins again. The saved version
    // prevents it, while the old `Package` stays as it was.
    ItemBag.me.removeItem(coin, 500);
    start(savedPlayer());
    expect([stacks(), savedPlayer().Package]).toEqual([{ [letter]: 3 }, Package]);
  });
});

describe('an effect', () => {
  const use = (id: number, num: number) => {
    const used = vi.fn();
    ItemBag.me.getItemBase(id)!.use(num, null, used);
    return used.mock.calls[0];
  };

  it('says what came out, one entry for each id', () => {
    const before = RpcServer.powerData.curPower;
    expect(use(stamina, 5)).toEqual([[{ id: stamina, num: 5 }], itemUseRetType.power]);
    expect(RpcServer.powerData.curPower).toBe(before + 5);
    expect(use(ItemBag.VornPackage, 2)).toEqual([[{ id: 10011, num: 2 }], itemUseRetType.vorn]);
    expect(RpcServer.vornData.getVornNum()).toBe(2);
    // One roll for each relic: 0.99 picks 406, 0 picks 401, 0.99 picks 406 again. Entries keep the
    // order of first appearance, so 406 leads with 2.
    const dice = [0.99, 0, 0.99];
    setRandomSource(() => dice.shift()!);
    const relics = [
      { id: 406, num: 2 },
      { id: 401, num: 1 },
    ];
    expect(use(ItemBag.CollectionPackage, 3)).toEqual([relics, itemUseRetType.collection]);
    // Only the relics went into the bag; stamina and vorns went to their own records.
    expect(stacks()).toEqual({ 401: 1, 406: 2 });
  });

  it('is what coins have none of', () => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    // Coins have a row without an effect, which is reported. 999 has no row, so `useItem` stops
    // before it gets to `ItemUse`.
    ItemUse.useItem(coin);
    ItemBag.me.useItem(999, 1);
    expect(error.mock.calls).toEqual([['invalidItem', coin]]);
  });
});

it('unknown items can be shown', () => {
  const { name, type, num } = Item.create(999);
  expect([name, type, num]).toEqual(['未知', 'unknow', 1]);
});

it('collectibles are the items of that type', () => {
  const ids = TableServer.collectionTable.getAllCollections().map(({ id }) => id);
  expect(ids).toEqual([401, 402, 403, 404, 405, 406]);
});
