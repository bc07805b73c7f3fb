import { afterEach, expect, it, vi } from 'vitest';
import { book } from '../data/booking';
import { logIn, savedPlayer } from '../data/fixture';
import { ItemBag } from '../data/items/ItemBag';
import { RewardVO } from '../data/rewards';
import { GameDataKey } from '../foundation/storageKeys';
import { Stat } from '../link/Stat';
import { StorageEntry } from '../link/store/StorageEntry';
import { openHome } from '../park/home/fixture';
import { GeneralRewardDlg } from '../park/home/GeneralRewardDlg';
import { PlatformType } from '../platform/host';
import { Platform } from '../platform/Platform';
import { IdleVornGame } from './IdleVornGame';

afterEach(() => vi.restoreAllMocks());

const { MyMiniApp, Desktop } = GameDataKey;

it.each([
  { host: 'WX', scene: 1089, remembers: MyMiniApp },
  { host: 'WX', scene: 1001, remembers: MyMiniApp },
  { host: 'WX', scene: 1023, remembers: Desktop },
  { host: 'WX', scene: 1022, remembers: null },
  { host: 'TT', scene: 1022, remembers: MyMiniApp },
  { host: 'QQPro', scene: 1104, remembers: MyMiniApp },
  { host: 'QQPro', scene: 1023, remembers: Desktop },
] as const)('remembers how the player came: $host, $scene', ({ host, scene, remembers }) => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  const report = vi.spyOn(Stat, 'gameLaunch').mockImplementation(() => {});
  logIn();
  vi.spyOn(Platform, 'type', 'get').mockReturnValue(PlatformType[host]);
  const game = new IdleVornGame();
  game.processLaunchOrShow({ scene, query: {} }, true);
  expect(report).not.toHaveBeenCalled();
  game.processLaunchOrShow({ scene, query: {} }, false);
  expect(report).toHaveBeenCalledOnce();
  const known = [MyMiniApp, Desktop].filter((key) => StorageEntry.remote.getValue(key, false));
  expect(known).toEqual(remembers ? [remembers] : []);
});

it.each([
  ['hidden', (game: IdleVornGame) => game.onVisible(false)],
  ['left', (game: IdleVornGame) => game.onExit()],
])('keeps the reward that is being shown when the game is %s', (_, leave) => {
  openHome();
  GeneralRewardDlg.show(book({ gain: [RewardVO.item(ItemBag.InviteLetter, 2)] }));
  leave(new IdleVornGame());
  openHome(savedPlayer());
  expect(ItemBag.me.getItemNum(ItemBag.InviteLetter)).toBe(2);
});
