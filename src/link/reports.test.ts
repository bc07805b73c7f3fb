/*
 * Checks what the game reports to its server: launches, steps of the start, clicks and shares.
 * Each test calls Stat or ShareUtil and then compares the decoded parameters that FakeServer has
 * noted in `asked`. The login data set before each test supplies the "open" id found in reports
 * and shared cards. For shares the platform's sharer is replaced: it keeps the card in `cards` and
 * answers with whatever `verdict` holds at that moment.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppSetting, DebugLevel } from '../foundation/AppSetting';
import { replaceCfg } from '../foundation/Cfg';
import { Promise5T2 } from '../foundation/Promise5';
import { toAny } from '../foundation/values';
import type { LaunchInfo } from '../platform/host';
import { Platform } from '../platform/Platform';
import type { ShareInfo, ShareResult } from '../platform/Sharer';
import { BGAsk } from './BGAsk';
import { FakeServer, listenToConsole, pass } from './fixture';
import { ShareUtil } from './ShareUtil';
import { Stat, startupCompleteKey } from './Stat';
import { launchSlot } from './services';
import { RemoteStorage } from './store/RemoteStorage';
import { StorageEntry } from './store/StorageEntry';
import { VersionCheck } from './VersionCheck';

let server: FakeServer;

beforeEach(() => {
  listenToConsole();
  server = new FakeServer();
  BGAsk.loginData.Set('code', 'key', 'unique', 'open');
});

// Slot, config, debug level, GM flag and the global `wx` are shared by the whole program, so a
// value left here would change the tests that follow.
afterEach(() => {
  server.close();
  launchSlot.fill(null);
  replaceCfg(null);
  AppSetting.innerDebugLevel = DebugLevel._Auto;
  AppSetting.onlineGm = false;
  toAny(globalThis).wx = undefined;
  vi.restoreAllMocks();
});

/** The one request that was sent. */
function sent(): Record<string, unknown> | undefined {
  // The count is checked on each call, so a test that reads the report also proves that nothing
  // else was sent.
  expect(server.asked).toHaveLength(1);
  return server.asked[0].pars;
}

describe('the launch report', () => {
  const info = (query: object, more: object = {}) => ({ scene: 7, query, ...more }) as LaunchInfo;

  it('says how the player came, under names of its own', () => {
    const query = { openid: 'friend', card_id: '12', card_func: 'inviteNew', UserKey: 'x' };
    Stat.gameLaunch('appLaunch', info(query, { referrerInfo: { appId: 'app', extraData: { a: 1 } } }));
    // The text "12" arrives as the number 12, and `kmsource` joins the extra data because this is
    // an appLaunch; an appShow would leave it as it came.
    expect(sent()).toMatchObject({
      OpenId: 'open',
      Event: 'appLaunch',
      Scene: 7,
      SrcAppID: 'app',
      ExtraData: { a: 1, kmsource: 'laya' },
      ShareOpenID: 'friend',
      ShareCardID: 12,
      SDK: 'laya',
      IMEI: '',
    });
    expect(sent()).not.toHaveProperty('UserKey');
    // The link had no voucher, so the field is undefined in the report and JSON drops it on the
    // way.
    expect(sent()).not.toHaveProperty('VoucherID');
  });

  // In the first row "%3A" becomes ":", and the split at "_" gives "ID:app" and "Data:text".
  // "nothing" has no colon and is ignored as a whole. "constructor:1" is well formed but holds
  // neither ID nor Data, so both stay null.
  it.each([
    ['ID%3Aapp_Data%3Atext', 'app', 'text'],
    ['ID:app', 'app', null],
    ['nothing', null, null],
    ['constructor:1', null, null],
  ])('reads the scene "%s"', (scene, SrcAppID, ExtraData) => {
    Stat.gameLaunch('appShow', info({ scene }));
    expect(sent()).toMatchObject({ SrcAppID, ExtraData });
  });

  it('brings what the server knows of the player', () => {
    const launched = vi.fn();
    launchSlot.fill({ launched });
    // GM 1 switches `onlineGm` on, a grade of "none" ends as city level 2, and MID is handed to
    // whoever fills the launch slot.
    server.replies['wx/launch'] = { CityGrade: 'none', MID: 5, GM: 1 };
    Stat.gameLaunch('appShow', info({}));
    expect([Platform.inst.playerInfo.cityLevel, AppSetting.onlineGm]).toEqual([2, true]);
    expect(launched).toHaveBeenCalledExactlyOnceWith(5);
  });
});

it('reports the steps of the start until all have been reported once', () => {
  const answers: unknown[] = [];
  const step = () => Stat.start('Login').then(({ success }) => answers.push(success));
  step();
  step();
  // Once this key is stored, a step answers false and sends nothing: three steps, but two
  // requests.
  Platform.inst.setLocalStorage(startupCompleteKey, true);
  step();
  expect(answers).toEqual([true, true, false]);
  expect(server.asked[0].pars).toEqual({ UserID: expect.stringMatching(/^id_[a-z\d]+_\d+$/), State: 'Login' });
  // Both requests must be equal, so the made-up UserID has to stay the same from step to step.
  expect(server.asked.map(({ pars }) => pars)).toEqual(Array(2).fill(server.asked[0].pars));
});

