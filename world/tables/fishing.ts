import { type FossilKind, fossilId, fossilKinds } from '../art/fossils/sizes';
import { type Drifting, driftingPicture, fossilPicture, itemPicture, ui } from '../names';
import { item } from './items';
import { upTo } from './rows';
import { boneless, holy, type Species, vornId } from './species';
import type { ConfigSections, FishingLevel, FishingReward, MinMax } from './types';

const drifting = (...pictures: Drifting[]) => pictures.map((picture) => ui(driftingPicture(picture)));
const swims = (min: number, max: number) => ({ moveSpe: { min, max }, transName: 'swim' });
const drifts = { transName: 'drift' };

/** Stands for a fossil of any dig level that the player has opened. */
const anyFossil = 999;

/** Rows 7 and 8 are the purse and the diamond that everything else refers to. */
const finds = {
  fish: { id: 1, itemId: item.coinPart, name: '小鱼', icon: drifting('fish_1', 'fish_2', 'fish_3'), ...swims(40, 90) },
  lanternFish: { id: 2, itemId: item.diamond, name: '灯笼鱼', icon: drifting('lantern'), ...swims(60, 120) },
  bottle: { id: 3, itemId: item.letter, name: '漂流瓶', icon: drifting('bottle'), ...drifts },
  turtle: { id: 4, itemId: item.vornPack, name: '老海龟', icon: drifting('turtle'), ...swims(30, 60) },
  ticket: { id: 5, itemId: item.fishingTicket, name: '钓鱼券', icon: [ui(itemPicture(item.fishingTicket))], ...drifts },
  relics: { id: 6, itemId: item.relicPack, name: '沉船宝箱', icon: [ui(itemPicture(item.relicPack))], ...drifts },
  purse: { id: 7, itemId: item.coinPart, name: '钱袋', icon: [ui(itemPicture(item.coinPart))], ...drifts },
  diamond: { id: 8, itemId: item.diamond, name: '钻石', icon: [ui(itemPicture(item.diamond))], ...drifts },
  egg: { id: 9, itemId: item.ancientEgg, name: '远古蛋', icon: [ui(itemPicture(item.ancientEgg))], ...drifts },
} satisfies Record<string, FishingReward>;

/** Bones of the holy species shine in the water. */
const boneRow = (one: Species, kind: FossilKind) => 101 + holy.indexOf(one) * 10 + kind;
const bones: FishingReward[] = holy
  .filter((one) => !boneless.includes(one.id))
  .flatMap((one) =>
    fossilKinds.map((kind) => ({
      id: boneRow(one, kind),
      itemId: fossilId(one.id, kind),
      name: '黄金化石',
      icon: [ui(fossilPicture(fossilId(one.id, kind), 'whole'))],
      ...drifts,
    })),
  );

/** The rare finds of one water: a deck that lasts over many runs. It holds one whole skeleton, or eggs. */
function treasures(one: Species) {
  if (boneless.includes(one.id)) return [{ id: finds.egg.id, num: 2 }];
  return fossilKinds.map((kind) => ({ id: boneRow(one, kind), num: one.bones[kind - 1] }));
}

const some = (find: FishingReward, num: number, wight: number) => ({ id: find.id, num, wight });
const none = { totalPool: [], randomNum: { min: 0, max: 0 } };
const between = (min: number, max: number): MinMax => ({ min, max });

/** Parts of a purse. Later waters are for parks that earn more. */
const coins = [1, 2, 5, 12, 25];

/** Shallow water holds small change, the deep the best. */
const water = (one: Species, depth: number): FishingLevel => ({
  specialVornId: vornId(one.id, 1),
  showRwardID: [treasures(one)[0].id, finds.turtle.id, finds.lanternFish.id, finds.bottle.id, finds.fish.id],
  quality1: {
    itemNum: between(3, 5),
    pos: upTo(9).map((n) => n - 1),
    rewards: {
      limit: none,
      normal: [
        some(finds.fish, coins[depth - 1], 50),
        some(finds.purse, 2 * coins[depth - 1], 25),
        some(finds.diamond, 2, 25),
      ],
    },
  },
  quality2: {
    itemNum: between(2, 3),
    pos: upTo(5).map((n) => n + 8),
    rewards: {
      limit: none,
      normal: [
        some(finds.lanternFish, 2 + depth, 45),
        { id: anyFossil, num: 1, wight: 30 },
        some(finds.bottle, 1, 15),
        some(finds.ticket, 1, 10),
      ],
    },
  },
  quality3: {
    itemNum: between(2, 2),
    pos: upTo(4).map((n) => n + 13),
    rewards: {
      limit: { totalPool: treasures(one), randomNum: between(1, 2) },
      normal: [some(finds.turtle, 1, 50), some(finds.relics, 1, 30), some(finds.lanternFish, 8, 20)],
    },
  },
});

export const fishing: Pick<ConfigSections, 'FishingCfg' | 'FishingLevelCfg' | 'FishingLevelCustomCfg'> = {
  FishingCfg: {
    rewards: [...Object.values(finds), ...bones],
    fishTime: 3,
    advFishTime: 2,
    boatStopTime: 0.4,
    downMaxTime: 1.9,
    adsorbDur: 0.2,
    boxInTime: 0.5,
    adsorbDis: 60,
    hookUpSpe: 480,
    hookUpSpeEmpty: 900,
    paopao: { effectName: 'paopao' },
  },
  FishingLevelCfg: Object.fromEntries(holy.map((one, i) => [`lv${i + 1}`, water(one, i + 1)])),
  // The guided first run: wherever the boat stops, something hangs below it.
  FishingLevelCustomCfg: {
    level1_1: {
      quality1: upTo(9).map((n) => ({ id: finds.purse.id, num: 1, pos: n - 1, quality: 1 })),
      quality2: upTo(5).map((n) => ({ id: finds.diamond.id, num: 3, pos: n + 8, quality: 2 })),
      quality3: [{ id: boneRow(holy[0], 1), num: 1, pos: 14, quality: 3, isLimit: true }],
    },
  },
};
