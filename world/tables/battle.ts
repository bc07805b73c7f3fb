import { tone } from '../art/draw/colour';
import { battleTypePicture, skillPicture, talentFrame, talentPicture, ui } from '../names';
import { attackOf, battleScale } from './creatures';
import { item } from './items';
import { list, prizes, type Row, sheet, upTo } from './rows';
import { ordinary, species, vornId } from './species';
import type { ConfigSections } from './types';

// --- Enemies and leagues

/** Each species as a level-3 vorn; the levels below make of it what they need. */
export const npcSheet = sheet(
  'npc',
  species.map((one, i) => ({
    id: i + 1,
    vornId: vornId(one.id, 3),
    attack: attackOf(one, 3),
    hp: 10 * attackOf(one, 3),
    speed: one.speed,
    critRate: 0.1,
    dodgeRate: 0.05,
    defendRate: 0.1,
    critHurt: 1.5,
    skillRate: one.skill ? 0.3 : 0,
    skillHurts: list(1, 0.7, 0.5),
  })),
);

interface League {
  name: string;
  /** Fighting power that a vorn must exceed to take part. */
  power: number;
  /** Average attack of the three vorns that its first and its last fight are made for. */
  made: [first: number, last: number];
  /** Attack of an enemy against theirs. */
  blow: number;
  /** Species that wait in each fight. Holy ones bring their skills. */
  fights: number[][];
}

/**
 * So many blows of those for whom a fight is made does an enemy stand, by how many they are. Most fights take a quarter of a
 * minute to half a one.
 */
const enemyLife = [0, 10, 6.2, 4.7];

/**
 * The first league teaches: everybody wins it. From then on a fight leans to one battle type, and who brings those that beat it
 * can be a merge behind.
 */
const leagues: League[] = [
  { name: '新芽联赛', power: 0, made: [28, 36], blow: 1.1, fights: [[2], [3, 6], [2, 5], [1, 4, 7], [3, 1, 2]] },
  {
    name: '青铜联赛',
    power: 500,
    made: [34, 52],
    blow: 1.4,
    fights: [
      [5, 2],
      [3, 9, 6],
      [7, 4, 1],
      [6, 3, 5],
      [8, 5, 10],
    ],
  },
  {
    name: '白银联赛',
    power: 1000,
    made: [58, 90],
    blow: 1.4,
    fights: [
      [4, 10, 7],
      [9, 6, 3],
      [8, 2, 5],
      [7, 10, 9],
      [100, 8, 5],
    ],
  },
  {
    name: '黄金联赛',
    power: 3000,
    made: [98, 160],
    blow: 1.4,
    fights: [
      [101, 9, 6],
      [102, 10, 7],
      [103, 8, 5],
      [104, 9, 6],
      [100, 4, 101],
    ],
  },
  {
    name: '钻石联赛',
    power: 8000,
    made: [170, 250],
    blow: 1.4,
    fights: [
      [102, 1, 4],
      [100, 103, 2],
      [104, 101, 3],
      [102, 7, 10],
      [103, 8, 101],
    ],
  },
  {
    name: '传奇联赛',
    power: 18000,
    made: [250, 360],
    blow: 1.4,
    fights: [
      [103, 100, 8],
      [101, 104, 9],
      [102, 10, 7],
      [104, 103, 102],
      [100, 101, 102],
    ],
  },
];
const fights = leagues.flatMap(({ made: [first, last], blow, fights }) =>
  fights.map((foes, i) => ({ foes, blow, made: first * (last / first) ** (i / (fights.length - 1)) })),
);

const speciesWith = (id: number) => species.find((one) => one.id === id)!;

export const levelSheet = sheet(
  'level',
  fights.map(({ foes, made, blow }, i) => {
    const level = i + 1;
    // Whoever gets that far has a park that earns more.
    const purse = Math.round(3 * 1.15 ** i);
    const factors = (strength: number) =>
      list(...foes.map((id) => Number(((strength * made) / attackOf(speciesWith(id), 3)).toFixed(3))));
    return {
      id: level,
      npcIds: list(...foes.map((id) => species.indexOf(speciesWith(id)) + 1)),
      attackFactors: factors(blow),
      hpFactors: factors(enemyLife[foes.length] / 10),
      rewards: prizes([item.talentPoint, 3 + Math.floor(level / 3)], [item.coinPart, purse]),
      fossilProbArr: '6,3,1',
      firstRewards: prizes([item.talentPoint, 10 + 2 * level], [item.coinPart, 2 * purse]),
    };
  }),
);

export const chapterSheet = sheet(
  'chapter',
  leagues.map((league, i) => ({
    id: i + 1,
    name: league.name,
    levels: list(...league.fights.map((foes) => fights.findIndex((fight) => fight.foes === foes) + 1)),
    rewards: prizes([item.talentPoint, 30 + 20 * i], [item.diamond, 20]),
    vaildFights: league.power,
  })),
);

// --- Talents

const effects = [
  '攻击力',
  '生命值',
  '速度',
  '暴击率',
  '暴击伤害',
  '格挡率',
  '反击伤害',
  '闪避率',
  '追加伤害',
  '技能发动率',
  '技能伤害',
] as const;
type Effect = (typeof effects)[number];

