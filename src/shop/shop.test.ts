import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { ShopItem } from '../../world/tables/types';
import { ItemBag } from '../data/items/ItemBag';
import { Player } from '../data/player/Player';
import { RpcServer } from '../data/records/RpcServer';
import { Cfg } from '../foundation/Cfg';
import { frameClock } from '../foundation/FrameClock';
import { Promise5T3 } from '../foundation/Promise5';
import { TimeUtil } from '../foundation/TimeUtil';
import { Stat } from '../link/Stat';
import { flyPlainly, openHome } from '../park/home/fixture';
import { DlgMgr } from '../ui/DlgMgr';
import { MessageBox } from '../ui/dialogs/MessageBox';
import { MessageTip } from '../ui/dialogs/MessageTip';
import { pass } from '../ui/fixture';
import { guideSlot } from '../ui/services';
import { ItemPoorDlg } from './ItemPoorDlg';
import { FreePromote, FreePromoteResult } from './promotions/FreePromote';
import { ShopDlg } from './ShopDlg';
import { ShopMgr } from './ShopMgr';

const { MoneyId: coin, DiamondId: diamond, FishingTicket: ticket, MoneyBagId: purse, PowerId: stamina } = ItemBag;
const bomb = 4;

/** Ends the video that is being shown. */
let endVideo: (result: FreePromoteResult) => void;
let tips: string[];

/** The shop has only this. */
function sell(...offers: (Partial<ShopItem> & { id: number })[]): void {
  const fill = (offer: Partial<ShopItem> & { id: number }, i: number): ShopItem => ({
    ...{ idx: i, globalID: i + 1, number: 1, name: 'x', costTp: 1, costID: coin, costNum: 10 },
    ...offer,
  });
  const all = offers.map(fill);
  Cfg.ShopCfg = [{ items: all.filter(({ lockFunc }) => !lockFunc), lockItems: all.filter(({ lockFunc }) => lockFunc) }];
}

const shop = () => DlgMgr.getDlg(ShopDlg)!;
const openShop = () => DlgMgr.fetchDlg(ShopDlg);
const cells = () =>
  shop()
    .GetList('list')!
    .children.map((cell) => cell.asCom!);
const buttonOf = (index = 0) => cells()[index].getChild('buyBtn')!.asButton!;
const buy = (index = 0) => buttonOf(index).fireClick();
/** The button as the player sees it. */
function look(index = 0): string {
  const button = buttonOf(index);
  const page = button.getController('c1')!.pageName;
  const text = button.getChild(page === 'buy' ? 'costNum' : 'cd')!.text;
  return button.enabled && !button.greyed ? text! : `(${text})`;
}
const has = (...ids: number[]) => ids.map((id) => ItemBag.me.getItemNum(id));

beforeEach(() => {
  openHome();
  flyPlainly(1);
  tips = [];
  for (const kind of ['popInfoTip', 'popSuccessTip', 'popLittleTip', 'popTip'] as const) {
    vi.spyOn(MessageTip, kind).mockImplementation((text: string | null) => void tips.push(text!));
  }
  vi.spyOn(FreePromote.me, 'execute').mockImplementation(
    () => new Promise5T3((resolve) => (endVideo = (result) => resolve(result, 1, undefined))),
  );
  ItemBag.me.addItem(coin, 100);
});
afterEach(() => vi.restoreAllMocks());

