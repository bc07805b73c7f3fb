import { ui } from '../names';
import type { ConfigSections, GuideEvent, GuideKey, GuideStep, GuideTarget } from './types';

const targets: GuideTarget[] = [
  // Home screen and its lists
  ...([
    'level',
    'moreBtn',
    'start',
    'puzzleBtn',
    'dailyPlayBtn',
    'sevenDay',
    'collect',
    'shopBtn',
    'talentBtn',
  ] as const),
  // Park
  ...(['ticket', 'boardBtn', 'box', 'store', 'mergeBtn', 'open', 'desertArea'] as const),
  // Digging and revival
  ...(['chooseLedge', 'confirm', 'boomBtn', 'fossilStone', 'fossilCell', 'return'] as const),
  ...(['puzzleChooseBtn', 'puzzleFossil', 'firstCollect'] as const),
  // Battle
  ...(['battleOneKey', 'battleStart', 'startChapter', 'firstTalent', 'talentUpgrade'] as const),
  // Side games
  ...(['battle', 'egg', 'exploreBtn', 'fish', 'hopscotchBtn', 'fishChoose', 'startFish', 'diceBtn'] as const),
  ...(['exploreOneKey', 'exploreSureBtn', 'employToggle', 'exploreToggle'] as const),
  ...(['employBtn', 'employSuccessBtn', 'startExploreBtn'] as const),
  // Shop and park targets
  ...(['shopCloseBtn', 'buyBoomBtn', 'target', 'nextTarget'] as const),
];
const events: GuideEvent[] = ['vornEggOut', 'startActiveGuide', 'habitatGuide', 'sceneSlideShield', 'showBoomRule'];
const names: GuideKey[] = [
  'Dig',
  'Active',
  'Park',
  'Login',
  'KnockEgg',
  'Collect',
  'Explore',
  'UseBoom',
  'Merge',
  'Store',
  'GateHabitat',
  'Fish',
  'Battle',
  'Talent',
  'Hopscotch',
];
const itself = <Name extends string>(all: readonly Name[]) =>
  Object.fromEntries(all.map((name) => [name, name])) as Record<Name, Name>;

/**
 * Above these is something to read: arrow and text come from below. The arrow needs to know how high each of them is, in stage
 * units.
 */
const fromBelow: Partial<Record<GuideTarget, number>> = {
  ...{ level: 124, open: 100, target: 146, nextTarget: 146 },
  ...{ chooseLedge: 123, fossilStone: 132, fossilCell: 100, return: 96, puzzleChooseBtn: 232 },
  ...{ egg: 164, fish: 164, exploreBtn: 164, battle: 164 },
  ...{ startFish: 104, employToggle: 104, exploreToggle: 104, firstCollect: 78, shopCloseBtn: 80 },
};
const arrowLength = 104;

/** The girl speaks; a press anywhere goes on. */
const say = (desc: string, more: Partial<GuideStep> = {}): GuideStep => ({ type: 0, tip: { desc }, ...more });
/** An arrow points at a button; pressing the button goes on. */
const press = (btn: GuideTarget, desc: string, more: Partial<GuideStep> = {}): GuideStep => {
  const height = fromBelow[btn];
  const side: Partial<GuideStep> = height
    ? { tip: { desc, pos: 'b', oy: arrowLength }, arrow: { y: height, scaleY: -1 } }
    : { tip: { desc, pos: 't' } };
  return { type: 1, btn, midType: 1, ...side, ...more };
};
/** A hand shows a place of a popup; a press anywhere goes on. */
const show = (desc: string, rectui: GuideStep['rectui'], more: Partial<GuideStep> = {}): GuideStep => ({
  type: 2,
  midType: 1,
  rectui,
  tip: { desc, pos: 't' },
  ...more,
});
/** A hand slides over the park, from one side to the other. */
const slide = (from: number, to: number, desc: string, evt: GuideEvent): GuideStep => ({
  type: 3,
  movePoint: { from: { x: from, y: 760 }, to: { x: to, y: 760 } },
  // All of the park, wherever the thumb begins.
  rectui: { x: 20, y: 330, width: 680, height: 600 },
  midType: 1,
  tip: { desc, pos: 't', oy: 140 },
  evt,
  selfTrigger: true,
});
/** The game shows something or waits for the player; it goes on by itself. */
const wait = (more: Partial<GuideStep> = {}): GuideStep => ({ type: 4, ...more });

