import { beforeEach, expect, it, vi } from 'vitest';
import { book, credit } from './booking';
import { logIn } from './fixture';
import { ItemBag } from './items/ItemBag';
import { PendingCredits } from './PendingCredits';
import { RpcServer } from './records/RpcServer';
import { RewardVO } from './rewards';

const { MoneyId: coin, MoneyBagId: part, DiamondId: diamond, PowerId: stamina, VornPackage: pack } = ItemBag;
const held = () => [coin, diamond].map((id) => ItemBag.me.getItemNum(id));

beforeEach(() => {
  logIn();
  ItemBag.me.addItem(coin, 1000);
  ItemBag.me.addItem(diamond, 5);
});

it.each([
  ['a price in several things', [coin, 400], [diamond, 5], [600, 0]],
  ['a bag of coins as its worth', [part, 1], [diamond, 0], [-1, 5]],
  ['nothing while one of them is missing', [coin, 400], [diamond, 6], null],
  ['nothing for stamina that nobody has', [coin, 400], [stamina, 99], null],
])('takes %s', (_, first, second, left) => {
  const mark = vi.fn();
  const before = held();
  const worth = ItemBag.me.goldCoinPartToNum(1);
  const receipt = book({ pay: [first, second].map(([id, num]) => ({ id, num })), mark });
  const expected = left?.map((num) => (num < 0 ? before[0] - worth : num)) ?? before;
  expect([held(), mark.mock.calls.length, receipt !== null]).toEqual([expected, left ? 1 : 0, left !== null]);
});

it('gives what came out of a bag or a pack, once, and not before it was shown', () => {
  const worth = ItemBag.me.goldCoinPartToNum(2);
  const receipt = book({ gain: [RewardVO.item(part, 2), RewardVO.item(pack, 2)] });
  const owned = () => [ItemBag.me.getItemNum(coin), RpcServer.vornData.getVornNum(), PendingCredits.all.length];
  expect(receipt.map(({ id, number, place }) => [id, number, place])).toEqual([
    [coin, worth, 0],
    [10011, 2, 1],
  ]);
  expect(owned()).toEqual([1000, 0, 2]);
  credit(receipt);
  credit(receipt);
  expect(owned()).toEqual([1000 + worth, 2, 0]);
});
