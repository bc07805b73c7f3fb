import { ui } from '../names';
import type { ConfigSections, GuideEvent, GuideKey, GuideStep, GuideTarget, SelfTriggerGuideStep } from './types';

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
  ...{ chooseLedge: 123, fossilStone: 132, fossilCell: 100, return: 96, puzzleChooseBtn: 232, puzzleFossil: 172 },
  ...{ egg: 164, fish: 164, exploreBtn: 164, battle: 164 },
  ...{
    startFish: 104,
    employSuccessBtn: 96,
    buyBoomBtn: 74,
    employToggle: 104,
    exploreToggle: 104,
    firstCollect: 78,
    shopCloseBtn: 80,
    mergeBtn: 104,
    talentUpgrade: 100,
  },
};
/** With the way that it nods, so that it never touches the text. */
const arrowLength = 118;

/** A step as it is written here: the step at which the next start takes the guide up again goes by its name, too. */
type Step = Omit<GuideStep, 'name' | 'saveTo' | 'reportId'> & { saveTo?: string };

/** Where in the park a target stands; the camera goes there when the player has left it. */
const pageOf: Partial<Record<GuideTarget, number>> = { ticket: 0, boardBtn: 1, box: 1, store: 6 };

/** The girl speaks; a press anywhere goes on. */
const say = (desc: string, more: Step | object = {}): Step => ({ type: 0, tip: { desc }, ...more });
/** An arrow points at a button; pressing the button goes on. What stands in the park is held still meanwhile. */
const press = (btn: GuideTarget, desc: string, more: Partial<Step> = {}): Step => {
  const height = fromBelow[btn];
  const side: Partial<Step> = height
    ? { tip: { desc, pos: 'b', oy: arrowLength }, arrow: { y: height, scaleY: -1 } }
    : { tip: { desc, pos: 't', oy: -arrowLength } };
  const place: Partial<Step> = btn in pageOf ? { page: pageOf[btn], evt: 'sceneSlideShield' } : {};
  return { type: 1, btn, midType: 1, ...side, ...place, ...more };
};
/** A hand shows a place of a popup; a press anywhere goes on. */
const show = (desc: string, rectui: GuideStep['rectui'], more: Partial<Step> = {}): Step => ({
  type: 2,
  midType: 1,
  rectui,
  // Below the hand.
  tip: { desc, pos: 'b', oy: 70 },
  ...more,
});
/** A hand slides along the road, from one side to the other: higher up, a finger may meet somebody and lift him. */
const slide = (from: number, to: number, desc: string, evt: GuideEvent): Step => ({
  type: 3,
  movePoint: { from: { x: from, y: 1010 }, to: { x: to, y: 1010 } },
  // Wherever the thumb begins, but below the ticket lobby's coins: they can't be had yet.
  rectui: { x: 20, y: 470, width: 680, height: 610 },
  midType: 1,
  // The hand catches the eye by itself, and a veil would end in the middle of the park.
  alpha: 0,
  tip: { desc, pos: 't', oy: -arrowLength },
  evt,
  selfTrigger: true,
});
/** The game shows something or waits for the player; it goes on by itself. */
const wait = (more: Partial<Step> = {}): Step => ({ type: 4, ...more });

// Where a stopped game takes a guide up again: a step inside a screen that is closed at the next start would wait for ever.
const byCode = { selfTrigger: true };
/** Goes back to the last step that saved. */
const stay = { noSave: true };
const resumeAt = (step: string) => ({ saveTo: step });
/** From here on the guide counts as done, whatever happens. */
const done = { saveTo: 'done' };
/** What has just come shines; no veil over it. */
const bright = { alpha: 0 };
/** The park stands still. */
const held = { evt: 'sceneSlideShield' };

