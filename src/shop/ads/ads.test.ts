import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { logIn } from '../../data/fixture';
import { Cfg } from '../../foundation/Cfg';
import { Promise5 } from '../../foundation/Promise5';
import { BGAsk } from '../../link/BGAsk';
import type { BannerAd, BannerRequest } from '../../platform/ads';
import { wxVideoAd } from '../../platform/minigame/wxVideoAd';
import { Platform } from '../../platform/Platform';
import { SoundMgr } from '../../platform/SoundMgr';
import { VideoAd, VideoAdResult } from '../../platform/VideoAd';
import { pass } from '../../ui/fixture';
import { AdvMgr } from './AdvMgr';
import { BannerMgr } from './BannerMgr';
import { InterstitialMgr } from './InterstitialMgr';

const { Failed, Cancel, Success, Loading } = VideoAdResult;

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  logIn();
});
afterEach(() => vi.restoreAllMocks());

describe('rewarded videos', () => {
  /** The host plays until a test ends it. */
  let end: (result: VideoAdResult) => void;
  let isBanned: boolean;
  const played: string[] = [];
  const answers: VideoAdResult[] = [];
  const play = (func?: string) => AdvMgr.me.play(func).then((result) => answers.push(result));
  const reports = () =>
    vi.mocked(BGAsk.req).mock.calls.flatMap(([, pars]) => (pars?.Func ? `${pars.Func} ${pars.State}` : []));

  beforeEach(() => {
    played.length = answers.length = 0;
    isBanned = false;
    vi.spyOn(Platform.inst, 'createVideoAd').mockImplementation((done) => {
      end = done;
      const video = new VideoAd();
      vi.spyOn(video, 'play').mockImplementation((id) => played.push(id) > 0);
      vi.spyOn(video, 'banned', 'get').mockImplementation(() => isBanned);
      return video;
    });
  });

  it('come one at a time, and all are reported', () => {
    const music = [vi.spyOn(SoundMgr, 'pause'), vi.spyOn(SoundMgr, 'resume')];
    const heard = () => music.map((spy) => spy.mock.calls.length);
    play('Chisel');
    play('Chisel');
    expect([answers, heard()]).toEqual([[Loading], [1, 0]]);
    isBanned = true;
    end(Success);
    play();
    end(Cancel);
    expect([answers, heard(), reports()]).toEqual([
      [Loading, Success, Cancel],
      [2, 2],
      ['laya_Chisel 3', 'laya_default 2'],
    ]);
    expect([AdvMgr.me.playTimes, AdvMgr.me.getPlayTimes('Chisel'), AdvMgr.me.canPlay]).toEqual([1, 1, false]);
  });

  it('keep nobody waiting for one that never ends', () => {
    play();
    pass(29);
    play();
    pass(2);
    play();
    end(Success);
    expect(answers).toEqual([Loading, Success, Success]);
  });

  it('go on when a host has lost the end of one, which is paid with the next', async () => {
    const close: (() => void)[] = [];
    const film = {
      ...{ load: async () => {}, show: vi.fn(async () => {}), onError() {}, onLoad() {} },
      onClose: (listener: () => void) => close.push(listener),
    };
    vi.stubGlobal('wx', { createRewardedVideoAd: () => film });
    vi.mocked(Platform.inst.createVideoAd).mockImplementation((done) => new wxVideoAd(done));
    play();
    await vi.waitFor(() => expect(film.show).toHaveBeenCalledTimes(1));
    pass(31);
    play();
    await vi.waitFor(() => expect(film.show).toHaveBeenCalledTimes(2));
    for (const listener of close) listener();
    expect(answers).toEqual([Success, Success]);
    vi.unstubAllGlobals();
  });

  it('may be paid although they failed', () => {
    Cfg.AdvCfg.Video.retWhenFailed = true;
    play('Chisel');
    end(Failed);
    expect([answers, reports(), AdvMgr.me.getPlayTimes('Chisel')]).toEqual([[Success], ['laya_Chisel 1'], 1]);
  });

  it.each([
    ['the function’s own', { laya: 'own' }, 'own'],
    ['the one of this shop', { laya: { laya: 'mine', default: 'other' } }, 'mine'],
    ['the one of all other shops', { laya: { default: 'other' } }, 'other'],
    ['none on this host', { wx: 'x' }, undefined],
  ])('take %s ad unit', (_, units, expected) => {
    Object.assign(Cfg.AdvCfg.Video, { Chisel: { id: 'units' }, units });
    play('Chisel');
    expect([played[0], answers]).toEqual([expected, expected ? [] : [Failed]]);
  });

  it('cost nothing where they are free', () => {
    Cfg.AdvCfg.isFree = true;
    play();
    expect([answers, played, reports()]).toEqual([[Success], [], []]);
  });
});

describe('banners', () => {
  const log: string[] = [];
  const ask = (user: string, id?: string) => BannerMgr.opBanner({ user, id } as BannerRequest, 'test');
  /** What happens to the banner until the next frame is over. */
  const look = () => {
    log.length = 0;
    pass(0.04);
    return log.join(' ');
  };

  beforeEach(() => {
    vi.spyOn(Platform.inst, 'createBannerAd').mockImplementation(({ id }) => {
      const note = (what: string) => () => void log.push(`${what} ${id}`);
      return Object.assign({} as BannerAd, {
        ...{ show: note('show'), hide: note('hide'), destroy: note('destroy') },
        ...{ adjust: note('move'), refresh: note('refresh'), onResize: () => {} },
      });
    });
  });

  it('follow the newest dialog', () => {
    ask('home', 'a');
    expect(look()).toBe('show a');
    ask('dig');
    ask('dialog', 'b');
    expect(look()).toBe('move a show a');
    BannerMgr.cancel('home', 'test');
    expect(look()).toBe('');
    BannerMgr.cancel('dialog', 'test');
    expect(look()).toBe('hide a');
    pass(Cfg.AdvCfg.Banner.interval.shift);
    ask('home', 'c');
    expect(look()).toBe('destroy a show c');
  });

  it('stay away where they are closed', () => {
    Cfg.Occ.banner = 'all';
    ask('home', 'a');
    expect(look()).toBe('');
  });
});

it('shows an ad between two moments, again and again, once the host has one', () => {
  const show = vi.fn(() => new Promise5((resolve) => resolve()));
  const create = vi.spyOn(Platform.inst, 'createInterstitialAd').mockReturnValueOnce(null).mockReturnValue({ show });
  Cfg.AdvCfg.InterstitialAd = { default: { laya: 'unit', id: 'x' }, interval: 60, newProtect: 100 };
  new InterstitialMgr();
  pass(61);
  expect([show.mock.calls.length, create.mock.calls]).toEqual([0, [['unit'], ['unit']]]);
  pass(120);
  expect(show).toHaveBeenCalledTimes(2);
});
