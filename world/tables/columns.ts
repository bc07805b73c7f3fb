import type { SheetName } from './types';

/**
 * How a cell is written. Lists, pairs and weights are text: list "1,2,3", pair "11,5", packed "2001102" (fossil 20011
 * twice), weighted "11.70,2.24", prizes "14,30|2,20". "key" is a number or a text, "goal" a number or a pair. A
 * question mark allows an empty cell.
 */
export type CellKind =
  | 'number'
  | 'number?'
  | 'text'
  | 'text?'
  | 'key'
  | 'goal'
  | 'list'
  | 'list?'
  | 'pair'
  | 'packed'
  | 'packed?'
  | 'weighted'
  | 'prizes'
  | 'unread';

/** The sheets' columns by position. New ones stand at the end: games that are open know only the places of theirs. */
export const columns = {
  vorn: {
    id: 'number',
    name: 'text',
    type: 'number',
    level: 'number',
    popularity: 'number',
    battleType: 'number',
    atk: 'number',
    hp: 'number',
    spe: 'number',
    critRate: 'number',
    critHurt: 'number',
    dodgeRate: 'number',
    defendRate: 'number',
    skillId: 'text?',
    skillRate: 'number?',
    skillHurts: 'list',
    fightFactor: 'number',
    parkLevel: 'number',
    upgradeCost: 'pair',
    parts: 'packed?',
    jigsaw: 'unread',
    icon: 'text',
    illustration: 'text',
    silhouette: 'text',
    headIcon: 'text',
    hpHeight: 'number',
    shadowWidth: 'number',
    modelScale: 'number',
    sortNumber: 'number',
    lightenPopularity: 'number',
    model: 'key',
    badge: 'text',
    fierce: 'text',
    dizzy: 'text',
    merry: 'text',
    asleep: 'text',
    faceReach: 'number',
  },
  fossil: {
    id: 'number',
    part: 'list',
    fossilRes: 'text',
    fossilHeadRes: 'text',
    vFossilRes: 'unread',
    fossilDarkHeadRes: 'text',
  },
  fragment: {
    id: 'number',
    realRes: 'text',
    fakeRes: 'text',
    blockNum: 'number',
    fossilId: 'number',
    orientation: 'number',
  },
  mission: { id: 'number', tp: 'number', target: 'goal', reward: 'pair', title: 'text', desc: 'text', icon: 'text' },
  digLevel: {
    id: 'number',
    baseMoney: 'number',
    moneyAdd: 'number',
    unlockLv: 'number',
    items: 'pair',
    maxFragmen: 'number',
    fakes: 'pair',
    collectProb: 'number',
    pool1: 'packed',
    pool2: 'packed',
    pool3: 'packed',
    itemPool: 'weighted',
    collectPool: 'weighted',
    ledgeChooseUI: 'text',
    existVorn: 'list',
    gapStoneRate: 'number',
    collectCoverRate: 'number',
    bigFragmentCoverRate: 'number',
    smallFragmentCoverRate: 'number',
    moneyCoverRate: 'number',
    diamondCoverRate: 'number',
    fakeFragmentCoverRate: 'number',
    restCoverRate: 'number',
    exploreGoldCoinPart: 'number',
    exploreDmdNumber: 'number',
    exploreDmdProb: 'number',
    exploreFossilNumber: 'number',
    exploreFossilProb: 'number',
    exploreCollectionNumber: 'number',
    exploreCollectionProb: 'number',
    exploreInvitationNumber: 'number',
    exploreInvitationProb: 'number',
    exploreFishingTicketNumber: 'number',
    exploreFishingTicketProb: 'number',
    threeFossilRate: 'number',
    hireTicketCoverRate: 'number',
    limitRate: 'number',
    limitPool: 'weighted',
    limitCoverRate: 'number',
  },
  customer: { id: 'number', name: 'text', flag: 'key', model: 'key' },
  collection: {
    id: 'number',
    type: 'number',
    upgradeNum: 'number',
    quality: 'number',
    addition: 'number',
    desc: 'text',
    name: 'unread',
    level: 'unread',
    formula: 'unread',
  },
  habitat: {
    level: 'number',
    quality: 'number',
    output: 'number',
    maxCoin: 'number',
    maxVorn: 'number',
    upgradeCost: 'number',
    advanceCost: 'number?',
    vornLevel: 'number?',
    godLevel: 'number?',
  },
  npc: {
    id: 'number',
    vornId: 'number',
    attack: 'number',
    hp: 'number',
    speed: 'number',
    critRate: 'number',
    dodgeRate: 'number',
    defendRate: 'number',
    critHurt: 'number',
    skillRate: 'number',
    skillHurts: 'list',
  },
  level: {
    id: 'number',
    npcIds: 'list',
    attackFactors: 'list',
    hpFactors: 'list',
    rewards: 'prizes',
    fossilProbArr: 'list',
    firstRewards: 'prizes',
  },
  chapter: { id: 'number', name: 'text', levels: 'list', rewards: 'prizes', vaildFights: 'number' },
  redPacket: { vornId: 'number', ticket: 'number', parkLevel: 'number' },
  talent: {
    id: 'number',
    desc: 'text',
    type: 'number',
    battleType: 'number',
    vornType: 'number',
    affectType: 'number',
    factors: 'list',
    costs: 'list',
    parents: 'list?',
    levelLimit: 'list?',
    icon: 'text',
    grayIcon: 'text',
  },
  illegalWords: { word: 'text' },
} as const satisfies Record<SheetName, Record<string, CellKind>>;

export type Column<Name extends SheetName> = keyof (typeof columns)[Name];
