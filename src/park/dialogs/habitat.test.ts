import { describe, expect, it } from 'vitest';
import { habitatSheet } from '../../../world/tables/growth';
import { ItemBag } from '../../data/items/ItemBag';
import type { BuildingData } from '../../data/records/buildings';
import { RpcServer } from '../../data/records/RpcServer';
import { VornWhere } from '../../data/records/VornSpeci';
import { Event } from '../../engine/tree/Event';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageBox } from '../../ui/dialogs/MessageBox';
import { pass } from '../../ui/fixture';
import { find, habitat, hearRefusals, openScreens, play, read, vorn } from './fixture';
import { HabitatDlg } from './HabitatDlg';

const { MoneyId, DiamondId } = ItemBag;
const { needItem, tip } = hearRefusals();

type Wealth = Parameters<typeof play>[1];

/** The screen of the only habitat. */
function open(data: BuildingData, wealth?: Wealth): HabitatDlg {
  play([data], wealth);
  HabitatDlg.show(1);
  return DlgMgr.getDlg(HabitatDlg)!;
}

const has = (id: number) => ItemBag.me.getItemNum(id);
const data = () => RpcServer.parkData.getBuildingData(1)!;
const countOf = (id: number, where?: number) => RpcServer.vornData.getVornNum(where, 0, id);
const agree = () => find(DlgMgr.getDlg(MessageBox)!, 'btn').asButton!.fireClick();

describe('the upgrade tab', () => {
  const upgrade = () => find(DlgMgr.getDlg(HabitatDlg)!, 'upCom/upgradeBtn').displayObject;
  const hold = (seconds: number, end: string = Event.MOUSE_UP) => {
    upgrade().event(Event.MOUSE_DOWN);
    pass(seconds);
    upgrade().event(end);
  };
  const one = { [vorn(1)]: 1 };

  it.each([
    [0, 1],
    [0.2, 1],
    [0.4, 2],
    [0.6, 2],
    [0.9, 3],
  ])('rises, held for %s s, by %i levels', (seconds, levels) => {
    open(habitat(one), { coins: 10_000 });
    hold(seconds);
    pass(2);
    expect(data().level).toBe(1 + levels);
    const costs = [15, 23, 36].slice(0, levels);
    expect(has(MoneyId)).toBe(10_000 - costs.reduce((sum, cost) => sum + cost));
  });

  it('does nothing for a thumb that leaves the button', () => {
    open(habitat(one), { coins: 10_000 });
    hold(0.1, Event.MOUSE_OUT);
    upgrade().event(Event.MOUSE_UP);
    expect(data().level).toBe(1);
  });

  it('climbs up to the next advance, asks once, and takes the diamonds once', () => {
    const dlg = open(habitat(one, { [vorn(1)]: 3 }), { coins: 10_000, diamonds: 25 });
    hold(3);
    expect(data().level).toBe(5);
    expect(openScreens()).toBe('HabitatDlg MessageBox');
    expect(read(DlgMgr.getDlg(MessageBox)!, 'msg')).toEqual(['升级嫩叶沃恩围栏需要消耗10钻石']);
    agree();
    expect([data().level, data().hasAdvance, has(DiamondId)]).toEqual([5, true, 15]);
    expect(RpcServer.parkData.habitatUpgradeTimesToday).toBe(5);
    expect(read(dlg, 'upCom/upgradeBtn', 'upCom/addVorn', 'upCom/outputAdd')).toEqual(['升级', '-', '+720']);
    pass(1);
    hold(0);
    expect([data().level, data().hasAdvance, has(DiamondId)]).toEqual([6, false, 15]);
  });

  it('asks once also after a long press at an advance, and tests the diamonds again', () => {
    open(habitat(one, {}, { level: 5 }), { coins: 10_000, diamonds: 10 });
    hold(0.4);
    hold(0);
    expect(openScreens()).toBe('HabitatDlg MessageBox');
    ItemBag.me.removeItem(DiamondId, 1);
    agree();
    expect([data().hasAdvance, has(DiamondId), needItem.mock.calls]).toEqual([undefined, 9, [[DiamondId]]]);
  });

  it('lets those in the nest move in after an advance', () => {
    open(habitat({ [vorn(1)]: 3 }, { [vorn(1)]: 2 }, { level: 5 }), { diamonds: 10 });
    hold(0);
    agree();
    expect([countOf(vorn(1), VornWhere.Habitat), countOf(vorn(1), VornWhere.Nest)]).toEqual([4, 1]);
  });

  it.each<[string, BuildingData, Wealth, string[], number[]]>([
    [
      'at the last level',
      habitat(one, {}, { level: habitatSheet.length - 1 }),
      { coins: 1e12 },
      ['下一等级尚未开放，敬请期待'],
      [],
    ],
    [
      'before a vorn has grown',
      habitat(one, {}, { level: 10 }),
      { diamonds: 99 },
      ['需要2级嫩叶沃恩，赶紧去合成吧'],
      [],
    ],
    ['without coins', habitat(one), { coins: 14 }, [], [MoneyId]],
    ['without diamonds', habitat(one, {}, { level: 5 }), { coins: 1e9, diamonds: 9 }, [], [DiamondId]],
  ])('refuses %s, and says so once', (_, building, wealth, tips, shopOffers) => {
    const dlg = open(building, wealth);
    const { level } = data();
    expect(find(dlg, 'upCom/upgradeBtn/reminder').visible).toBe(false);
    hold(0.4);
    expect([tip.mock.calls.flat(), needItem.mock.calls.flat()]).toEqual([tips, shopOffers]);
    expect([data().level, has(MoneyId)]).toEqual([level, wealth?.coins ?? 0]);
  });

  it('measures a holy vorn by levels of its own, but for the red dot', () => {
    const dlg = open(habitat({ [vorn(100)]: 1 }, {}, { level: 10 }), { diamonds: 99 });
    expect(read(dlg, 'upCom/barTip')).toEqual(['进阶条件：圣焰沃恩等级1']);
    expect(find(dlg, 'upCom/upgradeBtn/reminder').visible).toBe(false);
    hold(0);
    expect(openScreens()).toBe('HabitatDlg MessageBox');
  });

  it('shows what the next step brings', () => {
    const names = ['level', 'barTip', 'vornNum', 'coinSize', 'outPut', 'addVorn', 'addCoinMax', 'outputAdd', 'costNum'];
    const paths = names.map((name) => `upCom/${name}`);
    const dlg = open(habitat(one, {}, { level: 4 }), { coins: 100 });
    expect(read(dlg, ...paths)).toEqual(['等级4', '-', '1/3', '720', '3600/时', '-', '-', '+720', '56']);
    hold(0);
    const after = ['等级5', '进阶条件：嫩叶沃恩等级1', '1/3', '720', '4320/时', '+1', '+2180', '-', '10'];
    expect(read(dlg, ...paths)).toEqual(after);
  });
});
