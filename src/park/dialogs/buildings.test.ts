import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ItemBag } from '../../data/items/ItemBag';
import { BuildingType } from '../../data/kinds';
import { ParkData } from '../../data/records/ParkData';
import { RpcServer } from '../../data/records/RpcServer';
import { Cfg } from '../../foundation/Cfg';
import { frameClock } from '../../foundation/FrameClock';
import type { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageBox } from '../../ui/dialogs/MessageBox';
import { pass } from '../../ui/fixture';
import type { Store } from '../Store';
import type { VornPark } from '../VornPark';
import { find, habitat, hearRefusals, openScreens, page, play, read, vorn } from './fixture';
import { StoreDlg } from './StoreDlg';
import { TicketLobbyDlg } from './TicketLobbyDlg';
import { TicketOpenDlg } from './TicketOpenDlg';

const now = 1_000_000;
const { MoneyId, DiamondId } = ItemBag;
const storeIndex = 6;
const { needItem, tip } = hearRefusals();

type Wealth = Parameters<typeof play>[1];

/** A park with a store behind the first five habitats, all of it in view. */
function start(wealth?: Wealth, levels = 1): VornPark {
  const habitats = [1, 2, 3, 4, 5].map((species) => habitat({ [vorn(species)]: 1 }));
  const store = { type: BuildingType.store, level: levels, income: 0, lastAddTime: now };
  const park = play([...habitats, store], { ...wealth, gate: { level: levels, ...wealth?.gate } });
  pass(0.5);
  return park;
}

function openLobby(park: VornPark): DlgBase {
  DlgMgr.fetchDlg(TicketLobbyDlg, (dlg) => dlg.show(park.gate.gateScene!));
  return DlgMgr.getDlg(TicketLobbyDlg)!;
}

function openStore(park: VornPark): DlgBase {
  park.locateBuilding(storeIndex);
  StoreDlg.show(storeIndex, (park.getBuilding(storeIndex) as Store).storeScene!);
  return DlgMgr.getDlg(StoreDlg)!;
}

const press = (dlg: DlgBase, button = 'upgradeBtn') => find(dlg, button).asButton!.fireClick();
const coins = () => ItemBag.me.getItemNum(MoneyId);
const levelOf = (index: number) => RpcServer.parkData.getBuildingLevel(index);

beforeEach(() => {
  frameClock.now = now * 1000;
});

const screens = {
  lobby: { open: openLobby, index: 0, top: 15, rows: () => Cfg.TicketLobbyUpdateCfg.update },
  store: { open: openStore, index: storeIndex, top: 20, rows: () => Cfg.StoreUpdateCfg.update0 },
};