/** The lessons, each with its steps by name. Code that ends a step, or takes a guide up in its middle, knows it by that name. */
const lessons: Record<GuideKey, Record<string, Step>> = {
  Dig: {
    // First the park wants to be seen.
    hello: say('你好呀，新园长！我是小螺。\n这片土地下面，睡着好多好多沃恩。', { delay: 1.5 }),
    start: press('start', '带上凿子，我们去挖一挖！'),
    level: press('chooseLedge', '就从浅土层开始吧。', resumeAt('start')),
    breakStone: press('fossilStone', '用凿子敲开这块石头！', byCode),
    breakAnim1: wait(resumeAt('breakStone')),
    dragUpFrag: press('fossilCell', '是化石碎片！点一下收好它。', { ...byCode, ...resumeAt('breakStone') }),
    breakSecondStone: press('fossilStone', '这块石头下面也有，敲开它！', { ...byCode, ...resumeAt('breakStone') }),
    breakAnim2: wait(resumeAt('breakStone')),
    dragAllFrag: wait(resumeAt('breakStone')),
    // The last card still celebrates.
    confirm: press('confirm', '三块化石都拼好啦，收工！', { ...resumeAt('breakStone'), delay: 1.5 }),
    back: press('return', '带着化石回公园去。', {
      ...resumeAt('breakStone'),
      delay: 1,
      evt: 'startActiveGuide',
      ...bright,
    }),
  },
  Active: {
    // The dig screen takes its time to close.
    book: press('puzzleBtn', '化石够拼一只沃恩了，来看看！', { delay: 1.8 }),
    choose: press('puzzleChooseBtn', '选它，让它醒过来。', stay),
    puzzleVorn: press('puzzleFossil', '点一下化石，装到骨架上。', { ...byCode, ...stay }),
    puzzleAll: press('puzzleFossil', '剩下的也装上去！', { ...byCode, ...stay }),
    startBox: wait({ ...held, ...resumeAt('breakEgg') }),
    breakEgg: press('box', '箱子在动！快点开它。', byCode),
    breakAnim1: wait({ ...held, ...resumeAt('dragScene') }),
    // First the newborn wants to be seen.
    dragScene: { ...slide(180, 560, '往回滑，去大门口看看。', 'vornEggOut'), delay: 2.5 },
  },
  Park: {
    gate: press('ticket', '游客都等在门口啦！点售票厅。'),
    open: press('open', '开门迎客！', stay),
    // The first guests come in, under confetti.
    targets: press('level', '来看看公园的目标。', { delay: 3 }),
    claim: press('target', '做到啦！领取奖励。', stay),
    next: press('nextTarget', '再去挖一次！\n灰色的是假化石，不用理它。', { ...done, delay: 3 }),
  },
  GateHabitat: {
    lobby: say('售票厅会自己收门票。\n沃恩越招人喜欢，门票钱就越多！'),
    dragHabitat: slide(560, 180, '滑过去，看看沃恩的新家。', 'habitatGuide'),
    sign: press('boardBtn', '点开牌子，把围栏修得更大。', resumeAt('dragHabitat')),
    closeHabitat: wait(done),
    lift: say('按住一只沃恩，可以把它抱起来哦！', stay),
  },
  Merge: {
    sign: press('boardBtn', '有两只一样的沃恩了！\n点开牌子。', { delay: 3 }),
    merge: press('mergeBtn', '合在一起，它就会长大！', done),
  },
  Login: {
    more: press('moreBtn', '签到有礼物，点这里。'),
    calendar: press('sevenDay', '打开七日签到。', stay),
    seventh: show('每天来领，第七天有神秘沃恩！', { x: 370, y: 992, width: 290, height: 96 }, done),
  },
  KnockEgg: {
    play: press('dailyPlayBtn', '新玩法来啦！'),
    egg: press('egg', '去砸蛋！', stay),
    hammer: show('银蛋免费，举起小锤敲下去！', { x: 382, y: 857, width: 260, height: 96 }, done),
  },
  UseBoom: {
    bomb: press('boomBtn', '石头太多？试试炸药！', stay),
    gift: press('buyBoomBtn', '第一包送给你。', stay),
    close: press('shopCloseBtn', '回去用它。', done),
    place: say('把炸药拖到石头旁边的空格里。', { ...stay, evt: 'showBoomRule' }),
  },
  Fish: {
    play: press('dailyPlayBtn', '水边有动静！'),
    fish: press('fish', '我们去钓鱼。', stay),
    water: press('fishChoose', '这片水底，睡着圣焰沃恩。', stay),
    start: press('startFish', '用一张钓鱼券，出发！', done),
  },
  Collect: {
    more: press('moreBtn', '你挖到了一件老物件！'),
    shelf: press('collect', '打开藏品架。', stay),
    first: press('firstCollect', '把它摆上去，公园会更红火。', done),
  },
  Explore: {
    play: press('dailyPlayBtn', '探索队集合！'),
    far: press('exploreBtn', '看看远方有什么。', stay),
    people: press('employToggle', '先去招募探索者。', stay),
    hire: press('employBtn', '今天第一位免费。', stay),
    welcome: press('employSuccessBtn', '欢迎入队！', { ...done, ...bright, delay: 2 }),
    map: press('exploreToggle', '回到探索地图。', stay),
    level: press('startExploreBtn', '选一层出发。', stay),
    team: press('exploreOneKey', '一键挑好队员。', stay),
    go: press('exploreSureBtn', '出发！几小时后回来收宝贝。', stay),
  },
  Store: {
    area: press('desertArea', '新的区域开放啦！', done),
    store: press('store', '商店会自己攒金币，\n别忘了来收。', stay),
  },
  Battle: {
    play: press('dailyPlayBtn', '沃恩联赛开始报名！'),
    field: press('battle', '走，去赛场！', stay),
    league: press('startChapter', '从第一场联赛打起。', stay),
    team: press('battleOneKey', '一键派出最强的沃恩。', stay),
    start: press('battleStart', '加油！', done),
  },
  Talent: {
    more: press('moreBtn', '你有技能点了！'),
    tree: press('talentBtn', '打开天赋。', stay),
    first: press('firstTalent', '先点亮第一个。', stay),
    raise: press('talentUpgrade', '激活！嫩叶沃恩会更强壮。', done),
  },
  Hopscotch: {
    play: press('dailyPlayBtn', '来跳格子吧！'),
    board: press('hopscotchBtn', '每天送你三颗骰子。', stay),
    diceClick: press('diceBtn', '指针停在哪边，决定你跳多远。', { ...byCode, ...done }),
  },
};

const stepNames = (guide: GuideKey) => Object.keys(lessons[guide]);

/** The game knows steps by their position, and each reports under the guide's number and its own. */
const numbered = (guide: GuideKey): GuideStep[] =>
  Object.entries(lessons[guide]).map(([name, { saveTo, ...step }], i, all) => ({
    name,
    ...step,
    ...(saveTo && { saveTo: saveTo === 'done' ? all.length : stepNames(guide).indexOf(saveTo) }),
    reportId: (names.indexOf(guide) + 1) * 100 + i + 1,
  }));

/** The steps that the game ends. */
function ended(guide: GuideKey): Record<string, number> {
  const waits = ({ type, selfTrigger }: Step) => type === 4 || selfTrigger;
  return Object.fromEntries(
    Object.values(lessons[guide]).flatMap((step, i) => (waits(step) ? [[stepNames(guide)[i], i]] : [])),
  );
}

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
    // Nobody wipes ash: past the end it can't be mistaken for another step.
    Dig: { ...ended('Dig'), wipeAsh: 99 },
    Active: ended('Active'),
    GateHabitat: ended('GateHabitat'),
    Hopscotch: ended('Hopscotch'),
  } as SelfTriggerGuideStep,
};