// Where a stopped game takes a guide up again: a step inside a screen that is closed at the next start would wait for ever.
const byCode = { selfTrigger: true };
/** Goes back to the last step that saved. */
const stay = { noSave: true };
const resumeAt = (step: number) => ({ saveTo: step });
/** From here on the guide counts as done, whatever happens. */
const done = { saveTo: 99 };

const steps: Record<GuideKey, GuideStep[]> = {
  Dig: [
    say('你好呀，新园长！我是小螺。\n这片土地下面，睡着好多好多沃恩。'),
    press('start', '带上凿子，我们去挖一挖！'),
    press('chooseLedge', '就从浅土层开始吧。', resumeAt(1)),
    press('fossilStone', '用凿子敲开这块石头！', byCode),
    wait(resumeAt(3)),
    press('fossilCell', '是化石碎片！点一下收好它。', { ...byCode, ...resumeAt(3) }),
    press('fossilStone', '这块石头下面也有，敲开它！', { ...byCode, ...resumeAt(3) }),
    wait(resumeAt(3)),
    wait(resumeAt(3)),
    press('confirm', '三块化石都拼好啦，收工！', resumeAt(3)),
    press('return', '带着化石回公园去。', { ...resumeAt(3), evt: 'startActiveGuide' }),
  ],
  Active: [
    // The dig screen takes its time to close.
    press('puzzleBtn', '化石够拼一只沃恩了，来看看！', { delay: 1.8 }),
    press('puzzleChooseBtn', '选它，让它醒过来。', stay),
    press('puzzleFossil', '把化石放到骨架上。', { ...byCode, ...stay }),
    press('puzzleFossil', '剩下的也放上去！', { ...byCode, ...stay }),
    wait(resumeAt(5)),
    press('box', '箱子在动！快点开它。', byCode),
    wait(resumeAt(7)),
    // First the newborn wants to be seen.
    { ...slide(180, 560, '往回滑，去大门口看看。', 'vornEggOut'), delay: 2.5 },
  ],
  Park: [
    press('ticket', '游客都等在门口啦！点售票厅。'),
    press('open', '开门迎客！', stay),
    press('level', '来看看公园的目标。'),
    press('target', '做到啦！领取奖励。', stay),
    press('nextTarget', '下一个目标：再去挖一次。', { ...done, delay: 3 }),
  ],
  GateHabitat: [
    say('售票厅会自己收门票。\n沃恩越招人喜欢，门票钱就越多！'),
    slide(560, 180, '滑过去，看看沃恩的新家。', 'habitatGuide'),
    press('boardBtn', '点开牌子，把围栏修得更大。', resumeAt(1)),
    wait(done),
  ],
  Merge: [
    // The camera goes to the first habitat, should it be elsewhere.
    press('boardBtn', '有两只一样的沃恩了！点开牌子。', { evt: 'habitatGuide' }),
    press('mergeBtn', '合在一起，它就会长大！', done),
  ],
  Login: [
    press('moreBtn', '签到有礼物，点这里。'),
    press('sevenDay', '打开七日签到。', stay),
    show('每天来领，第七天有神秘沃恩！', { x: 370, y: 992, width: 290, height: 96 }, done),
  ],
  KnockEgg: [
    press('dailyPlayBtn', '新玩法来啦！'),
    press('egg', '去砸蛋！', stay),
    show('银蛋免费，举起小锤敲下去！', { x: 382, y: 857, width: 260, height: 96 }, done),
  ],
  UseBoom: [
    press('boomBtn', '石头太多？试试炸药！', done),
    press('buyBoomBtn', '第一包送给你。', stay),
    press('shopCloseBtn', '回去用它。', stay),
    say('把炸药拖到石头旁边的空格里，松开手。', { ...stay, evt: 'showBoomRule' }),
  ],
  Fish: [
    press('dailyPlayBtn', '水边有动静！'),
    press('fish', '我们去钓鱼。', stay),
    press('fishChoose', '这片水底，睡着圣焰沃恩。', stay),
    press('startFish', '用一张钓鱼券，出发！', done),
  ],
  Collect: [
    press('moreBtn', '你挖到了一件老物件！'),
    press('collect', '打开藏品架。', stay),
    press('firstCollect', '把它摆上去，公园会更红火。', done),
  ],
  Explore: [
    press('dailyPlayBtn', '探索队集合！'),
    press('exploreBtn', '看看远方有什么。', stay),
    press('employToggle', '先去招募探索者。', stay),
    press('employBtn', '今天第一位免费。', stay),
    press('employSuccessBtn', '欢迎入队！', done),
    press('exploreToggle', '回到探索地图。', stay),
    press('startExploreBtn', '选一层出发。', stay),
    press('exploreOneKey', '一键挑好队员。', stay),
    press('exploreSureBtn', '出发！几小时后回来收宝贝。', stay),
  ],
  Store: [press('desertArea', '新的区域开放啦！', done), press('store', '商店会自己攒金币，别忘了来收。', stay)],
  Battle: [
    press('dailyPlayBtn', '沃恩联赛开始报名！'),
    press('battle', '走，去赛场！', stay),
    press('startChapter', '从新芽联赛打起。', stay),
    press('battleOneKey', '一键派出最强的沃恩。', stay),
    press('battleStart', '加油！', done),
  ],
  Talent: [
    press('moreBtn', '你有技能点了！'),
    press('talentBtn', '打开天赋。', stay),
    press('firstTalent', '先点亮第一个。', stay),
    press('talentUpgrade', '升级！全队都会变强。', done),
  ],
  Hopscotch: [
    press('dailyPlayBtn', '来跳格子吧！'),
    press('hopscotchBtn', '棋盘每天都不一样。', stay),
    press('diceBtn', '指针停在哪边，决定你跳多远。', { ...byCode, ...done }),
  ],
};

