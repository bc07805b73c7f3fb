import { battleTypePicture, skillPicture, talentFrame, talentPicture, ui } from '../names';
import { attackOf, battleScale } from './creatures';
import { item } from './items';
import { list, prizes, type Row, sheet, upTo } from './rows';
import { ordinary, species, vornId } from './species';
import type { ConfigSections } from './types';

// --- Enemies and leagues

/** Every species fights as a level-3 vorn; the levels below scale it. */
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
const enemy = (speciesId: number) => species.findIndex((one) => one.id === speciesId) + 1;

interface League {
  name: string;
  /** Fighting power that a vorn must exceed to take part. */
  power: number;
  /** Species that wait in each fight. Holy ones bring their skills. */
  fights: number[][];
}
const leagues: League[] = [
  { name: '新芽联赛', power: 0, fights: [[2], [3], [1, 2], [3, 4], [2, 5]] },
  {
    name: '青铜联赛',
    power: 800,
    fights: [
      [4, 1],
      [3, 2, 5],
      [6, 1, 3],
      [5, 4, 2],
      [6, 7, 4],
    ],
  },
  {
    name: '白银联赛',
    power: 1800,
    fights: [
      [7, 3, 5],
      [8, 6, 1],
      [9, 4, 8],
      [7, 5, 9],
      [100, 6, 8],
    ],
  },
  {
    name: '黄金联赛',
    power: 4000,
    fights: [
      [10, 9, 7],
      [101, 8, 5],
      [102, 10, 6],
      [103, 9, 7],
      [104, 10, 100],
    ],
  },
];
const fights = leagues.flatMap((league) => league.fights);

export const levelSheet = sheet(
  'level',
  fights.map((foes, i) => {
    const level = i + 1;
    const strength = Number((0.5 * 1.09 ** i).toFixed(3));
    const each = list(...foes.map(() => strength));
    return {
      id: level,
      npcIds: list(...foes.map(enemy)),
      attackFactors: each,
      hpFactors: each,
      rewards: prizes([item.talentPoint, 3], [item.coinPart, 1]),
      fossilProbArr: '6,3,1',
      firstRewards: prizes([item.talentPoint, 10 + 2 * level], [item.coinPart, 2]),
    };
  }),
);

export const chapterSheet = sheet(
  'chapter',
  leagues.map((league, i) => ({
    id: i + 1,
    name: league.name,
    levels: list(...league.fights.map((fight) => fights.indexOf(fight) + 1)),
    rewards: prizes([item.talentPoint, 30], [item.diamond, 20]),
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
    factors: '5,10,15',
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
const dim = '#8E7A6C';

export const battle: Pick<ConfigSections, 'BattleCfg'> = {
  BattleCfg: {
    minBattleLevel: 2,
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
    restraintHurtUp: 0.25,
    atkFloat: 0.1,
    blindRate: 0.4,
    preloadParticles: ['27', '29'],
    modelScale: battleScale,
    scale: battleScale,
    talentBgs: pageColours.map(({ title, progress }, i) => ({
      cant: ui(talentFrame(i + 1, 'cant')),
      can: ui(talentFrame(i + 1, 'can')),
      has: ui(talentFrame(i + 1, 'has')),
      titleColor: [title, dim, title],
      progressColor: [progress, dim, progress],
    })),
  },
};
