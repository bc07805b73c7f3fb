/*
 * Checks how the debug level is found and what depends on it: the flags, the switches that close
 * functions, and the notice a player gets. The websocket address and the comparing of versions
 * follow, and the last test pins what a park may hold to the version number. Level, slots and
 * configuration are shared by the whole module, so the groups that change them put them back after
 * each test.
 */
import { afterEach, describe, expect, it } from 'vitest';
import { speciesIds } from '../../world/names';
import { makeConfig } from '../../world/tables';
import { AppSetting, buildStateSlot, DebugLevel } from './AppSetting';
import { AppVersion } from './AppVersion';
import { replaceCfg } from './Cfg';
import { noticeSlot } from './notices';
import { Occlude, type OccludeRule } from './Occlude';

describe('debug level', () => {
  afterEach(() => {
    AppSetting.innerDebugLevel = DebugLevel._Auto;
    buildStateSlot.fill(null);
  });

  it('is release, until the server or a developer says otherwise', () => {
    // A function, because the getters derive the level at each reading.
    const flags = (): boolean[] => [AppSetting.isReview, AppSetting.isOuter, AppSetting.isTest, AppSetting.isDebug];
    expect([AppSetting.debugLevel, flags()]).toEqual([DebugLevel.Release, [false, true, false, false]]);
    buildStateSlot.fill({ level: () => DebugLevel.Test });
    expect(flags()).toEqual([false, false, true, false]);
    // The slot still answers Test here, so this shows that a level set by hand wins. Review is 0
    // and Release 1, and `isOuter` holds for both.
    AppSetting.innerDebugLevel = DebugLevel.Review;
    expect(flags()).toEqual([true, true, false, false]);
  });

  // Review looks for 0 in the rule and Release for 1, so "2|3" closes neither. A record is judged
  // by its `debug`, and one without it is open.
  it.each<[OccludeRule, boolean, boolean]>([
    [null, false, false],
    ['', false, false],
    ['all', true, true],
    ['0', true, false],
    ['0,1', true, true],
    ['2|3', false, false],
    [{ debug: '0' }, true, false],
    [{}, false, false],
  ])('the switch %j is closed in review: %s, in release: %s', (rule, inReview, inRelease) => {
    AppSetting.innerDebugLevel = DebugLevel.Review;
    expect(Occlude.isOccluded(rule)).toBe(inReview);
    AppSetting.innerDebugLevel = DebugLevel.Release;
    expect(Occlude.isOccluded(rule)).toBe(inRelease);
  });
});

describe('a closed function', () => {
  // Without an `op` the rule falls back to "hide". Its level 1 is Release, which holds here as
  // nothing sets another.
  const hide = { name: 'btn', debug: '1' };

  afterEach(() => {
    noticeSlot.fill(null);
    replaceCfg(null);
  });

  it.each<[OccludeRule, boolean, string[]]>([
    [null, true, []],
    ['0', true, []],
    ['1', false, ['即将开放，敬请期待']],
    [{ debug: 'all', tips: 'soon' }, false, ['soon']],
  ])('%j is open in a release: %s, and says %j', (rule, open, said) => {
    const tips: string[] = [];
    noticeSlot.fill({ infoTip: (text) => void tips.push(text) });
    expect([Occlude.checkOpen(rule), tips]).toEqual([open, said]);
  });

  it('changes children of dialogs', () => {
    replaceCfg({ Occ: { UI: { ShopDlg: [hide] } } });
    // Every plain object inherits `constructor`, so a bare lookup would answer a function instead
    // of undefined.
    expect([Occlude.getOccUIList('ShopDlg'), Occlude.getOccUIList('constructor')]).toEqual([[hide], undefined]);
    const child = () => ({ visible: true, enabled: true, text: 'text' as string | null });
    // The last rule names only level 0 and leaves its child as it was.
    const after = [hide, { ...hide, op: 'disable' }, { ...hide, op: 'text' }, { ...hide, debug: '0' }].map((rule) => {
      const element = child();
      Occlude.applyUIOcc(element, rule as typeof hide);
      return element;
    });
    expect(after).toEqual([
      { ...child(), visible: false },
      { ...child(), enabled: false },
      { ...child(), text: '' },
      child(),
    ]);
  });
});

it.each([
  ['https://game:8698/', 'wss://game:8698/ws'],
  ['https://games.test/park', 'wss://games.test/park/ws'],
  ['http://localhost:5173/', 'wss://localhost:5173/ws'],
])('the websocket of %s lies at %s', (url, address) => {
  AppSetting.dynamicWebUrl = url;
  expect(AppSetting.getWssUrl()).toBe(address);
  AppSetting.dynamicWebUrl = '';
});

describe('AppVersion', () => {
  // Parts compare as numbers: 10 beats 9, though as text "10" sorts before "9". A missing or
  // unreadable part counts as 0, and a fourth is dropped.
  it.each([
    ['2.10.0', '2.9.9', 1],
    ['2.3', '2.3.0', 0],
    [null, '0.0.1', -1],
    ['1.2.', '1.2.0.7', 0],
    ['x.1', '0.1', 0],
  ])('%s against %s is %s', (left, right, order) => {
    expect(AppVersion.check(left, right)).toBe(order);
  });
});

// An older game takes what it doesn't know for damage, and would save the park without it.
it('has a version of its own for all that a park may hold', () => {
  const { SceneCfg, ItemTable } = makeConfig();
  // Only the first two numbers count, so "0.2.0" gives "0.2" and a new fix number changes nothing
  // here. The lists keep their order, so reordering a table fails as well.
  const held = {
    version: AppSetting.version.split('.').slice(0, 2).join('.'),
    species: speciesIds.join(' '),
    buildings: SceneCfg.building.layout.map(({ type }) => type).join(''),
    items: ItemTable.map(({ id }) => id).join(' '),
  };
  expect(held, 'New things to own: raise the second number of AppSetting.version, and note both here').toEqual({
    version: '0.2',
    species: '1 2 3 4 5 6 7 8 9 10 100 101 102 103 104',
    buildings: '122222322222322222',
    items: '1 2 4 5 11 12 13 14 15 16 17 301 302 401 402 403 404 405 406 11041',
  });
});