/** Every step reports under the guide's number and its own. */
const numbered = (guide: GuideKey) =>
  steps[guide].map((step, i) => ({ ...step, reportId: (names.indexOf(guide) + 1) * 100 + i + 1 }));

export const guides: Pick<
  ConfigSections,
  'GuideCfg' | 'GuideName' | 'GuideUIID' | 'GuideStartEvt' | 'GuideFuncCfg' | 'SelfTriggerGuideStep'
> = {
  GuideName: itself(names),
  GuideUIID: itself(targets),
  GuideStartEvt: itself(events),
  GuideCfg: {
    pointHandSpe: 420,
    pointHandStartInterval: 0.4,
    pointHandInterval: 0.6,
    ...(Object.fromEntries(names.map((guide) => [guide, numbered(guide)])) as Record<GuideKey, GuideStep[]>),
  },
  GuideFuncCfg: { minTypeRes: { circle: ui('guide_hole_circle'), rect: ui('guide_hole_rect') } },
  SelfTriggerGuideStep: {
    Dig: {
      breakStone: 3,
      breakAnim1: 4,
      dragUpFrag: 5,
      breakSecondStone: 6,
      breakAnim2: 7,
      dragAllFrag: 8,
      // Nobody wipes ash: past the end it can't be mistaken for another step.
      wipeAsh: 99,
    },
    Active: { puzzleVorn: 2, puzzleAll: 3, startBox: 4, breakEgg: 5, breakAnim1: 6, dragScene: 7 },
    GateHabitat: { dragHabitat: 1, closeHabitat: 3 },
    Hopscotch: { diceClick: 2 },
  },
};
