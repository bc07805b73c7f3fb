import { afterEach, expect, it, vi } from 'vitest';
import { newDevice } from '../link/fixture';
import { RemoteStorage } from '../link/store/RemoteStorage';
import { type RoleData, saveCountOf } from '../link/store/roleData';
import { StorageEntry } from '../link/store/StorageEntry';
import { flyPlainly, openHome } from '../park/home/fixture';
import { GeneralRewardDlg } from '../park/home/GeneralRewardDlg';
import { ItemFly } from '../park/home/ItemFly';
import { pass } from '../ui/fixture';
import { book } from './booking';
import { ItemBag } from './items/ItemBag';
import { RpcServer } from './records/RpcServer';
import { RewardType, RewardVO } from './rewards';
import { TableServer } from './tables/TableServer';

const { MoneyId: coin, MoneyBagId: part, InviteLetter: letter } = ItemBag;
const vorn = 10011;

afterEach(() => vi.restoreAllMocks());

/** What this device would go on from. */
function kept(): RoleData {
  const [first, second] = [RemoteStorage.cacheKey, `${RemoteStorage.cacheKey}_2`].map((key) =>
    StorageEntry.local.getValue<RoleData>(key),
  );
  return saveCountOf(first) > saveCountOf(second) ? first : second;
}

const fossil = () => TableServer.vornTable.getVorn(vorn)!.parts[0].id;
const show = (id: number, num: number, type: RewardType = RewardType.Item) =>
  GeneralRewardDlg.show(book({ gain: [new RewardVO(id, num, type)] }));

it.each<[string, () => void, () => number]>([
  [
    'coins that fly',
    () => void ItemFly.flyGain(book({ gain: [RewardVO.item(coin, 10)] })[0], { x: 300, y: 900 }),
    () => ItemBag.me.getItemNum(coin) / 10,
  ],
  ['a bag of coins', () => show(part, 3), () => ItemBag.me.getItemNum(coin) / ItemBag.me.goldCoinPartToNum(3)],
  ['a letter', () => show(letter, 1), () => ItemBag.me.getItemNum(letter)],
  ['a fossil', () => show(fossil(), 1, RewardType.Fossil), () => RpcServer.vornData.getFossilNum(fossil())],
  ['a vorn', () => show(vorn, 1, RewardType.Vorn), () => RpcServer.vornData.getVornNum()],
])('whenever the game dies, %s: either still to be claimed or the player’s, and never both', (_, pay, count) => {
  openHome();
  newDevice();
  flyPlainly(3);
  const deaths = new Set<RoleData>();
  StorageEntry.remote._SaveData();
  pay();
  // Some book the claim before they pay, some after it.
  StorageEntry.remote.setValue('Claimed', true);
  for (let tenth = 0; tenth < 50; tenth += 1) {
    deaths.add(kept());
    pass(0.1);
  }
  const outcomes = [...deaths].map((role) => {
    openHome(role);
    return `${Boolean(role.Claimed)} ${count()}`;
  });
  expect([...new Set(outcomes)]).toEqual(['false 0', 'true 1']);
});