describe.each(['lobby', 'store'] as const)('the %s', (name) => {
  const { open, index, top, rows } = screens[name];

  it('rises by a level for each tap, and takes the coins of each once', () => {
    const park = start({ coins: 100_000 });
    const [first, second] = rows();
    const dlg = open(park);
    press(dlg);
    press(dlg);
    expect([levelOf(index), coins()]).toEqual([3, 100_000 - first.cost.num - second.cost.num]);
    expect(read(dlg, 'level', 'costNum')).toEqual(['等级3', String(rows()[2].cost.num)]);
  });

  it('can’t rise above its last level', () => {
    const park = start({ coins: 1e12 }, top);
    const dlg = open(park);
    press(dlg);
    expect([levelOf(index), coins()]).toEqual([top, 1e12]);
    expect(dlg.window.getController('maxLv')!.pageName).toBe('yes');
  });

  it('asks once before it takes diamonds, and tests again when the player agrees', () => {
    const park = start({ diamonds: 50 });
    rows()[0].cost = { id: DiamondId, num: 30 };
    rows()[1].cost = { id: DiamondId, num: 30 };
    const dlg = open(park);
    press(dlg);
    press(dlg);
    expect(openScreens().match(/MessageBox/g)).toHaveLength(1);
    const box = DlgMgr.getDlg(MessageBox)!;
    const title = name === 'lobby' ? '售票厅' : '纪念品店';
    expect(read(box, 'msg')).toEqual([`升级${title}需要消耗30钻石`]);
    ItemBag.me.removeItem(DiamondId, 30);
    press(box, 'btn');
    expect([levelOf(index), ItemBag.me.getItemNum(DiamondId), needItem.mock.calls]).toEqual([1, 20, [[DiamondId]]]);
    ItemBag.me.addItem(DiamondId, 40);
    pass(1);
    press(dlg);
    press(DlgMgr.getDlg(MessageBox)!, 'btn');
    expect([levelOf(index), ItemBag.me.getItemNum(DiamondId)]).toEqual([2, 30]);
  });

  it.each([
    ['a low park level', { coins: 1e6, parkLevel: 2 }, ['公园等级不足'], 0],
    ['too few coins', { coins: 1, parkLevel: 3 }, [], 1],
    // The lobby asks for the level first, the store for the coins.
    ['both', { coins: 1, parkLevel: 2 }, name === 'lobby' ? ['公园等级不足'] : [], name === 'lobby' ? 0 : 1],
  ])('refuses for %s', (_, wealth, tips, shopOffers) => {
    const park = start(wealth);
    rows()[0].parkLv = 3;
    const dlg = open(park);
    expect(read(dlg, 'barTip')).toEqual(['升级条件：公园等级达到3级']);
    expect(page(dlg, 'pricePill', 'price')).toBe(wealth.coins > 1 ? 'enough' : 'short');
    press(dlg);
    expect([tip.mock.calls.flat(), needItem.mock.calls.length]).toEqual([tips, shopOffers]);
    expect([levelOf(index), coins()]).toEqual([1, wealth.coins]);
  });
});

it('the lobby shows its time run down, and what comes in, and its seller sleeps when the time is over', () => {
  const park = start({ gate: { endTime: now + 101, income: 20, lastAddTime: now } });
  const dlg = openLobby(park);
  expect(read(dlg, 'timeProBar/title', 'incomeProBar/title', 'addTime', 'addIncome')).toEqual([
    '1分40秒',
    '20 / 760',
    '+2分',
    '+330',
  ]);
  pass(2);
  expect(read(dlg, 'timeProBar/title')).toEqual(['1分38秒']);
  RpcServer.parkData.event(ParkData.Event.IncomeAdd);
  const waiting = RpcServer.parkData.getTicketLobbyMoneyNum();
  expect(waiting).toBeGreaterThan(20);
  expect(read(dlg, 'incomeProBar/title')).toEqual([`${waiting} / 760`]);
  expect(find(dlg, 'sleeper').shown).toBe(false);
  pass(100);
  expect(read(dlg, 'timeProBar/title')).toEqual(['0秒']);
  expect(find(dlg, 'sleeper').shown).toBe(true);
});

it('a lobby that is shown twice ticks and listens once, and stops with its screen', () => {
  const park = start();
  const fill = vi.spyOn(TicketLobbyDlg.prototype, 'SetText');
  openLobby(park);
  const dlg = openLobby(park);
  fill.mockClear();
  pass(1.01);
  expect(fill).toHaveBeenCalledTimes(1);
  fill.mockClear();
  RpcServer.parkData.event(ParkData.Event.IncomeGet, 0);
  expect(fill).toHaveBeenCalledTimes(1);
  dlg.Close();
  pass(1);
  fill.mockClear();
  RpcServer.parkData.event(ParkData.Event.IncomeGet, 0);
  pass(2);
  expect(fill).not.toHaveBeenCalled();
});

it('a store shows what it earns and holds, now and with the next level', () => {
  const dlg = openStore(start());
  expect(read(dlg, 'name', 'ticketPrice', 'size', 'addPrice', 'addSize')).toEqual([
    '纪念品店',
    '2',
    '14400',
    '+1',
    '+7200',
  ]);
});

describe('the park', () => {
  it('opens for as long as its first level allows', () => {
    const { gate } = play();
    DlgMgr.fetchDlg(TicketOpenDlg);
    press(DlgMgr.getDlg(TicketOpenDlg)!, 'openBtn');
    expect([gate.isOpen, gate.data.endTime]).toEqual([true, now + Cfg.TicketLobbyUpdateCfg.update[0].time]);
    pass(1);
    expect(openScreens()).toBe('');
  });
});
