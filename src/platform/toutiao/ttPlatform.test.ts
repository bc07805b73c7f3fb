import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { frameClock } from '../../foundation/FrameClock';
import { GObject } from '../../kit/GObject';
import { Platform } from '../Platform';
import { Script } from '../standins/Director';
import { pass, quiet, startOn } from '../standins/fixture';
import { StandinToutiao } from '../standins/StandinToutiao';
import type { ttPlatform } from './ttPlatform';

const script = new Script();
const host = new StandinToutiao('tt', script, { code: 'the code' });
// Has to come before Platform.inst is read, as it puts the host on globalThis and initialises the
// platform.
startOn({ wx: host, tt: host });
const platform = Platform.inst as ttPlatform;

beforeAll(() => {
  quiet();
  // Hooks up onShow and onHide, through which host.tellVisible reaches the sharer in the tests
  // below.
  platform.initAsyn();
});

// Needed before each test, because restoreAllMocks also gives the console its voice back.
beforeEach(quiet);

afterEach(() => {
  vi.restoreAllMocks();
  host.manners.reportsShares = undefined;
  // Ends set by one case would otherwise decide the next one, too.
  for (const matter of Object.keys(script.ends)) Reflect.deleteProperty(script.ends, matter);
});

it('logs in with both codes, and asks a player without a login for one once', async () => {
  const answers: unknown[] = [];
  platform.login(null, (answer) => answers.push(answer));
  await pass(0.1);
  expect([platform.codeapi.api, answers]).toEqual(['tt/code', [{ Code: 'the code', AnoCode: 'anonymous the code' }]]);
  // The login brought a code, so the player isn't anonymous and this is refused without asking the
  // host.
  platform.forceLogin();
  expect(script.asked.length).toBe(1);
  host.manners.code = '';
  platform.login(null, (answer) => answers.push(answer));
  await pass(0.1);
  expect(answers[1]).toEqual({ Code: '', AnoCode: 'anonymous ' });
  // Without a code the first call gets through and the second is stopped by _firstLogin: two plain
  // logins and one forced make three.
  platform.forceLogin();
  platform.forceLogin();
  expect(script.asked.length).toBe(3);
});

it('answers questions that it cannot ask', () => {
  const func = vi.fn();
  platform.showSystemMessage('m', null, null, null, null, func);
  expect(func).toHaveBeenCalledExactlyOnceWith(false);
});

it('lays banners of one size over the foot of the screen', async () => {
  const banner = platform.createBannerAd({ user: null, id: 'unit' })!;
  banner.show();
  const [{ style }] = host.banners;
  // The left edge centres the banner: 107.5 is (375 - 160) / 2.
  expect([style.left, style.width, style.top]).toEqual([107.5, 160, expect.closeTo(576.955, 3)]);
  // The banner hasn't loaded yet, so the show is only remembered until time passes.
  expect(host.banners[0].shown).toBe(false);
  await pass(0.2);
  expect(host.banners[0].shown).toBe(true);
});

describe('A share', () => {
  // The last two columns are the verdict and the seconds away. Where the host reports, there is no
  // shareDur; where it is silent, 4.6 passes the limit of three seconds and 0.7 doesn't.
  it.each<[string, boolean, Script['ends'], boolean, number | undefined]>([
    ['that the host calls sent', true, {}, true, undefined],
    ['that the host calls failed', true, { share: 'back' }, false, undefined],
    ['that is cancelled', true, { share: 'cancelled' }, false, undefined],
    ['of which the host says nothing', false, {}, true, 4.6],
    ['of a player who is back at once', false, { share: 'back' }, false, 0.7],
  ])('%s', async (_, reportsShares, ends, success, away) => {
    host.manners.reportsShares = reportsShares;
    Object.assign(script.ends, ends);
    const done = vi.fn();
    platform.sharer.do({ msg: 'card', imgUrl: '' }).then(done);
    await pass(9);
    expect(done).toHaveBeenCalledTimes(1);
    const [got, result] = done.mock.calls[0];
    expect([got, result?.shareDur && Math.round(result.shareDur * 10) / 10]).toEqual([success, away]);
  });

  // Twenty seconds away pass the limit of three and two don't, but the host's own success makes
  // even two count.
  it.each([
    ['the host calls it sent soon after a short one', 2, true, true],
    ['the host says nothing after a long one', 20, false, true],
    ['the host says nothing after a short one', 2, false, false],
  ])('counts after a return when %s', async (_, away, isTold, success) => {
    const send = vi.spyOn(host, 'shareAppMessage').mockImplementation(() => {});
    const done = vi.fn();
    platform.sharer.do({ msg: 'card', imgUrl: '' }).then(done);
    host.tellVisible(false);
    host.tellVisible(true);
    // No frame comes while the player is away; the first one afterwards is as long.
    frameClock.step(away * 1000);
    // Calls the success of the share that the mocked host has received, in place of the host.
    if (isTold) send.mock.calls[0][0].success?.({});
    await pass(1);
    expect(done).toHaveBeenCalledExactlyOnceWith(success, expect.anything());
  });

  it('fails when the player never leaves', async () => {
    vi.spyOn(host, 'shareAppMessage').mockImplementation(() => {});
    const done = vi.fn();
    platform.sharer.do({ msg: 'card', imgUrl: '' }).then(done);
    // Just past the three seconds after which ttSharer gives up. No onHide comes to stop that
    // timer, and the shareDur of 3 is its constant, not a measured time.
    await pass(3.1);
    expect(done).toHaveBeenCalledExactlyOnceWith(false, expect.objectContaining({ shareDur: 3, simulate: true }));
  });
});

it('asks for the profile when a control is tapped, and takes a no for one without a name', async () => {
  const bind = new GObject();
  const onTap = vi.fn();
  platform.piBtn.createUserButton({ bind, onTap });
  // The profile is asked for only now. A refusal delivers an empty one, so ready becomes true
  // while the name stays empty.
  bind.displayObject.event('click');
  await pass(0.1);
  expect([platform.playerInfo.ready, platform.playerInfo.nickName]).toEqual([true, '']);
  expect(onTap).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ gender: 0 }), true);
});

it('films the game, and shares the film', async () => {
  const films: unknown[] = [];
  vi.spyOn(host, 'getGameRecorderManager').mockReturnValue(host.getGameRecorderManager());
  platform.startRecorder(10, false, (path) => films.push(path));
  platform.stopRecorder();
  platform.shareVideo('standin.mp4', null, 'title', (success) => films.push(success));
  await pass(0.1);
  expect(films).toEqual(['standin.mp4', true]);
});
