import { describe, expect, it } from 'vitest';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import { VornData } from '../../data/records/VornData';
import { VornWhere } from '../../data/records/VornSpeci';
import { TableServer } from '../../data/tables/TableServer';
import { DlgMgr } from '../../ui/DlgMgr';
import { pass } from '../../ui/fixture';
import type { Habitat } from '../habitat/Habitat';
import { MoneyBarDlg } from '../home/MoneyBarDlg';
import { vornSourceSlot } from '../vornSources';
import { find, habitat, hearRefusals, openScreens, play, read, vorn } from './fixture';
import { HabitatDlg } from './HabitatDlg';
import { MergeMessageDlg } from './MergeMessageDlg';
import { NewVornMergeDlg } from './NewVornMergeDlg';

const { needItem, tip } = hearRefusals();

type Owned = Record<number, number>;

function open(owned: Owned, wealth?: Parameters<typeof play>[1], nest?: Owned): HabitatDlg {
  play([habitat(owned, nest)], wealth);
  HabitatDlg.show(1);
  return DlgMgr.getDlg(HabitatDlg)!;
}

const coins = () => ItemBag.me.getItemNum(ItemBag.MoneyId);
const countOf = (id: number) => RpcServer.vornData.getVornNum(0, 0, id);
const press = (name: string) => find(DlgMgr.getDlg(HabitatDlg)!, `mergeCom/${name}`).asButton!.fireClick();
const cell = (n: number) => find(DlgMgr.getDlg(HabitatDlg)!, `mergeCom/vornTable/n${n}`).asCom!;
const chosen = () => [0, 1, 2, 3, 4, 5].filter((n) => cell(n).getController('choose')!.page === 1);
/** Everything that the park hears of vorns. */
function listen(): string[] {
  const heard: string[] = [];
  const { VornNum, VornMerge, NewVornExhibit } = VornData.Event;
  for (const name of [VornNum, VornMerge, NewVornExhibit]) {
    RpcServer.vornData.on(name, null, () => heard.push(name));
  }
  return heard;
}

describe('the merge tab', () => {
  const shows = (dlg: HabitatDlg) => dlg.window.getController('toggle')!.page === 1;

  it.each<[string, Owned, number, number, boolean]>([
    ['the highest level of which there are two', { [vorn(1)]: 2, [vorn(1, 3)]: 2, [vorn(1, 4)]: 1 }, 30, 2, true],
    ['a lower one while that waits for the park', { [vorn(1)]: 2, [vorn(1, 3)]: 2 }, 3, 0, true],
    ['the only two, also while they wait for the park', { [vorn(1, 2)]: 2 }, 3, 1, true],
    ['the first level when there are no two', { [vorn(1)]: 1, [vorn(1, 2)]: 1 }, 30, 0, false],
    ['the last level, where two are of no use', { [vorn(1, 6)]: 2 }, 30, 5, false],
  ])('begins with %s', (_, owned, parkLevel, level, isFirstTab) => {
    expect(shows(open(owned, { parkLevel }))).toBe(isFirstTab);
    expect(chosen()).toEqual([level]);
  });

  it('shows how many there are, and only shadows of what is to come', () => {
    const dlg = open({ [vorn(1)]: 1, [vorn(1, 3)]: 1 }, { coins: 1000 }, { [vorn(1)]: 2 });
    const cells = [0, 1, 2, 3].map((n) => [
      read(dlg, `mergeCom/vornTable/n${n}/numText`)[0],
      find(dlg, `mergeCom/vornTable/n${n}/vornLoader`).icon.includes('dark'),
      cell(n).getChild('n3')!.visible,
    ]);
    expect(cells).toEqual([
      ['3', false, true],
      ['0', false, false],
      ['1', false, false],
      ['-', true, false],
    ]);
    expect(read(dlg, 'mergeCom/conditionText', 'mergeCom/costNum')).toEqual(['-', '20']);
    cell(3).asCom!.event('click');
    expect([tip.mock.calls, chosen()]).toEqual([[['暂未解锁']], [0]]);
    cell(2).asCom!.event('click');
    expect(chosen()).toEqual([2]);
    expect(find(dlg, 'mergeCom/rightLoader').icon).toBe(TableServer.vornTable.getVorn(vorn(1, 4))!.silhouette);
  });

  it.each<[string, Owned, Parameters<typeof play>[1], string[], number]>([
    ['at the last level', { [vorn(1, 6)]: 2 }, { coins: 1e9, parkLevel: 99 }, ['下一等级尚未开放，敬请期待'], 0],
    ['at a low park level', { [vorn(1, 2)]: 2 }, { parkLevel: 3 }, ['公园等级不足，赶紧去升级公园吧'], 0],
    ['with a single one', { [vorn(1)]: 1 }, {}, ['沃恩数量不足，赶紧去考古吧'], 0],
    ['without coins', { [vorn(1)]: 2 }, { coins: 19 }, [], 1],
  ])('refuses %s', (_, owned, wealth, tips, shopOffers) => {
    open(owned, wealth);
    const before = coins();
    press('mergeBtn');
    expect([tip.mock.calls.flat(), needItem.mock.calls.length]).toEqual([tips, shopOffers]);
    expect([coins(), RpcServer.vornData.mergeCount, openScreens()]).toEqual([before, 0, 'HabitatDlg']);
  });

  it('waits for a vorn that has strayed, before it asks for coins', () => {
    const park = play([habitat({ [vorn(1)]: 2 })]);
    const stray = { id: vorn(1), num: 1, where: VornWhere.Habitat };
    (park.getBuilding(1) as Habitat).changeHideVornList(stray, true);
    HabitatDlg.show(1);
    press('mergeBtn');
    expect([tip.mock.calls.flat(), needItem.mock.calls.length]).toEqual([['先把逃跑沃恩抓回来吧'], 0]);
  });

  it('takes no coins for two who are still in their egg box', () => {
    open({ [vorn(1)]: 1 }, { coins: 100 });
    RpcServer.vornData.setVornTypeUnlock(1, false);
    RpcServer.vornData.addVorn(vorn(1), 1);
    HabitatDlg.show(1);
    press('mergeBtn');
    expect([coins(), tip.mock.calls.flat()]).toEqual([100, ['沃恩数量不足，赶紧去考古吧']]);
  });

  it.each([
    ['an ordinary species to its dig level', vorn(1), 'dig', 1],
    ['a holy one to its waters', vorn(101), 'fish', 2],
  ])('leads %s, and closes once that is there', (_, id, where, level) => {
    const gone: unknown[] = [];
    vornSourceSlot.fill({
      showDigLevel: (at, opened) => gone.push('dig', at, opened),
      showFishing: (at, opened) => gone.push('fish', at, opened),
    });
    open({ [id]: 1 });
    press('jumpBtn');
    expect([gone.slice(0, 2), openScreens()]).toEqual([[where, level], 'HabitatDlg']);
    (gone[2] as () => void)();
    pass(1);
    expect(openScreens()).toBe('');
  });
});