describe('a purchase with items', () => {
  it('waits after the first, and ends at the limit of the day', () => {
    sell({ id: ticket, limit: 2, cd: 60 });
    openShop();
    buy();
    expect([has(coin, ticket), look(), tips]).toEqual([[90, 1], '(1分)', ['成功获得钓鱼券x1']]);
    pass(30);
    expect(look()).toBe('(30秒)');
    pass(31);
    expect(look()).toBe('10');
    buy();
    buy();
    expect([has(coin, ticket), look(), tips.at(-1)]).toEqual([[80, 2], '(10)', Cfg.ShopItemLimitTip]);
    frameClock.step(86_400_000);
    buy();
    expect(has(coin, ticket)).toEqual([70, 3]);
  });

  it('asks before it takes diamonds, and looks again at what there is', () => {
    sell({ id: ticket, name: '票', costID: diamond, costNum: 5 });
    openShop();
    buy();
    expect(tips).toEqual(['数量不足']);
    ItemBag.me.addItem(diamond, 8);
    const ask = vi.spyOn(MessageBox, 'popYesNo').mockReturnValue(null as never);
    buy();
    buy();
    expect([ask.mock.calls[0][0], has(diamond)]).toEqual(['购买票需要消耗5钻石', [8]]);
    for (const [, , , , caller, yes] of ask.mock.calls) yes!.call(caller, null as never);
    expect([has(diamond, ticket), tips.at(-1)]).toEqual([[3, 1], '数量不足']);
  });

  it('pays in parts of a purse what these are worth', () => {
    sell({ id: ticket, costID: purse, costNum: 2 });
    const price = ItemBag.me.goldCoinPartToNum(2);
    ItemBag.me.addItem(coin, price);
    openShop();
    expect(look()).toBe(String(price));
    buy();
    expect(has(coin, ticket)).toEqual([100, 1]);
  });

  it('gives the first bomb away to those who are being led', () => {
    sell({ id: bomb, costNum: 1000, limit: 1 });
    const bindBtn = vi.fn();
    guideSlot.fill({ isGuiding: () => true, checkIsGuiding: (name) => name === Cfg.GuideName.UseBoom, bindBtn });
    openShop();
    expect([look(), bindBtn.mock.calls.map(([id]) => id)]).toEqual([
      '本次免费',
      expect.arrayContaining([Cfg.GuideUIID.buyBoomBtn, Cfg.GuideUIID.shopCloseBtn]),
    ]);
    buy();
    buy();
    expect(has(coin, bomb)).toEqual([100, 1]);
  });
});

describe('a purchase for a video', () => {
  const video = { costTp: 2 as const, costID: undefined, costNum: undefined };

  it('lets coins fly to the bar, and counts them', () => {
    const track = vi.spyOn(Stat, 'track');
    sell({ id: purse, ...video });
    Cfg.ShopCoinsNum = [1, 7];
    vi.spyOn(Player, 'level', 'get').mockReturnValue(99);
    const worth = ItemBag.me.goldCoinPartToNum(7);
    openShop();
    expect(look()).toBe('免费');
    buy();
    expect(buttonOf().enabled).toBe(false);
    endVideo(FreePromoteResult.Success);
    expect([has(coin), tips, track.mock.calls]).toEqual([[100], [`成功获得金币x${worth}`], [['ShopAdvCoin']]]);
    pass(2);
    expect([has(coin), ItemBag.me.cionBuyTimesToday, look()]).toEqual([[100 + worth], 1, '免费']);
  });

  it('pays at once when the shop has closed meanwhile', () => {
    sell({ id: diamond, number: 5, cd: 60, ...video });
    openShop();
    buy();
    shop().Close();
    pass(1);
    endVideo(FreePromoteResult.Success);
    expect([has(diamond), ShopMgr.me.shopCD]).toEqual([[5], {}]);
  });

  it('sells stamina as long as its videos last', () => {
    const rest = vi.spyOn(FreePromote.me, 'getPromoteRestLoop').mockReturnValue(1);
    sell({ id: stamina, number: 3, limit: 1, ...video }, { id: stamina, number: 20, costID: diamond, costNum: 40 });
    const before = Player.power;
    openShop();
    for (let i = 0; i < 2; i += 1) {
      buy();
      endVideo(FreePromoteResult.Success);
    }
    expect([Player.power - before, RpcServer.powerData.powerBuyCountToday]).toEqual([6, 2]);
    rest.mockReturnValue(0);
    buy();
    expect([tips.at(-1), buttonOf().enabled]).toEqual(['免费次数用完啦，每日0点、18点重置', true]);
    ItemBag.me.addItem(diamond, 40);
    vi.spyOn(MessageBox, 'popYesNo').mockImplementation((...[, , , , caller, yes]) => {
      yes!.call(caller, null as never);
      return null as never;
    });
    buy(1);
    expect([Player.power - before, has(diamond)]).toEqual([26, [0]]);
  });

  it('takes nothing for stamina that the player couldn’t hold', () => {
    sell({ id: stamina, number: 10, ...video }, { id: stamina, number: 20, costID: diamond, costNum: 40 });
    ItemBag.me.addItem(diamond, 40);
    RpcServer.powerData.addPower(90 - Player.power);
    openShop();
    buy(0);
    buy(1);
    expect(FreePromote.me.execute).not.toHaveBeenCalled();
    expect([has(diamond), Player.power, tips.length]).toEqual([[40], 90, 2]);
  });

  it('turns grey with the last video of the day', () => {
    sell({ id: diamond, ...video });
    const next = vi.spyOn(FreePromote.me, 'getNextPromote');
    openShop();
    expect(look()).toBe('免费');
    buy();
    next.mockReturnValue(undefined);
    endVideo(FreePromoteResult.Success);
    expect(look()).toBe('(免费)');
  });

  it('costs nothing when it is broken off', () => {
    sell({ id: diamond, ...video });
    openShop();
    buy();
    endVideo(FreePromoteResult.Cancel);
    expect([has(diamond), tips, buttonOf().enabled]).toEqual([[0], [], true]);
  });
});

