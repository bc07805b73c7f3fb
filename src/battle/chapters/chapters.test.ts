import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ItemBag } from '../../data/items/ItemBag';
import { TableServer } from '../../data/tables/TableServer';
import { Promise5T3 } from '../../foundation/Promise5';
import { openScreens, vorn } from '../../park/dialogs/fixture';
import { FreePromote, FreePromoteResult, FreePromoteWay } from '../../shop/promotions/FreePromote';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { pass } from '../../ui/fixture';
import { BattleMgr } from '../BattleMgr';
import { ChapterEndDlg } from '../view/ChapterEndDlg';
import { enterField, openBattles, press, pressCell } from '../view/fixture';
import { BattleVornChooseDlg } from './BattleVornChooseDlg';
import { ChapterChooseDlg } from './ChapterChooseDlg';

const tip = vi.fn();

beforeEach(() => {
  vi.spyOn(MessageTip, 'popLittleTip').mockImplementation(tip);
});
afterEach(() => {
  BattleMgr.me.endBattle();
  tip.mockClear();
  vi.restoreAllMocks();
});

/** All leagues before that one are won and paid. */
function standIn(chapter: number): void {
  BattleMgr.me.revertData();
  BattleMgr.me.chapterId = chapter;
  BattleMgr.me.chapterRewardProgress = chapter - 1;
}

it.each([
  ['a league that was won', 2, false, 0, '该联赛已完成，请挑战更高级联赛'],
  ['a league to come', 1, false, 1, '该联赛未解锁'],
  ['the last league, won today', -1, true, -2, '今日已通关此章节'],
  ['the place of a new league', -1, false, -1, '敬请期待'],
])('refuses %s', (_, chapter, isWon, place, words) => {
  openBattles({ [vorn(1, 6)]: 1 });
  const last = TableServer.battleTable.getChapterCount();
  const card = place < 0 ? last + 1 + place : place;
  standIn(chapter < 0 ? last : chapter);
  if (isWon) {
    BattleMgr.me.levelProgress = BattleMgr.me.chapter.levelCount;
    BattleMgr.me.chapterRewardProgress = last;
  }
  DlgMgr.fetchDlg(ChapterChooseDlg);
  pressCell(DlgMgr.getDlg(ChapterChooseDlg)!, card);
  expect(tip).toHaveBeenLastCalledWith(words);
  expect(openScreens()).not.toContain('BattleDlg');
});

it('leads to the next level of the present league, which it brings into view', () => {
  openBattles({ [vorn(1, 6)]: 1 });
  standIn(3);
  BattleMgr.me.levelProgress = 2;
  DlgMgr.fetchDlg(ChapterChooseDlg);
  const dlg = DlgMgr.getDlg(ChapterChooseDlg)!;
  const list = dlg.GetList('list')!;
  expect(list.scroll!.posX).toBe(675 - list.width / 2);
  const { levels, levelCount } = BattleMgr.me.chapter;
  expect(list.cellAt(2)!.asCom!.getChild('n3')!.text).toBe(`2/${levelCount}`);
  pressCell(dlg, 2);
  expect(BattleMgr.me.battleground!.levelId).toBe(levels[2]);
});

it.each(['a league', 'the last league'])('pays %s whose prize still waits, also on a later day', (which) => {
  openBattles({ [vorn(1, 6)]: 1 });
  const isLast = which === 'the last league';
  const won = isLast ? TableServer.battleTable.getChapterCount() : 2;
  standIn(isLast ? won : won + 1);
  if (isLast) BattleMgr.me.firstRewardProgress = BattleMgr.me.chapter.levelCount;
  BattleMgr.me.chapterRewardProgress = won - 1;
  const points = () => ItemBag.me.getItemNum(ItemBag.TalentPoint);
  for (let i = 0; i < 2; i += 1) {
    DlgMgr.fetchDlg(ChapterChooseDlg);
    const end = DlgMgr.getDlg(ChapterEndDlg);
    if (end) press(end, 'getBtn');
    pass(1);
    DlgMgr.closeDlg(ChapterChooseDlg);
    pass(1);
  }
  const { rewards } = TableServer.battleTable.getChapterByID(won)!;
  expect(points()).toBe(rewards.find(({ id }) => id === ItemBag.TalentPoint)!.num);
});

it.each([
  ['was left', false],
  ['was left for another one', true],
])('revives for a film or a share, once at a time and five times a day, also when the battle %s', (_, isNew) => {
  openBattles({ [vorn(1, 3)]: 1 });
  enterField();
  const [fallen] = BattleMgr.me.battleground!.awaitSoldiers;
  fallen.hp = 0;
  BattleMgr.me.saveBattleVornInfo();
  const choose = () => {
    DlgMgr.fetchDlg(BattleVornChooseDlg, (dlg) => dlg.setDataSource([fallen]));
    return DlgMgr.getDlg(BattleVornChooseDlg)!;
  };
  const dlg = choose();
  pressCell(dlg, 0, 'n0');
  expect(tip).toHaveBeenLastCalledWith('阵亡沃恩无法出战');

  let end!: (result: FreePromoteResult) => void;
  const film = vi.spyOn(FreePromote.me, 'execute').mockImplementation(
    () =>
      new Promise5T3((resolve) => {
        end = (result) => resolve(result, FreePromoteWay.Adv, undefined);
      }),
  );
  pressCell(dlg, 0, 'reviveBtn');
  expect(dlg.GetList('list')!.cellAt(0)!.asCom!.getChild('reviveBtn')!.asButton!.enabled).toBe(false);
  end(FreePromoteResult.Cancel);
  expect(fallen.isDead).toBe(true);
  pressCell(dlg, 0, 'reviveBtn');
  BattleMgr.me.endBattle();
  if (isNew) enterField();
  end(FreePromoteResult.Success);
  expect(dlg.GetUIChild('desc')!.text).toBe('剩余复活次数：4');
  BattleMgr.me.saveBattleVornInfo();
  const [{ isMaxHp, hasRevive }] = BattleMgr.me.getBattleVornInfo();
  expect([isMaxHp, hasRevive, BattleMgr.me.dayReviveTimes]).toEqual([true, true, 1]);

  BattleMgr.me.dayReviveTimes = 5;
  film.mockClear();
  fallen.hp = 0;
  pressCell(choose(), 0, 'reviveBtn');
  expect(tip).toHaveBeenLastCalledWith('今日复活次数不足');
  expect(film).not.toHaveBeenCalled();
  press(dlg, 'sys_closeButton');
});
