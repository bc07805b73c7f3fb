import { relics } from './items';
import { sheet } from './rows';

/** Pieces for each next level, and the buff in percent that a level gives. Level 0 is not yet put up. */
const pieces = [1, 2, 4, 7, 12];
const buff = [0, 5, 8, 12, 17, 24];
/** How its card looks at each level. */
const quality = [0, 0, 1, 1, 2, 3];

/** What each relic does, in the order of their buff numbers. */
const effects = [
  (percent: number) => `合成沃恩的花费 -${percent}%`,
  (percent: number) => `挖到藏品的机会 +${percent}%`,
  (percent: number) => `围栏能存的金币 +${percent}%`,
  (percent: number) => `售票厅收入上限 +${percent}%`,
  (percent: number) => `开心游客的金币 +${percent}%`,
  (percent: number) => `商店能存的金币 +${percent}%`,
];

export const collectionSheet = sheet(
  'collection',
  relics.flatMap((id, i) =>
    buff.map((percent, level) => ({
      id,
      type: i + 1,
      upgradeNum: pieces[level] ?? -1,
      quality: quality[level],
      addition: percent,
      // Before it is put up, the card tells what the first level will do.
      desc: effects[i](percent || buff[1]),
      level,
    })),
  ),
);
