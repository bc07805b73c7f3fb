/*
 * Opens the real collection dialog for a player with given pieces, presses the buttons on its
 * cards, and compares what the cards show with what is left in the bag. The last test replaces the
 * guide services to see which button the guide is bound to.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import { TableServer } from '../../data/tables/TableServer';
import { play } from '../../park/dialogs/fixture';
import { guideProgressSlot } from '../../park/services';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { guideSlot } from '../../ui/services';
import { CollectionDlg } from './CollectionDlg';

/**
 * In the order of their cards: 0, 1 and 2.
 */
const [furnace, trowel, chest] = [401, 402, 403];

/**
 * The pieces go into the bag before the dialog opens, because OnInit fills the cards and picks the
 * guide's target right then.
 */
function open(items: Record<number, number> = {}): CollectionDlg {
  play();
  for (const [id, num] of Object.entries(items)) ItemBag.me.addItem(Number(id), num);
  DlgMgr.fetchDlg(CollectionDlg);
  return DlgMgr.getDlg(CollectionDlg)!;
}

/** What each next level of a collectible costs. */
const prices = (id: number) =>
  TableServer.collectionTable.getCollection(id)!.flatMap(({ upgradeNum }) => (upgradeNum > 0 ? upgradeNum : []));

const card = (dlg: CollectionDlg, i: number) => dlg.GetList('list')!.getChildAt(i)!.asCom!;
/**
 * For each part: false when hidden, its text when it has one, otherwise its name. So 'lvTxt' in a
 * result means a label that is shown but empty, as at level 0.
 */
const see = (dlg: CollectionDlg, i: number) =>
  ['lvTxt', 'upgradeBtn', 'progress', 'new'].map((name) => {
    const child = card(dlg, i).getChild(name)!;
    return child.shown && (child.text || name);
  });

beforeEach(() => {
  NotifyMgr.me.regNode(NotifyNodeID.collection, () => '');
  vi.spyOn(console, 'log').mockImplementation(() => {});
});

afterEach(() => vi.restoreAllMocks());

// Of 4 pieces the first press takes 1 and the second 2. The last piece doesn't cover the third
// price, so the third press changes nothing.
it('pieces put a collectible up, and raise it as far as they go', () => {
  const dlg = open({ [furnace]: 4 });
  expect([see(dlg, 0), see(dlg, 1)]).toEqual([
    ['lvTxt', '激  活', false, 'new'],
    ['lvTxt', false, '0/1', false],
  ]);
  const press = () => card(dlg, 0).getChild('upgradeBtn')!.event('click');
  press();
  expect([see(dlg, 0), ItemBag.me.getItemNum(furnace)]).toEqual([['LV.1', '升  级', false, false], 3]);
  press();
  expect(see(dlg, 0)).toEqual(['LV.2', false, `1/${prices(furnace)[2]}`, false]);
  press();
  expect([RpcServer.vornData.getCollectionLevel(furnace), ItemBag.me.getItemNum(furnace)]).toEqual([2, 1]);
});

it('at the top there is nothing more to pay', () => {
  const tip = vi.spyOn(MessageTip, 'popLittleTip').mockReturnValue();
  const dlg = open({ [chest]: 50 });
  // Five presses reach the top, and the other two only bring the tip, without taking pieces.
  for (let i = 0; i < 7; i += 1) card(dlg, 2).getChild('upgradeBtn')!.event('click');
  expect([see(dlg, 2)[0], ItemBag.me.getItemNum(chest)]).toEqual([
    'LV.5',
    50 - prices(chest).reduce((sum, price) => sum + price),
  ]);
  expect(tip.mock.calls).toEqual([['已满级'], ['已满级']]);
});

it('who is led here finds the first one that can be put up', () => {
  const bindBtn = vi.fn();
  guideSlot.fill({ isGuiding: () => true, checkIsGuiding: () => true, bindBtn, unbindBtn: () => {} });
  guideProgressSlot.fill({ checkGuideDone: () => false });
  // The first card has no pieces and is passed over. The second and third could both be put up,
  // and only the earlier one is bound.
  const dlg = open({ [trowel]: 1, [chest]: 1 });
  expect(bindBtn.mock.calls.map(([, target]) => target)).toEqual([card(dlg, 1).getChild('upgradeBtn')]);
});
