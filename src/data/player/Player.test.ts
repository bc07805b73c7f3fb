/*
 * Checks popularity, the host's profile, login and the reset against a logged-in fixture player.
 * The last test restores the real request path and lets a fake server answer, then runs login,
 * error reporting and reset in that order, each building on the one before.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { AppSetting } from '../../foundation/AppSetting';
import { noticeSlot } from '../../foundation/notices';
import { xlaya } from '../../foundation/xlaya';
import { BGAsk } from '../../link/BGAsk';
import { FakeServer, listenToConsole, pass } from '../../link/fixture';
import { Stat } from '../../link/Stat';
import { StorageEntry } from '../../link/store/StorageEntry';
import { logIn } from '../fixture';
import { ItemBag } from '../items/ItemBag';
import { TableServer } from '../tables/TableServer';
import { Player } from './Player';

afterEach(() => vi.restoreAllMocks());

it('popularity comes from vorns that are seen, and from those lit in the book', () => {
  // Only the first entry counts, once for each of its num of 2; the one with where 4 adds nothing.
  const vorns = [
    { id: 10011, num: 2, where: 2 },
    { id: 10012, num: 1, where: 4 },
  ];
  const Building = [{ type: 1 }, { type: 2, vorn: { type: 1, vorns } }];
  // Only 10013 adds its lighten popularity: 10014 is not lit, and 5 is lit but must add 0 rather
  // than throw.
  const VornLighten = { 10013: true, 10014: false, 5: true };
  logIn({ _SSDScene: { Building }, VornLighten }, { InitCfg: { initPopular: 100, NewPlayerReward: [] } });
  const [seen, lit] = [10011, 10013].map((id) => TableServer.vornTable.getVorn(id)!);
  expect(Player.popular).toBe(100 + 2 * seen.popularity + lit.lightenPopularity);
});

it('the host’s profile is kept and told to the server', () => {
  logIn();
  const upload = vi.spyOn(Stat, 'uploadUserInfo');
  const profile = { gender: 2, nickName: '小沃', avatarUrl: 'face' };
  Player._RefreshUserWxInfo(profile);
  // A missing profile returns early, so the values above stay and nothing more is uploaded.
  Player._RefreshUserWxInfo(null);
  expect([Player.gender, Player.nickName, Player.avatarUrl]).toEqual([2, '小沃', 'face']);
  expect(upload.mock.calls).toEqual([[profile]]);
});

it('logs in, reports errors from then on, and can begin anew', () => {
  const written = listenToConsole();
  logIn();
  vi.mocked(BGAsk.req).mockRestore();
  // With the login data emptied, the ids checked below have to come from the server's reply.
  BGAsk.loginData.Clear();
  const server = new FakeServer();
  const ClientData = { desktop: true };
  server.replies['wx/code'] = { UserKey: 'key', UniqueID: 'unique', Openid: 'open', ClientData };
  const [ready, log] = [vi.fn(), vi.spyOn(Stat, 'log')];
  Player.login(null, ready);
  expect([Player.openID, Player.uniqueID, ready.mock.calls.length]).toEqual(['open', 'unique', 1]);
  expect(StorageEntry.remote.roleData).toMatchObject(ClientData);
  xlaya.error('[G_ERR]', 'somewhere');
  const line = `[${AppSetting.version}|0] [G_ERR] somewhere`;
  expect(log).toHaveBeenCalledWith(line);
  expect(written()).toContain(line);

  const tips: string[] = [];
  const tip = (text: string) => tips.push(text);
  noticeSlot.fill({ askOK: (_, done) => done(), infoTip: tip, littleTip: tip });
  Player.clearAsNewPlayer();
  expect(server.asked.at(-1)).toMatchObject({ path: 'wx/inside/clearRecords', openid: 'open' });
  // The server's success tip comes first because the reply is handled before the rpc call returns.
  expect(tips).toEqual(['清理所有数据，变成新玩家。\n重启动游戏后生效', '数据已清空，请及时重启']);
  // From here on the list shows only requests made after the reset, and the coins added next must
  // cause none.
  server.asked.length = 0;
  ItemBag.me.addItem(ItemBag.MoneyId, 5);
  pass(60);
  StorageEntry.remote._SaveData();
  expect([server.paths, StorageEntry.local.getValue('__remote_cache0', null)]).toEqual([[], null]);
  expect(BGAsk.loginData.SyncFromStorage()).toBe(false);
  server.close();
  // The error writer is shared by the whole program, so the one that login set is taken out again.
  xlaya.write_error = null;
});
