/*
 * Plays through the talent page by clicks and button presses, and checks points, levels, texts and
 * the way between the rows. The first test activates a pair and raises one of it until the points
 * run out; the second spends on several talents and takes the points back through a mocked
 * promotion. The helper choose must come before raise, since raise presses the button of the
 * window that choose opens.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { ItemBag } from '../../data/items/ItemBag';
import { Promise5T3 } from '../../foundation/Promise5';
import { find, openScreens, read, vorn } from '../../park/dialogs/fixture';
import { FreePromote, FreePromoteResult, FreePromoteWay } from '../../shop/promotions/FreePromote';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageBox } from '../../ui/dialogs/MessageBox';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { pass } from '../../ui/fixture';
import { openBattles, press } from '../view/fixture';
import { TalentState } from './kinds';
import { TalentDlg } from './TalentDlg';
import { TalentMgr } from './TalentMgr';
import type { TalentNode } from './TalentNode';
import { TalentUpgradeDlg } from './TalentUpgradeDlg';

afterEach(() => vi.restoreAllMocks());

const points = () => ItemBag.me.getItemNum(ItemBag.TalentPoint);

function open(talentPoints: number): { dlg: TalentDlg; node: (id: number) => TalentNode } {
  openBattles({ [vorn(1, 3)]: 1 }, talentPoints);
  DlgMgr.fetchDlg(TalentDlg);
  const nodes = new Map<number, TalentNode>();
  TalentMgr.me.traverseAll((node) => void nodes.set(node.id, node));
  return { dlg: DlgMgr.getDlg(TalentDlg)!, node: (id) => nodes.get(id)! };
}

const raise = () => press(DlgMgr.getDlg(TalentUpgradeDlg)!, 'upgradeBtn');
function choose(node: TalentNode): TalentUpgradeDlg {
  // Pages count from 0 and battle types from 1, so battle type 1 is page 0.
  DlgMgr.getDlg(TalentDlg)!.rootComponent.getController('page')!.page = node.battleType - 1;
  pass(1);
  // A click on the grid itself, so that the wrapper's own handler opens the window with node and
  // style.
  Reflect.get(node.nodeUI!, 'root').displayObject.event('click');
  return DlgMgr.getDlg(TalentUpgradeDlg)!;
}

it('activates a pair of talents, which opens the way to the next one', () => {
  const { dlg, node } = open(130);
  const way = () => node(1001).nodeUI!.line!.getController('show')!.pageName;
  const { factors, costs } = node(1001);
  choose(node(1001));
  raise();
  // One of the pair is not enough: the points are spent, but the way stays dark.
  expect([way(), dlg.GetTextField('n16')!.field.text]).toEqual(['dark', `技能点：${130 - costs[0]}`]);
  pass(1);
  expect(openScreens()).not.toContain('TalentUpgradeDlg');
  choose(node(1002));
  raise();
  expect([way(), node(1003).state]).toEqual(['lit', TalentState.can]);

  // This talent already has a level, so raising it leaves the window open and raise can follow
  // twice without another choose.
  const upgrade = choose(node(1001));
  const told = () => read(upgrade, 'curFactor', 'nextFactor', 'costNum');
  // Factors and costs are indexed by level: at level 1 the current factor is entry 0, while the
  // next factor and its cost are entry 1.
  expect(told()).toEqual([`${factors[0]}%`, `${factors[1]}%`, `${costs[1]}`]);
  raise();
  expect(told()).toEqual([`${factors[1]}%`, `${factors[2]}%`, `${costs[2]}`]);
  const tip = vi.spyOn(MessageTip, 'popLittleTip').mockImplementation(() => {});
  raise();
  expect(tip).toHaveBeenLastCalledWith('技能点不足');
  // The refused third level costs nothing: two levels of 1001 and one of 1002 are paid.
  expect([points(), node(1001).level]).toEqual([130 - costs[0] - node(1002).costs[0] - costs[1], 2]);
});

it('gives back what was spent, but only for a film that was seen', () => {
  const { dlg, node } = open(1000);
  // 1003 has to follow 1001 and 1002, as it stays closed until both have a level.
  for (const id of [1001, 1002, 1003, 2001]) {
    choose(node(id));
    raise();
  }
  choose(node(1001));
  raise();
  const left = points();
  // Without this, the full 1000 at the end would prove nothing.
  expect(left).toBeLessThan(1000);
  // Taken one by one: the first ask is cancelled, the second succeeds.
  const results: FreePromoteResult[] = [FreePromoteResult.Cancel, FreePromoteResult.Success];
  vi.spyOn(FreePromote.me, 'execute').mockImplementation(
    () => new Promise5T3((resolve) => resolve(results.shift()!, FreePromoteWay.Adv, undefined)),
  );
  const ask = () => {
    press(dlg, 'revertBtn');
    press(DlgMgr.getDlg(MessageBox)!, 'btn3');
    pass(1);
  };
  ask();
  expect(points()).toBe(left);
  ask();
  expect(points()).toBe(1000);
  expect([1001, 1003, 1004].map((id) => [node(id).level, node(id).state])).toEqual([
    [0, TalentState.can],
    [0, TalentState.cant],
    [0, TalentState.cant],
  ]);
  expect(node(1001).nodeUI!.line!.getController('show')!.pageName).toBe('dark');
  expect(find(dlg, 'page1').visible).toBe(true);
  // With nothing left to give back, the button must not even ask.
  press(dlg, 'revertBtn');
  expect(openScreens()).not.toContain('MessageBox');
});
