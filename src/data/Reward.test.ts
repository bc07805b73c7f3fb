import { expect, it } from 'vitest';
import { logIn } from './fixture';
import { ItemBag } from './items/ItemBag';
import { Reward } from './Reward';
import { RewardType } from './rewards';
import { TableServer } from './tables/TableServer';

it('looks up each kind of reward in its own table only', () => {
  logIn();
  const vorn = TableServer.vornTable.getVorn(10101)!;
  expect(Reward.icon({ id: ItemBag.DiamondId, type: RewardType.Item })).toBe(ItemBag.me.fetchItemBase(2).icon);
  expect(Reward.icon({ id: vorn.id, type: RewardType.Vorn })).toBe(vorn.merry);
  expect(Reward.icon({ id: vorn.id, type: RewardType.Fossil })).toBe('');
  expect(Reward.icon({ id: 987654, type: RewardType.Item })).toBe('UI/headtemp.png');
});
