import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { PromoteEntry, PromoteLine } from '../../../world/tables/types';
import { logIn } from '../../data/fixture';
import { AppSetting, DebugLevel } from '../../foundation/AppSetting';
import { Cfg } from '../../foundation/Cfg';
import { Promise5T } from '../../foundation/Promise5';
import { TimeUtil } from '../../foundation/TimeUtil';
import { ShareUtil } from '../../link/ShareUtil';
import { Platform } from '../../platform/Platform';
import { VideoAdResult } from '../../platform/VideoAd';
import { MessageBox } from '../../ui/dialogs/MessageBox';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { AdvMgr } from '../ads/AdvMgr';
import { FreePromote, FreePromoteResult as Result, FreePromoteWay as Way } from './FreePromote';

const { Success, Failed, Cancel, Loading } = VideoAdResult;

/** How the next videos, shares and questions end; the last one goes on for ever. */
let videos: VideoAdResult[];
let shares: boolean[];
let answers: boolean[];
const next = <T>(ends: T[]) => (ends.length > 1 ? ends.shift()! : ends[0]);
/** What the player has seen. */
let log: string[];

const adv = (advChannel: string, more: PromoteLine = {}): PromoteLine => ({ first: 'adv', advChannel, ...more });
const share = (shareFuncName: string): PromoteLine => ({ first: 'share', shareFuncName });
const entry = (promotes: PromoteLine[], more: Partial<PromoteEntry> = {}) => ({ name: 'test', promotes, ...more });

/** The answer of one run, and what the player has seen of it. */
function run(promote: unknown, args?: PromoteLine): unknown[] {
  log = [];
  const answer: unknown[] = [];
  FreePromote.me.execute(promote as PromoteEntry, args).then((result, way) => answer.push(result, way));
  return [...answer, ...log];
}

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  at(12);
  logIn();
  Object.assign(Cfg.FreePromoteCfg, { failPass: 0 });
  Object.assign(Cfg.ShareCards, { cards: 4 });
  [videos, shares, answers] = [[Success], [true], [true]];
  vi.spyOn(AdvMgr.me, 'play').mockImplementation((channel) => {
    log.push(`video ${channel}`);
    return new Promise5T((resolve) => resolve(next(videos)));
  });
  vi.spyOn(ShareUtil, 'share').mockImplementation((group, name, caller, callback) => {
    log.push(`share ${group} ${name}`);
    callback?.call(caller, next(shares), {});
  });
  vi.spyOn(MessageTip, 'popInfoTip').mockImplementation((text) => void log.push(text!));
  vi.spyOn(MessageBox, 'popYesNo').mockImplementation((text, _1, _2, _3, _4, yes, no) => {
    log.push(text);
    (next(answers) ? yes : no)!({} as never);
    return new Promise5T(() => {});
  });
  vi.spyOn(Platform.inst, 'showSystemMessage').mockImplementation((text, _1, _2, _3, _4, done) => {
    log.push(text);
    done(next(answers));
  });
});
afterEach(() => {
  AppSetting.innerDebugLevel = DebugLevel._Auto;
  TimeUtil.invalidServerTime();
  vi.restoreAllMocks();
});

/** It is so many o'clock, on one day of December. */
function at(hour: number, day = 10): void {
  TimeUtil.resetStartTime(new Date(2026, 11, day, hour).getTime() / 1000);
}

describe('what is asked for next', () => {
  it('takes the lines in turn, for as many rounds as there are', () => {
    const promote = entry([adv('a'), adv('b'), share('c')], { loop: 2 });
    const rests: number[] = [];
    const asked = Array.from({ length: 7 }, () => {
      rests.push(FreePromote.me.getPromoteRestLoop(promote));
      return run(promote).slice(2).join();
    });
    expect(asked).toEqual(['video a', 'video b', 'share 1 c', 'video a', 'video b', 'share 1 c', '']);
    expect(rests).toEqual([2, 2, 2, 1, 1, 1, 0]);
    expect(run(promote)).toEqual([Result.Limit, Way.Adv]);
  });

  it.each([
    ['stays on the last line', { loop: 0 }, -1, 'b'],
    ['begins anew, and does not count the rounds', {}, -1, 'a'],
  ])('without a number of rounds it %s', (_, more, rest, last) => {
    const promote = entry([adv('a'), adv('b')], more);
    run(promote);
    run(promote);
    expect([FreePromote.me.getPromoteRestLoop(promote), run(promote)[2]]).toEqual([rest, `video ${last}`]);
  });

  it('has nothing in an entry without lines, and takes a bare line as it is', () => {
    const empty = entry([], { loop: 3 });
    expect([run(empty), run(undefined), FreePromote.me.getPromoteRestLoop(empty)]).toEqual([[3, 1], [3, 1], 0]);
    expect([run(adv('a')), run(adv('a')), run({})].map(String)).toEqual(['0,1,video a', '0,1,video a', '1,0']);
  });

  const lines = [share('s1'), adv('a2'), share('s3')];
  const videosOnly = [adv('a1', { shareFuncName: 'x' }), adv('a2')];
  it.each([
    ['sharing closed', { share: 'all' }, lines, 2, 'a2'],
    ['sharing closed, and no video', { share: 'all' }, [share('s')], 0, 'default'],
    ['videos closed', { adv: 'all' }, lines, 1, 's3'],
    ['videos closed, and no share', { adv: 'all' }, videosOnly, 1, 'x'],
    ['videos closed, and no name to be had', { adv: 'all' }, videosOnly, 0, 'unKnow'],
  ])('with %s it looks for another line', (_, closed, promotes, used, expected) => {
    Object.assign(Cfg.Occ, closed);
    const line = FreePromote.me.getPromoteLine(entry(promotes), used)!;
    expect(line.first === 'adv' ? line.advChannel : line.shareFuncName).toBe(expected);
  });

  it('asks reviewers for the usual video, no more often than others', () => {
    AppSetting.innerDebugLevel = DebugLevel.Review;
    const promote = entry([share('s')], { loop: 1 });
    expect([run(promote), run(promote)].map(String)).toEqual(['0,1,video default', '3,1']);
  });

  it('shows the picture of the line, or the usual one of its kind', () => {
    const { adv: video, share: usual } = Cfg.FreePromoteCfg;
    const icons = [[adv('a', { icon: 'own' })], [adv('a')], [share('s')], []].map((promotes) =>
      FreePromote.me.getNextPromoteIcon(entry(promotes)),
    );
    expect(icons).toEqual(['own', video.icon, usual.icon, video.icon]);
  });
});