it('sends clicks only where the server wants them', () => {
  const wanted = vi.spyOn(VersionCheck, 'reportSwitch', 'get');
  // Off comes first, then on; the single request found below can only stem from the second round.
  for (const track of [false, true]) {
    wanted.mockReturnValue({ track, settle: false, adv: false, share: false, err: true });
    Stat.track('MissionBtn');
  }
  expect(sent()).toEqual({ TrackName: 'MissionBtn' });
});

describe('a share', () => {
  const pools = {
    1: [{ id: 5, title: 'title', image: 'a.png', reviewTitle: 'tame', appendExtra: { card_voucher_id: 9 } }],
    2: [{ id: 6, title: 'title', image: 'https://web/a.png' }],
  };
  let cards: ShareInfo[];
  let verdict: [boolean, ShareResult | undefined];

  beforeEach(() => {
    StorageEntry.remote = new RemoteStorage();
    StorageEntry.remote.init(StorageEntry.local, { __save_count: 1 }, null);
    // Drops whatever the setup has asked so far, so that `asked` holds only what the shares send.
    // The array is emptied in place because the field is readonly.
    server.asked.length = 0;
    cards = [];
    verdict = [true, undefined];
    replaceCfg({ ShareCards: { pools } as never });
    vi.spyOn(VersionCheck, 'reportSwitch', 'get').mockReturnValue({ share: true } as never);
    vi.spyOn(Platform.inst.sharer, 'do').mockImplementation((card) => {
      // `verdict` is read when a card is shared, so a test may change it between two shares.
      cards.push(card);
      return new Promise5T2((answer) => answer(...verdict));
    });
  });

  // At review level a card shows its `reviewTitle` if it has one; the card of group 2 has none and
  // keeps its title. A full web address is used unchanged. Group 3 has no pool and falls back to a
  // built-in picture.
  it.each([
    [1, DebugLevel.Release, 'title', /a\.png$/],
    [1, DebugLevel.Review, 'tame', /a\.png$/],
    [2, DebugLevel.Review, 'title', /^https:\/\/web\/a\.png$/],
    [3, DebugLevel.Release, expect.any(String), /shareImg\/1\.png$/],
  ])('of group %i at level %i shows its card', (group, level, msg, imgUrl) => {
    AppSetting.innerDebugLevel = level;
    ShareUtil.share(group, 'inviteNew');
    expect(cards).toEqual([expect.objectContaining({ msg, imgUrl: expect.stringMatching(imgUrl) })]);
  });

  it('names the player, the card and the function, is counted and reported', () => {
    // The count is static and may already hold shares of earlier tests, so only the difference is
    // compared.
    const before = ShareUtil.sharedCount;
    const callback = vi.fn();
    ShareUtil.share(1, 'inviteNew', null, callback, { card_func: 'other' });
    verdict = [false, { shareDur: 2 }];
    ShareUtil.share(1, 'inviteNew', null, callback);
    // Extra data wins over the function's name on the card, while the report below still says
    // "inviteNew".
    expect(cards[0].userData).toEqual({ openid: 'open', card_id: 5, card_func: 'other' });
    expect(callback.mock.calls).toEqual([
      [true, {}],
      [false, { shareDur: 2 }],
    ]);
    // Two shares, but only the one that succeeded counts.
    expect(ShareUtil.sharedCount - before).toBe(1);
    expect(ShareUtil.everShared).toBe(true);
    // Without a result the duration is reported as 0. The failed share carries "unknown" although
    // it was called with "inviteNew" as well.
    expect(server.asked.map(({ pars }) => pars)).toEqual([
      { ShareCardID: 5, ShareFunc: 'inviteNew', ShareSuccess: true, VoucherID: 9, ShareDur: 0 },
      { ShareCardID: 5, ShareFunc: 'unknown', ShareSuccess: false, VoucherID: 9, ShareDur: 2 },
    ]);
  });

  it('with a ticket is asked about at the host first, but not when the game itself has decided', () => {
    // This host answers at once and builds its data from the ticket, so "of ticket" proves which
    // ticket it was asked about.
    toAny(globalThis).wx = {
      getShareInfo: ({ shareTicket, success }: { shareTicket: string; success: (info: object) => void }) =>
        success({ encryptedData: `of ${shareTicket}`, iv: 'iv' }),
    };
    for (const ticket of ['ticket', 'simulate']) {
      verdict = [true, { shareTickets: [ticket], simulate: ticket === 'simulate' }];
      ShareUtil.share(1, 'inviteNew');
    }
    const reports = server.asked.map(({ pars }) => [pars!.ShareTickets, pars!.EncryptedData, pars!.Simulate]);
    // With `simulate` set the ticket and the host's data are left out of the report, hence the two
    // undefined values.
    expect(reports).toEqual([
      [['ticket'], 'of ticket', false],
      [undefined, undefined, true],
    ]);
  });

  it.each([
    ['stays silent', () => {}],
    [
      'breaks',
      () => {
        throw new Error('not here');
      },
    ],
  ])('counts also when the host %s about its ticket', (_, getShareInfo) => {
    toAny(globalThis).wx = { getShareInfo };
    verdict = [true, { shareTickets: ['ticket'] }];
    const callback = vi.fn();
    ShareUtil.share(1, 'inviteNew', null, callback);
    // Long enough for the wait for a silent host to run out; a host that throws must lead to the
    // same end.
    pass(11);
    // The caller hears exactly once, with the sharer's own result.
    expect(callback.mock.calls).toEqual([[true, verdict[1]]]);
  });
});
