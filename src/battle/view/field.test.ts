import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { ItemCount } from '../../../world/tables/types';
import { ItemBag } from '../../data/items/ItemBag';
import { RpcServer } from '../../data/records/RpcServer';
import { TableServer } from '../../data/tables/TableServer';
import { stage } from '../../engine/tree/Stage';
import { GComponent } from '../../kit/GComponent';
import { find, openScreens, vorn } from '../../park/dialogs/fixture';
import { functionSlot } from '../../park/services';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { pass } from '../../ui/fixture';
import { BattleMgr } from '../BattleMgr';
import { BattleVornChooseDlg } from '../chapters/BattleVornChooseDlg';
import { type AttackRecord, BattleAttackType } from '../fight/kinds';
import { setDice } from '../fixture';
import type { BattleDlg } from './BattleDlg';
import { ChapterEndDlg } from './ChapterEndDlg';
import { drawFossil } from './drawFossil';
import { enterField, fight, openBattles, press, pressCell } from './fixture';
import { HurtEffect, HurtEffectType } from './HurtEffect';
import { LevelEndDlg } from './LevelEndDlg';

const tip = vi.fn();

beforeEach(() => {
  vi.spyOn(MessageTip, 'popLittleTip').mockImplementation(tip);
});
afterEach(() => {
  BattleMgr.me.endBattle();
  tip.mockClear();
  vi.restoreAllMocks();
});

const cups = (field: BattleDlg) =>
  field
    .GetList('list', 'topPart')!
    .children.map((cup) => cup.asCom!.getController('state')!.page)
    .join('');
const points = () => ItemBag.me.getItemNum(ItemBag.TalentPoint);
const pointsIn = (rewards: ItemCount[]) => rewards.find(({ id }) => id === ItemBag.TalentPoint)!.num;
const result = () => DlgMgr.getDlg(LevelEndDlg)!;

it('goes through a league by its buttons, from the first fight to the prize', () => {
  openBattles({ [vorn(1, 6)]: 3 });
  const field = enterField();
  press(field, 'bottomPart/startBtn');
  expect(tip).toHaveBeenLastCalledWith('请先出战沃恩');
  const { levels, rewards } = BattleMgr.me.chapter;
  for (const [won, level] of levels.entries()) {
    expect(cups(field)).toBe(`${'0'.repeat(won)}1${'2'.repeat(levels.length - won - 1)}`);
    const gain = pointsIn(TableServer.battleTable.getLevelByID(level).firstRewards);
    fight(field);
    const held = points();
    if (won) {
      press(result(), 'getBtn');
      press(result(), 'getBtn');
    } else {
      // Whoever closes it: the prize is won.
      result().Close();
      pass(0.5);
    }
    expect(points() - held).toBe(gain);
    pass(1);
  }
  const end = DlgMgr.getDlg(ChapterEndDlg)!;
  functionSlot.fill({ isFuncOpen: () => true });
  const held = points();
  press(end, 'getBtn');
  press(end, 'getBtn');
  pass(1);
  expect([points() - held, BattleMgr.me.chapterId, BattleMgr.me.chapterRewardProgress]).toEqual([
    pointsIn(rewards),
    2,
    1,
  ]);
  expect(openScreens()).toContain('ChapterChooseDlg');
  expect(openScreens()).not.toContain('BattleDlg');
});

it('keeps the fighters on their places when the window changes during a fight', () => {
  openBattles({ [vorn(1, 6)]: 1 });
  const field = enterField();
  const height = (place: string) => find(field, place).y / field.window.height;
  const before = height('f_1');
  press(field, 'bottomPart/chooseBtn');
  press(field, 'bottomPart/startBtn');
  const { originX } = BattleMgr.me.battleground!.battleHelper.getSameCompsVorn(0)[0];
  while (find(field, 'f_1').x === originX) pass(0.05);
  stage.fit(720, 1560);
  for (let seconds = 0; seconds < 60 && !DlgMgr.getDlg(LevelEndDlg); seconds += 0.5) pass(0.5);
  expect(height('f_1')).toBeCloseTo(before);
  stage.fit(720, 1280);
});

