import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AppSetting, DebugLevel } from '../../foundation/AppSetting';
import { replaceCfg } from '../../foundation/Cfg';
import { noticeSlot } from '../services';
import { Script } from '../standins/Director';
import { pass, quiet } from '../standins/fixture';
import { type Manners, StandinHost } from '../standins/StandinHost';
import { VideoAdResult } from '../VideoAd';
import { wxVideoAd } from './wxVideoAd';

const { Failed, Cancel, Success } = VideoAdResult;

let script: Script;
let manners: Manners;
let host: StandinHost;
let results: number[];
let video: wxVideoAd;
let tips: string[];

beforeEach(() => {
  quiet();
  script = new Script();
  manners = {};
  host = new StandinHost('wx', script, manners);
  vi.stubGlobal('wx', host);
  results = [];
  video = new wxVideoAd((result) => results.push(result));
  tips = [];
  noticeSlot.fill({ infoTip: (text) => tips.push(text) });
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  replaceCfg(null);
  AppSetting.innerDebugLevel = DebugLevel._Auto;
});

const fault = { errMsg: 'no fill' };

// Each load uses up one fault. Two faults leave the third and last try to succeed, three use up
// all tries. Only a failure gives the player a tip; closing early doesn't.
it.each<[string, Script['ends'], Manners['videoFaults'], number, number]>([
  ['watched to its end', {}, [], Success, 0],
  ['closed early', { video: 'closed' }, [], Cancel, 0],
  ['that can not be shown', { video: 'none' }, [], Failed, 1],
  ['that loads at the third try', {}, [fault, fault], Success, 0],
  ['that never loads', {}, [fault, fault, fault], Failed, 1],
])('a video %s', async (_, ends, videoFaults, result, tipCount) => {
  Object.assign(script.ends, ends);
  Object.assign(manners, { videoFaults });
  expect(video.play('id')).toBe(true);
  await pass(0.3);
  expect([results, tips.length]).toEqual([[result], tipCount]);
});

it('learns from one refusal that the player gets no videos, until one plays', async () => {
  // The ban ends the first play without another try, so the second fault is still there for the
  // next play. That one meets it, tries again and lifts the ban by showing the video.
  manners.videoFaults = [{ errCode: 1004 }, fault];
  video.play('id');
  await pass(0.1);
  expect([results, video.banned, manners.videoFaults.length]).toEqual([[Failed], true, 1]);
  video.play('id');
  await pass(0.3);
  expect([results, video.banned]).toEqual([[Failed, Success], false]);
});

it('lets others join the video that plays, and no other one', async () => {
  const answer: (() => void)[] = [];
  // Holds back the end of the video until the test calls the stored answer, so that the other
  // requests arrive while it still runs.
  vi.spyOn(script, 'decide').mockImplementation((_matter, _about, done) => {
    answer.push(() => done('watched' as never));
  });
  video.play('id');
  await pass(0.1);
  expect([video.play('id'), video.play('other'), video.id]).toEqual([true, false, 'id']);
  answer[0]();
  await pass(0.2);
  // One result, although play was called three times: the request that joined shares it, and the
  // refused one gets none.
  expect(results).toEqual([Success]);
});

it('gives up a video that the host never loads, and plays the next one', async () => {
  const silent = host.createRewardedVideoAd({ adUnitId: 'id' })!;
  vi.spyOn(host, 'createRewardedVideoAd').mockReturnValue(silent);
  const load = vi.spyOn(silent, 'load').mockReturnValue(new Promise(() => {}));
  video.play('id');
  // A silent load is given up after 10 seconds and there are three tries, so the failure comes
  // after about 30.
  await pass(31);
  expect(results).toEqual([Failed]);
  // The video object is kept after a failure, so the next play calls load on this same one, which
  // must answer again.
  load.mockRestore();
  video.play('id');
  await pass(0.3);
  expect(results).toEqual([Failed, Success]);
});

it('tells of a failure only when the request has been taken', async () => {
  const broken = host.createRewardedVideoAd({ adUnitId: 'id' })!;
  vi.spyOn(host, 'createRewardedVideoAd').mockReturnValue(broken);
  vi.spyOn(broken, 'load').mockImplementation(() => {
    throw new Error('broken host');
  });
  // The elements are evaluated from left to right, so results is read right after play returns. A
  // failure told inside play would show up here as a second element.
  expect([video.play('id'), ...results]).toEqual([true]);
  await pass(0.1);
  expect(results).toEqual([Failed]);
});

// In each case no video object can be made, which leads to the delayed failure instead of a load.
it.each<[string, () => void]>([
  ['a host without videos', () => vi.stubGlobal('wx', {})],
  [
    'a broken host',
    () => {
      vi.spyOn(host, 'createRewardedVideoAd').mockImplementation(() => {
        throw new Error('broken host');
      });
    },
  ],
  ['ads that are switched off', () => replaceCfg({ Occ: { adv: 'all' } } as never)],
])('answers for %s after a second, once for all who ask', async (_, prepare) => {
  prepare();
  // The second request finds the timer of the first running and starts none, hence the single
  // Failed below.
  expect([video.play('id'), video.play('id')]).toEqual([true, true]);
  await pass(0.5);
  expect(results).toEqual([]);
  await pass(0.6);
  // No tips here: this failure doesn't pass through the step that shows the notice.
  expect([results, tips]).toEqual([[Failed], []]);
  // Ads may be switched on while the last failure is still to come.
  video.play('id');
  replaceCfg(null);
  vi.stubGlobal('wx', new StandinHost('wx', script));
  // Now a video can be made, and play cancels the failure still due from the request before.
  // Otherwise a second Failed would come within the two seconds.
  video.play('id');
  await pass(2);
  expect(results).toEqual([Failed, Success]);
});