describe('a merge', () => {
  it('into a known level takes four seconds; only then the park hears of it', () => {
    open({ [vorn(1)]: 4, [vorn(1, 2)]: 1 }, { coins: 100, parkLevel: 4 });
    const heard = listen();
    press('mergeBtn');
    press('mergeBtn');
    expect([countOf(vorn(1)), countOf(vorn(1, 2)), coins(), heard]).toEqual([2, 2, 80, []]);
    pass(3.9);
    expect([heard, DlgMgr.getDlg(NewVornMergeDlg)]).toEqual([[], expect.anything()]);
    pass(0.2);
    expect(heard.filter((name) => name === VornData.Event.VornMerge)).toHaveLength(1);
    expect(openScreens()).toBe('HabitatDlg MergeMessageDlg');
    expect(read(DlgMgr.getDlg(HabitatDlg)!, 'upCom/vornNum')).toEqual(['4/3']);
    // The list is filled anew, and the next pair waits.
    expect(read(DlgMgr.getDlg(HabitatDlg)!, 'mergeCom/vornTable/n1/numText')).toEqual(['2']);
    expect(chosen()).toEqual([1]);
    cell(0).event('click');
    press('mergeBtn');
    expect([countOf(vorn(1)), coins()]).toEqual([0, 60]);
    const { mergeCount, mergeCountToday } = RpcServer.vornData;
    expect([mergeCount, mergeCountToday]).toEqual([2, 2]);
  });

  it('into a new level stays on its card until it is tapped, and then leaves the habitat', () => {
    open({ [vorn(1)]: 2 }, { coins: 100 });
    const heard = listen();
    press('mergeBtn');
    pass(9);
    const dlg = DlgMgr.getDlg(NewVornMergeDlg)!;
    expect(read(dlg, 'newVornUI/name', 'newVornUI/n35')).toEqual(['嫩叶沃恩', '人22']);
    expect(heard).toEqual([]);
    find(dlg, 'newVornUI/btn').asButton!.fireClick();
    const { VornNum, VornMerge, NewVornExhibit } = VornData.Event;
    expect(heard).toEqual([VornNum, VornNum, VornNum, VornMerge, NewVornExhibit]);
    pass(1);
    expect(openScreens()).toBe('MergeMessageDlg');
  });

  it('is explained only once', () => {
    open({ [vorn(1)]: 2, [vorn(1, 2)]: 1 }, { coins: 100 });
    RpcServer.vornData.mergeCount = 1;
    press('mergeBtn');
    pass(5);
    expect(DlgMgr.getDlg(MergeMessageDlg)).toBe(null);
  });

  it('hides the money bar as long as it is shown', () => {
    open({ [vorn(1)]: 2, [vorn(1, 2)]: 1 }, { coins: 100 });
    DlgMgr.fetchDlg(MoneyBarDlg);
    const bar = DlgMgr.getDlg(MoneyBarDlg)!;
    press('mergeBtn');
    expect(bar.visible).toBe(false);
    pass(5);
    expect(bar.visible).toBe(true);
  });
});