it('lets the winners cheer before the result covers them, though it counts already', () => {
  openBattles({ [vorn(1, 6)]: 3 });
  const field = enterField();
  press(field, 'bottomPart/chooseBtn');
  press(field, 'bottomPart/startBtn');
  for (let seconds = 0; seconds < 120 && !DlgMgr.getDlg(LevelEndDlg); seconds += 0.05) pass(0.05);
  const { window } = result();
  const looks = () => [window.alpha, window.touchable];
  pass(0.3);
  expect([looks(), BattleMgr.me.levelProgress]).toEqual([[0, false], 1]);
  pass(0.7);
  expect(looks()).toEqual([1, true]);
});

it('leaves the field to the enemies after a lost fight, for another try', () => {
  openBattles({ [vorn(1, 2)]: 1 });
  const [enemy] = TableServer.battleTable.getLevelByID(1).npcIds;
  Object.assign(TableServer.battleTable.getEnemyByID(enemy)!, { attack: 900, hp: 9000 });
  const field = enterField();
  fight(field);
  press(result(), 'backBtn');
  pass(1);
  expect(cups(field)).toBe('12222');
  expect(['f_1', 'e_1'].map((place) => find(field, `${place}/bloodBar`).visible)).toEqual([false, true]);
  press(field, 'bottomPart/startBtn');
  expect(tip).toHaveBeenLastCalledWith('请先出战沃恩');
});

it('lets the player choose who stands on a place, but not during a fight', () => {
  openBattles({ [vorn(1, 3)]: 1, [vorn(1, 4)]: 1, [vorn(1, 5)]: 2 });
  const field = enterField();
  press(field, 'bottomPart/chooseBtn');
  press(field, 'e_1');
  expect(openScreens()).not.toContain('BattleVornChooseDlg');
  press(field, 'f_2');
  const choice = DlgMgr.getDlg(BattleVornChooseDlg)!;
  expect(choice.GetList('list')!.count).toBe(1);
  pressCell(choice, 0, 'n0');
  pass(1);
  const team = BattleMgr.me.battleground!.awaitSoldiers.filter(({ isBattle }) => isBattle);
  expect(team.map(({ vornBase }) => vornBase.level)).toEqual([5, 4, 3]);
  const begins = vi.spyOn(BattleMgr.me.battleground!, 'startRound');
  for (const wait of [0, 0.1, 2]) {
    pass(wait);
    press(field, 'bottomPart/startBtn');
  }
  press(field, 'f_2');
  expect(openScreens()).not.toContain('BattleVornChooseDlg');
  expect(begins).toHaveBeenCalledTimes(1);
});

it.each([
  [BattleAttackType.normalAttack, false, 'NormalHurt', '-120'],
  [BattleAttackType.normalAttack, true, 'NormalHurt', 'i-120'],
  [BattleAttackType.critAttack, false, 'CritHurt', 'b -120'],
  [BattleAttackType.critAttack, true, 'CritHurt', 'ib -120'],
  [BattleAttackType.defend, true, 'defend', 'id -120'],
])('writes a blow of kind %i (beats the type: %s) as %s %s', (atkType, isRestrain, child, text) => {
  openBattles({ [vorn(1, 3)]: 1 });
  const field = enterField();
  press(field, 'bottomPart/chooseBtn');
  const over = vi.fn();
  const { battleHelper } = BattleMgr.me.battleground!;
  battleHelper.getSameCompsVorn(0)[0].sceneVorn.doHit({ atkType, isRestrain, hurt: 120 } as AttackRecord, over);
  const shown = field.window.children.filter(({ asCom }) => asCom?.findChild('CritHurt')).at(-1)!.asCom!;
  expect(shown.children.filter(({ visible }) => visible).map(({ name, text: words }) => [name, words])).toEqual([
    [child, text],
  ]);
  pass(1);
  expect(over).toHaveBeenCalledTimes(1);
});