it('has more on sale as soon as a function opens, and sells from each cell what it shows', () => {
  sell({ id: ticket, name: 'ticket', idx: 2 }, { id: bomb, name: 'bomb', idx: 1, lockFunc: 'boom' });
  openShop();
  const names = () => cells().map((cell) => cell.getChild('title')!.text);
  expect(names()).toEqual(['ticket']);
  RpcServer.funcData._internal_unlockFunc('boom');
  expect(names()).toEqual(['bomb', 'ticket']);
  buy(0);
  expect(has(coin, bomb, ticket)).toEqual([90, 1, 0]);
});

describe('an item that runs out', () => {
  const poor = () => DlgMgr.getDlg(ItemPoorDlg)!;
  const read = (...names: string[]) =>
    names.map((name) => poor().GetUIChild(name)!).map((one) => one.visible && one.text);
  const claim = () => poor().GetButton('button')!.fireClick();

  it('is offered for a video', () => {
    vi.spyOn(FreePromote.me, 'getPromoteRestLoop').mockReturnValueOnce(3).mockReturnValueOnce(3).mockReturnValue(-1);
    const before = Player.power;
    ItemPoorDlg.needItem(stamina);
    expect(read('title', 'numText', 'tip')).toEqual(['体力不足', '+10', '每日0点、18点重置免费次数(剩余3次)']);
    claim();
    endVideo(FreePromoteResult.Success);
    pass(1);
    expect([Player.power - before, tips, poor()]).toEqual([10, ['成功获得体力x10'], null]);
    ItemPoorDlg.needItem(stamina);
    expect(read('tip')).toEqual(['每日0点、18点重置免费次数']);
  });

  it('brings as many coins as the shop does', () => {
    Cfg.ShopCoinsNum = [30, 7];
    vi.spyOn(Player, 'level', 'get').mockReturnValue(99);
    ItemPoorDlg.needItem(coin);
    const worth = ItemBag.me.goldCoinPartToNum(7);
    expect(read('numText')).toEqual([`+${worth}`]);
    claim();
    endVideo(FreePromoteResult.Success);
    pass(2);
    expect(has(coin)).toEqual([100 + worth]);
  });

  it('sends to the shop when it is used up for now', () => {
    const [{ shopGlobalID }] = Cfg.ShopPoorItems;
    ShopMgr.me.shopCD = { [shopGlobalID]: TimeUtil.nowTime + 60 };
    ItemPoorDlg.needItem(coin);
    expect([tips, Boolean(shop()), poor()]).toEqual([['金币数量不足'], true, null]);
  });

  it('is paid though the player has left', () => {
    const { shopGlobalID } = Cfg.ShopPoorItems.find(({ itemID }) => itemID === diamond)!;
    const onSale = Cfg.ShopCfg[0].items.find(({ globalID }) => globalID === shopGlobalID)!;
    ItemPoorDlg.needItem(diamond);
    claim();
    poor().Close();
    pass(1);
    endVideo(FreePromoteResult.Success);
    expect(has(diamond)).toEqual([onSale.number]);
  });

  it('can be asked for again after a video that was broken off, but not at the limit', () => {
    ItemPoorDlg.needItem(diamond);
    const button = poor().GetButton('button')!;
    claim();
    endVideo(FreePromoteResult.Cancel);
    expect(button.enabled).toBe(true);
    claim();
    endVideo(FreePromoteResult.Limit);
    expect([button.enabled, tips]).toEqual([false, ['今日获取次数已达上限']]);
  });

  it('isn’t spoken of where there is none to be had', () => {
    ItemPoorDlg.needItem(bomb);
    expect([tips, poor()]).toEqual([[], null]);
  });
});
