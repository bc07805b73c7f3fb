import { type FossilKind, fossilId, fossilKinds, fossilSpecies, fragmentId, piecesOf } from '../art/fossils/sizes';
import { fossilPicture, fragmentPicture, ui } from '../names';
import { item, relics } from './items';
import { list, packed, type Row, sheet, weighted } from './rows';
import { ordinary, type Species, vornId } from './species';
import type { ConfigSections, DigCell, PresetDig } from './types';

const fossils = fossilSpecies.flatMap((species) =>
  fossilKinds.map((kind) => ({ id: fossilId(species, kind), pieces: piecesOf[kind] })),
);

export const fossilSheet = sheet(
  'fossil',
  fossils.map(({ id, pieces }) => ({
    id,
    part: list(...pieces.map((_, i) => fragmentId(id, i + 1))),
    fossilRes: ui(fossilPicture(id, 'whole')),
    fossilHeadRes: ui(fossilPicture(id, 'head')),
    fossilDarkHeadRes: ui(fossilPicture(id, 'dark')),
  })),
);

export const fragmentSheet = sheet(
  'fragment',
  fossils.flatMap(({ id, pieces }) =>
    pieces.map((piece, i) => ({
      id: fragmentId(id, i + 1),
      realRes: ui(fragmentPicture(fragmentId(id, i + 1), 'real')),
      fakeRes: ui(fragmentPicture(fragmentId(id, i + 1), 'fake')),
      blockNum: piece.wide * piece.high,
      fossilId: i + 1,
      orientation: piece.high > piece.wide ? 1 : 0,
    })),
  ),
);

/** The layers of the ground, from the top. Each hides two species; one emptied deck is one skeleton of both. */
export const digLevels = [
  { name: '浅土层', opensAt: 0 },
  { name: '砂岩层', opensAt: 6 },
  { name: '黏土层', opensAt: 8 },
  { name: '火山灰层', opensAt: 14 },
  { name: '冰封层', opensAt: 20 },
].map((layer, i) => ({ ...layer, id: i + 1, species: ordinary.slice(2 * i, 2 * i + 2) }));

const [skulls, trunks, tails]: FossilKind[] = [1, 2, 3];
const deck = (...bones: [Species, FossilKind][]) =>
  packed(...bones.map(([one, kind]): [number, number] => [fossilId(one.id, kind), one.bones[kind - 1]]));

/**
 * Each dig has a fossil of the first deck and one of the second, most have one of the third. Skulls are few but hard to get at:
 * where skeletons are large, tails fill up their deck, so that all three are emptied at about the same time.
 */
function decks([first, second]: Species[]) {
  const isLarge = first.bones[trunks - 1] > 2;
  return {
    pool1: isLarge ? deck([first, skulls], [second, skulls], [first, tails]) : deck([first, skulls], [second, skulls]),
    pool2: deck([first, trunks], [second, trunks]),
    pool3: isLarge ? deck([second, tails]) : deck([first, tails], [second, tails]),
  };
}

function digLevelRow({ id, opensAt, species }: (typeof digLevels)[number]): Row<'digLevel'> {
  return {
    id,
    baseMoney: 0,
    moneyAdd: 0,
    unlockLv: opensAt,
    items: '12,16',
    maxFragmen: 8,
    fakes: '1,2',
    collectProb: 0.08,
    ...decks(species),
    itemPool: weighted([item.coinPart, 70], [item.diamond, 24], [item.letter, 4], [item.fishingTicket, 1]),
    collectPool: weighted(...relics.map((relic): [number, number] => [relic, 10])),
    ledgeChooseUI: `Ledge${id}`,
    existVorn: list(...species.map((one) => vornId(one.id, 1))),
    // A dig has three chisels, and each breaks one stone: with more stones hardly a fossil would ever be whole.
    gapStoneRate: 0.3,
    collectCoverRate: 1,
    bigFragmentCoverRate: 0.7,
    // These stones go to the skulls first: with a higher share, nearly all of them would stay in the ground.
    smallFragmentCoverRate: 0.1,
    // No coins lie about: they come in purses.
    moneyCoverRate: 0,
    diamondCoverRate: 0.8,
    fakeFragmentCoverRate: 0.5,
    restCoverRate: 0.1,
    // An expedition brings the coins of a dozen digs, or five times as many from the deepest layer, but few diamonds and fossils.
    exploreGoldCoinPart: Math.round(20 * 1.5 ** (id - 1)),
    exploreDmdNumber: 6 + id,
    exploreDmdProb: 50,
    exploreFossilNumber: 2 + Math.floor(id / 2),
    exploreFossilProb: 60,
    exploreCollectionNumber: 1,
    exploreCollectionProb: 15,
    exploreInvitationNumber: 1,
    exploreInvitationProb: 20,
    exploreFishingTicketNumber: 1,
    exploreFishingTicketProb: 15,
    threeFossilRate: 0.6,
    hireTicketCoverRate: 0.8,
    limitRate: 0.03,
    limitPool: weighted([item.vornPack, 1]),
    limitCoverRate: 1,
  };
}