it.each(['doAttack', 'doSkill'] as const)('%s hits once, and is over', (deed) => {
  openBattles({ [vorn(1, 3)]: 1 });
  const field = enterField();
  press(field, 'bottomPart/chooseBtn');
  const { battleHelper } = BattleMgr.me.battleground!;
  const [hit, dodge, over] = [vi.fn(), vi.fn(), vi.fn()];
  const { sceneVorn } = battleHelper.getSameCompsVorn(0)[0];
  if (deed === 'doSkill') sceneVorn.doSkill(hit, over);
  else sceneVorn.doAttack(hit, dodge, over);
  pass(5);
  expect([hit, over].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});

it('keeps twenty idle numbers, and none whose screen has gone', () => {
  openBattles({ [vorn(1, 3)]: 1 });
  const idle = Reflect.get(HurtEffect, '_idle') as HurtEffect[];
  idle.length = 0;
  const field = new GComponent();
  for (let i = 0; i < 25; i += 1) HurtEffect.pop(HurtEffectType.Normal, field, '-1');
  pass(2);
  expect(idle).toHaveLength(20);
  HurtEffect.pop(HurtEffectType.Miss, field);
  field.dispose();
  pass(2);
  expect(idle).toHaveLength(19);
});

describe('a level that is won again', () => {
  it.each([
    [5, 0, [1, 2]],
    [5, 1, [3, 4]],
    [5, 2, [5]],
    [2, 0, [1]],
    [2, 1, [1]],
    [2, 2, [2]],
  ])('with %i dig levels open, gives a fossil of grade %i from the levels %j', (open, grade, levels) => {
    openBattles({ [vorn(1, 3)]: 1 });
    vi.spyOn(RpcServer.digData, 'unlockLevelNum').mockReturnValue(open);
    const weights = [0, 1, 2].map((one) => Number(one === grade));
    const found = new Set<number>();
    for (let luck = 0.001; luck < 1; luck += 0.01) {
      setDice(0.5, luck);
      const { type } = TableServer.vornTable.getVornByFossilID(drawFossil(weights)!)!;
      found.add(type);
    }
    const species = levels.flatMap((level) => TableServer.digLevelTable.getDigLevel(level)!.existVorn);
    expect([...found].sort()).toEqual([...new Set(species.map((id) => TableServer.vornTable.getVornType(id)))].sort());
  });

  it('pays the ordinary reward and the fossil, or none where nobody may dig', () => {
    openBattles({ [vorn(1, 6)]: 3 });
    BattleMgr.me.firstRewardProgress = 5;
    const gain = vi.spyOn(RpcServer.vornData, 'addFossilNum');
    const unlocked = vi.spyOn(RpcServer.digData, 'unlockLevelNum').mockReturnValue(1);
    const field = enterField();
    fight(field);
    press(result(), 'getBtn');
    const { rewards } = TableServer.battleTable.getLevelByID(BattleMgr.me.chapter.levels[0]);
    expect([points(), gain.mock.calls.length]).toEqual([pointsIn(rewards), 1]);
    pass(1);
    unlocked.mockReturnValue(0);
    fight(field);
    expect(result().GetList('rewardList')!.numChildren).toBe(rewards.length);
  });
});

it('ends the fight with its screen, whoever closes that', () => {
  openBattles({ [vorn(1, 6)]: 3 });
  const field = enterField();
  press(field, 'bottomPart/chooseBtn');
  press(field, 'bottomPart/startBtn');
  while (!BattleMgr.me.battleground!.actor) pass(0.5);
  field.Close();
  pass(3);
  expect([BattleMgr.me.battleground, openScreens()]).toEqual([null, 'TopDlg']);
});
