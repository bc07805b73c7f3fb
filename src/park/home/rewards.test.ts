import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { book, credit } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import { RewardType, RewardVO } from '../../data/rewards';
import { TableServer } from '../../data/tables/TableServer';
import { DlgMgr } from '../../ui/DlgMgr';
import { pass } from '../../ui/fixture';
import { VornPark } from '../VornPark';
import { flyPlainly, openHome } from './fixture';
import { GeneralRewardDlg } from './GeneralRewardDlg';
import { GeneralRewardMuchDlg } from './GeneralRewardMuchDlg';

const { MoneyId: coin, MoneyBagId: part, DiamondId: diamond, InviteLetter: letter, PowerId: stamina } = ItemBag;
const relic = 402;
const vorn = 10011;

const item = (id: number, num: number) => new RewardVO(id, num, RewardType.Item);
const fossil = () => new RewardVO(TableServer.vornTable.getVorn(vorn)!.parts[0].id, 2, RewardType.Fossil);
const aVorn = (num = 1) => new RewardVO(vorn, num, RewardType.Vorn);
const everything = () => [
  ...[item(coin, 12_500), item(part, 3), item(diamond, 20), item(stamina, 2), item(relic, 1), item(letter, 2)],
  ...[fossil(), aVorn(), new RewardVO(999, 1, RewardType.Fossil)],
];

const show = (rewards: RewardVO[], title?: string | null, ended?: () => void) =>
  GeneralRewardDlg.show(book({ gain: rewards }), title, ended);
const popup = () => DlgMgr.getDlg(GeneralRewardDlg)!;
const textsOf = (dlg: GeneralRewardDlg | GeneralRewardMuchDlg, name: string) =>
  dlg.GetList('list')!.children.map((row) => row.asCom!.getChild(name)!.text);
/** What the player has of all that these tests give. */
const purse = () => ({
  items: [coin, diamond, relic, letter].map((id) => ItemBag.me.getItemNum(id)),
  stamina: RpcServer.powerData.curPower - stamina0,
  fossils: RpcServer.vornData.getFossilNum(fossil().id),
  vorns: RpcServer.vornData.getVornNum(),
});
let stamina0: number;
let parts: number;

beforeEach(() => {
  openHome();
  flyPlainly(4);
  stamina0 = RpcServer.powerData.curPower;
  parts = ItemBag.me.goldCoinPartToNum(3);
});
afterEach(() => vi.restoreAllMocks());