describe('a video that fails', () => {
  const withCards = (more: PromoteLine = {}) => adv('a', { shareID: 'cards', shareFuncName: 'f', ...more });
  const prompt = '暂无视频可观看<br/>分享后获得奖励';
  const lost = '拉取视频失败';

  it.each<[string, PromoteLine, VideoAdResult, boolean[], unknown[]]>([
    ['can be replaced', withCards(), Failed, [true], [0, 2, 'video a', prompt, 'share 4 f']],
    ['needn’t be replaced', withCards(), Failed, [false], [2, 2, 'video a', prompt]],
    ['is replaced without a word', withCards({ tips: '' }), Failed, [], [0, 2, 'video a', 'share 4 f']],
    ['has no cards', adv('a', { tips: 'x' }), Failed, [], [1, 1, 'video a', '加载视频失败', lost]],
    ['was broken off', withCards(), Cancel, [], [2, 1, 'video a']],
    ['comes too soon', withCards(), Loading, [], [1, 1, 'video a', '视频加载中，请稍后再试', lost]],
  ])('%s', (_, line, end, yes, expected) => {
    [videos, answers] = [[end], yes];
    expect(run(entry([line]))).toEqual(expected);
  });

  it('is replaced so often, and uses up two lines where the line says so', () => {
    videos = [Failed];
    const promote = entry([withCards({ slip: true }), adv('b'), withCards()], { shareLimit: 1 });
    expect(run(promote)[0]).toBe(Result.Success);
    expect(FreePromote.me.getPromotes()).toEqual({ test: { index: 2, shareRC: 1 }, sucTime: 1 });
    expect(run(promote)).toEqual([Result.Failed, Way.Adv, 'video a', '暂无视频可观看！', lost]);
  });

  it('is paid now and then, until the player has had enough', () => {
    Object.assign(Cfg.FreePromoteCfg, { failPass: 3 });
    videos = [Failed];
    const promote = entry([adv('a')], { videoFailPass: 1 });
    expect([run(promote), run(promote)]).toEqual([
      [Result.Success, Way.Adv, 'video a'],
      [Result.Failed, Way.Adv, 'video a', lost],
    ]);
    videos = [Success, Success, Failed];
    run(entry([adv('a')], { name: 'other' }));
    run(entry([adv('a')], { name: 'other' }));
    expect(run(entry([adv('a')], { name: 'third', videoFailPass: 1 }))[0]).toBe(Result.Failed);
  });
});

it('offers another try for a share that failed, and counts it once', () => {
  const text = '分享失败，请分享到30人以上的群';
  [shares, answers] = [[false, false, true], [true]];
  const promote = entry([share('s')]);
  expect(run(promote).slice(0, 2)).toEqual([Result.Success, Way.Share]);
  expect(FreePromote.me.getPromotes()).toEqual({ test: { index: 1 }, sucTime: 1 });
  [shares, answers] = [[false], [false]];
  expect(run(promote)).toEqual([Result.Failed, Way.Share, 'share 1 s', text]);
});

it('changes a line for one run', () => {
  expect([run(entry([adv('a')]), adv('b')), run(entry([adv('a')]))].map((seen) => seen[2])).toEqual([
    'video b',
    'video a',
  ]);
});

describe('the period', () => {
  it('ends at midnight, and for some at 18:00, too', () => {
    const daily = entry([adv('a')], { name: 'daily', loop: 1 });
    const twice = entry([adv('a')], { name: 'twice', loop: 1, use18Storage: true });
    const earned = () => [daily, twice].map((promote) => run(promote)[0] === Result.Success);
    const days = [at(17), earned(), earned(), at(18), earned(), earned(), at(1, 11), earned()].filter(Boolean);
    expect(days).toEqual([
      ...[
        [true, true],
        [false, false],
      ],
      ...[
        [false, true],
        [false, false],
      ],
      [true, true],
    ]);
  });

  it('keeps the counts of all runs, whichever ends first, and none of yesterday’s', () => {
    const ends: ((end: VideoAdResult) => void)[] = [];
    vi.mocked(AdvMgr.me.play).mockImplementation(() => new Promise5T((resolve) => void ends.push(resolve)));
    const [one, two] = ['one', 'two'].map((name) => entry([adv('a')], { name }));
    run(one);
    run(two);
    ends[1](Success);
    ends[0](Success);
    expect(FreePromote.me.getPromotes()).toEqual({ one: { index: 1 }, two: { index: 1 }, sucTime: 2 });
    run(one);
    at(0, 11);
    ends[2](Success);
    expect(FreePromote.me.getPromotes()).toEqual({ one: { index: 1 }, sucTime: 1 });
  });
});