export const digLevelSheet = sheet('digLevel', digLevels.map(digLevelRow));

const piece = (fossil: number, number: number, more: Partial<DigCell> = {}): DigCell => ({
  type: 1,
  id: fragmentId(fossil, number),
  ...more,
});
const lying = { orientation: 0 } as const;
const standing = { orientation: 1 } as const;
/** A stone that the first guide points at. */
const guided = { stone: 1, needGuide: true };
/** One with a hole, through which the bone can be seen. */
const holed = { stone: 6 };

/** The pieces of the first digs by letter: a bone of each kind, a false one, a purse and a diamond. */
const findsOf = ([skull, trunk, tail]: number[]): Record<string, DigCell> => ({
  S: piece(skull, 1, standing),
  e: piece(skull, 2),
  j: piece(skull, 3),
  r: piece(trunk, 1),
  b: piece(trunk, 2),
  T: piece(tail, 1, lying),
  t: piece(tail, 2),
  f: { ...piece(trunk, 2), type: 2 },
  $: { type: 3, id: item.coinPart },
  d: { type: 3, id: item.diamond },
});

/**
 * A board with bones of one species, drawn with letters: "." is bare ground, "#" a stone with nothing below. Before a letter,
 * "*" is a guided stone and "?" one with a hole.
 */
function board({ id }: Species, ...rows: string[]): PresetDig {
  const fossils = fossilKinds.map((kind) => fossilId(id, kind));
  const finds = findsOf(fossils);
  const cell = (mark: string): DigCell | null => {
    if (mark === '.') return null;
    if (mark === '#') return { type: 0, stone: 2 };
    const stone = { '*': guided, '?': holed }[mark[0]];
    return { ...finds[mark.slice(stone ? 1 : 0)], ...stone };
  };
  return {
    fossils,
    distribution: rows.map((row) => row.trim().split(/\s+/).map(cell)),
    canContinue: false,
  };
}

export const digging: Pick<ConfigSections, 'DigCfg' | 'DigLevelCfg' | 'CollectionCfg'> = {
  DigCfg: {
    normalStone: [1, 2, 3, 4, 5],
    gapStone: [6, 7],
    boomCostItem: item.bomb,
    introduceItems: [
      { id: item.letter, desc: '用它可以邀请一位探索者，带回更多宝贝。' },
      { id: item.fishingTicket, desc: '去钓鱼吧！水底藏着神圣沃恩的化石。' },
      { id: item.vornPack, desc: '里面睡着一只小沃恩，它马上就会住进公园。' },
    ],
    reward: { diamond: { min: 1, max: 3 }, moneyBag: { min: 0.2, max: 0.6 } },
    chisel: { odd: 2 },
    scaleInterval: 4,
    tipShowDelay: 6,
    tipShowCount: 8,
    checkClickDis: 40,
    confirmShowDelay: 1,
    noChiselTipAdv: '凿子用完啦！\n没挖完的化石还留在这一层，下次再来吧。',
    absorb: { time: 0.45 },
    endEffect: { redColor: '#F0664F', scaleTime: 0.8, tTime: 1.2 },
    fragDropEffectNum: 3,
  },
  // The first two digs of every player each give one whole skeleton: two vorns of the first species, which then merge. They have
  // no more stones than there are chisels, so that nobody misses a bone by bad luck. Whoever has seen one vorn wake wants another:
  // the third gives the second species, which luck may withhold for hours. The fourth is for those who left bones of the second
  // behind: without it they have nothing to merge.
  DigLevelCfg: {
    spLevel1_1: board(
      ordinary[0],
      '.  $  .  .  .',
      '.  *e .  S  .',
      'r  .  .  .  .',
      '.  .  d  .  j',
      '.  *b .  .  .',
      '.  .  T  .  t',
    ),
    spLevel1_2: board(
      ordinary[0],
      'T  .  .  $  .',
      '.  .  ?r .  e',
      'S  .  .  .  ?f',
      '.  .  b  .  t',
      '.  d  .  .  .',
      '.  .  ?j .  .',
    ),
    spLevel1_3: board(
      ordinary[1],
      '.  ?b .  .  S',
      'f  .  .  .  .',
      '.  .  r  .  ?d',
      '.  ?j .  .  .',
      '.  .  .  e  .',
      '$  .  T  .  t',
    ),
    spLevel1_4: board(
      ordinary[0],
      '.  b  .  .  $',
      'S  .  .  ?t .',
      '.  .  d  .  .',
      '.  ?e .  r  .',
      'j  .  .  .  .',
      '.  .  T  .  f',
    ),
  },
  CollectionCfg: { firstFreeCollection: relics[0] },
};