describe('the reward popup', () => {
  it('names what there is, and gives it after two seconds', () => {
    show(everything());
    const name = TableServer.vornTable.getVorn(vorn)!.name;
    const { name: relicName } = ItemBag.me.fetchItemBase(relic);
    const [, , , , , , , , unknown] = textsOf(popup(), 'desc');
    expect([...textsOf(popup(), 'desc'), popup().GetUIChild('title')!.text]).toEqual([
      ...['X12500', `X${parts}`, 'X20', `${ItemBag.me.fetchItemBase(stamina).name}X2`, relicName],
      ...[`${ItemBag.me.fetchItemBase(letter).name}X2`, `${name}化石X2`, name, unknown, '恭喜获得'],
    ]);
    const nothing = purse();
    pass(1.9);
    expect(purse()).toEqual(nothing);
    pass(3);
    expect(purse()).toEqual({ items: [12_500 + parts, 20, 1, 2], stamina: 2, fossils: 2, vorns: 1 });
    expect(DlgMgr.getDlg(GeneralRewardDlg)).toBe(null);
  });

  it('gives once, whoever closes it', () => {
    const ended = vi.fn();
    show([item(letter, 1)], '签到奖励', ended);
    expect(popup().GetUIChild('title')!.text).toBe('签到奖励');
    pass(1.9);
    popup().GetUIChild('mask')!.event('click');
    expect([ItemBag.me.getItemNum(letter), ended.mock.calls.length]).toEqual([1, 0]);
    pass(3);
    show([item(letter, 1)], null, ended);
    DlgMgr.closeDlg(GeneralRewardDlg);
    pass(3);
    expect([ItemBag.me.getItemNum(letter), ended.mock.calls.length]).toEqual([2, 2]);
  });

  it('gives the first reward before it shows the next', () => {
    const order: string[] = [];
    const ended = (name: string) => () => order.push(`${name} ${ItemBag.me.getItemNum(letter)}`);
    show([item(letter, 1)], null, () => {
      ended('first')();
      show([item(letter, 10)], null, ended('asked by the first'));
    });
    pass(1.5);
    show([item(letter, 100)], null, ended('second'));
    expect([textsOf(popup(), 'desc').length, order]).toEqual([1, ['first 1', 'asked by the first 11']]);
    pass(1.9);
    expect(ItemBag.me.getItemNum(letter)).toBe(11);
    pass(1);
    expect([ItemBag.me.getItemNum(letter), order.at(-1)]).toEqual([111, 'second 111']);
  });

  it('only shows what the player has already', () => {
    const receipt = book({ gain: everything() });
    credit(receipt);
    const before = purse();
    GeneralRewardDlg.show(receipt);
    pass(3);
    GeneralRewardDlg.showRewardNotItem([{ num: 3, icon: 'ui://GameUI/icon_dig' }]);
    expect(textsOf(popup(), 'desc')).toEqual(['x3']);
    pass(3);
    expect([purse(), DlgMgr.getDlg(GeneralRewardDlg)]).toEqual([before, null]);
  });

  it('makes room for a new vorn and looks for it', () => {
    const locate = vi.spyOn(VornPark.me, 'locateBuildingByVornID');
    show([aVorn()]);
    pass(3);
    expect(locate.mock.results).toEqual([{ type: 'return', value: true }]);
  });
});

describe('the popup for many rewards', () => {
  function open(gain: RewardVO[], showOnly: boolean, mark?: () => void): GeneralRewardMuchDlg {
    const claim = showOnly ? null : () => book({ gain, mark });
    DlgMgr.fetchDlg(GeneralRewardMuchDlg, (dlg) => dlg.fillData(gain, '探索完成', claim));
    return DlgMgr.getDlg(GeneralRewardMuchDlg)!;
  }

  it('gives them with its button, once', () => {
    const taken = vi.fn(() => expect(purse().items).toEqual([0, 0, 0, 0]));
    const dlg = open(everything(), false, taken);
    const relicName = ItemBag.me.fetchItemBase(relic).name;
    const vornName = TableServer.vornTable.getVorn(vorn)!.name;
    expect(textsOf(dlg, 'title')).toEqual([
      ...['12500', String(parts), '20', '2', `${relicName}X1`, '2', '2', `${vornName}X1`, '1'],
    ]);
    dlg.GetButton('btn')!.fireClick();
    dlg.GetButton('btn')!.fireClick();
    pass(3);
    expect(purse()).toEqual({ items: [12_500 + parts, 20, 1, 2], stamina: 2, fossils: 2, vorns: 1 });
    expect([taken.mock.calls.length, dlg.closed]).toEqual([1, true]);
  });

  it('leaves them where they are when nobody presses it', () => {
    const taken = vi.fn();
    open([item(letter, 1)], false, taken).Close();
    pass(3);
    const shown = open([item(letter, 1)], true, taken);
    shown.GetButton('btn')!.fireClick();
    pass(3);
    expect([ItemBag.me.getItemNum(letter), taken.mock.calls]).toEqual([0, []]);
  });

  it('gives the first ones before it shows the next', () => {
    const taken = vi.fn();
    open([item(letter, 1)], false, taken);
    const dlg = open([item(letter, 10)], false);
    expect([ItemBag.me.getItemNum(letter), taken.mock.calls.length, textsOf(dlg, 'title')]).toEqual([1, 1, ['10']]);
  });
});