/** Percent, by level. */
const gains: Record<Effect, string> = {
  攻击力: '10,20,30',
  生命值: '10,20,30',
  速度: '5,10,15',
  暴击率: '5,10,15',
  暴击伤害: '20,40,60',
  格挡率: '10,20,30',
  反击伤害: '8,16,24',
  闪避率: '5,10,15',
  追加伤害: '8,16,24',
  技能发动率: '10,20,30',
  技能伤害: '15,30,50',
};

/**
 * Each tree has the same eight talents from top to bottom, two and one in turn: the pairs strengthen one species each,
 * the single ones the whole type, the last pair its holy vorns.
 */
const parents = [[], [], [1, 2], [3], [3], [4, 5], [6], [6]];
const depth = [1, 1, 2, 3, 3, 4, 5, 5];
const trees: Effect[][] = [
  ['生命值', '攻击力', '生命值', '格挡率', '生命值', '反击伤害', '技能发动率', '技能伤害'],
  ['攻击力', '生命值', '攻击力', '暴击率', '攻击力', '暴击伤害', '技能发动率', '技能伤害'],
  ['速度', '攻击力', '速度', '闪避率', '速度', '追加伤害', '技能发动率', '技能伤害'],
];
/** Which of the type's species a talent is for, by its place in the tree. */
const forSpecies: Record<number, number> = { 0: 0, 1: 1, 3: 2, 4: 0 };

function talentRow(battleType: number, place: number): Row<'talent'> {
  const id = (number: number) => battleType * 1000 + number;
  const affectType = effects.indexOf(trees[battleType - 1][place]) + 1;
  const fighters = ordinary.filter((one) => one.battleType === battleType);
  const favourite = fighters[forSpecies[place]];
  const cost = 30 * depth[place];
  return {
    id: id(place + 1),
    desc: effects[affectType - 1],
    type: favourite ? 1 : place < 6 ? 2 : 3,
    battleType,
    vornType: favourite?.id ?? 0,
    affectType,
    factors: gains[trees[battleType - 1][place]],
    costs: list(cost, 2 * cost, 4 * cost),
    parents: list(...parents[place].map(id)),
    levelLimit: list(...parents[place].map(() => 1)),
    icon: ui(talentPicture(affectType, 'open')),
    grayIcon: ui(talentPicture(affectType, 'grey')),
  };
}

export const talentSheet = sheet(
  'talent',
  upTo(3).flatMap((battleType) => parents.map((_, place) => talentRow(battleType, place))),
);

// --- Rules of a fight

const battleTypes = [
  { type: 1, restraint: [2], otherName: '坚盾沃恩' },
  { type: 2, restraint: [3], otherName: '利爪沃恩' },
  { type: 3, restraint: [1], otherName: '飞羽沃恩' },
];
const skill = (key: string, name: string, desc: string, particles: string[] = [], effectRate = 0, round = 1) => ({
  [key]: { name, desc, icon: ui(skillPicture(key)), particles, effectRate, round },
});
const pageColours = [
  { title: '#00515E', progress: '#047B80' },
  { title: '#8A003A', progress: '#BB2A43' },
  { title: '#B64400', progress: '#DA7800' },
];
const dim = tone.inkSoft;

export const battle: Pick<ConfigSections, 'BattleCfg'> = {
  BattleCfg: {
    minBattleLevel: 1,
    reviveTimes: 5,
    fight: battleTypes.map((one) => ({
      ...one,
      icon: ui(battleTypePicture(one.type, 'icon')),
      bottomBg: ui(battleTypePicture(one.type, 'badge')),
    })),
    skillInfos: {
      ...skill('100', '烈焰奔流', '有{0}%的机会喷出火焰，烧到所有对手。', ['25', '26-1', '26-2']),
      ...skill('101', '迷雾轻吟', '有{0}%的机会放出迷雾，对手常常看不清、打不中。', ['30', '31'], 0.5, 2),
      ...skill('102', '清泉回响', '攻击时有{0}%的机会涌出泉水，治好伙伴的伤。', ['32']),
      ...skill('103', '霜华之息', '有{0}%的机会吹出寒气，对手可能被冻住。', ['33', '34'], 0.35, 1),
      ...skill('110', '山岚旋舞', '有{0}%的机会卷起大风，吹倒所有对手。', ['35']),
      ...skill('5', '会心一击', '暴击伤害提高{0}%。'),
      ...skill('7', '以牙还牙', '挨打时，把{0}%的伤害还给对手。'),
      ...skill('9', '连环出击', '每次攻击追加{0}%的伤害。'),
    },
    fightFactor: 10,
    defendFactor: 0.5,
    critFactors: [1, 0.8, 0.6],
    restraintHurtUp: 0.5,
    atkFloat: 0.1,
    blindRate: 0.4,
    preloadParticles: ['27', '29', 'faint'],
    modelScale: battleScale,
    scale: battleScale,
    talentBgs: pageColours.map(({ title, progress }, i) => ({
      cant: ui(talentFrame(i + 1, 'cant')),
      can: ui(talentFrame(i + 1, 'can')),
      has: ui(talentFrame(i + 1, 'has')),
      titleColor: [title, dim, title],
      // What can be activated is shown half transparent.
      progressColor: [tone.ink, dim, progress],
    })),
  },
};
