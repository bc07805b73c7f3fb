/*
 * Looks for settings of the fights and side games with which play would stall or a promise would
 * be broken. Each rule stands alone, shares no state with the others and reads its own sections or
 * sheets. Most of them compare a few numbers, while rings follows the jumps of a board from block
 * to block.
 */
import { at, numbers, places, prizesOf, type Rule } from './reading';

export const fights: Rule = function* ({ config, sheets }) {
  const block = config.BattleCfg.defendFactor;
  for (const sheet of ['vorn', 'npc'] as const) {
    for (const { id, dodgeRate, defendRate } of sheets[sheet]) {
      // With a dodgeRate of 0.5, a defendRate of 1 and a defendFactor of 0.5 the sum is 1, which
      // is reported. A dodgeRate of 0.4 gives 0.9 and passes.
      if (Number(dodgeRate) + Number(defendRate) * block >= 1) {
        yield `${at(sheet, id, 'dodgeRate')}: nothing could hurt it`;
      }
    }
  }
  for (const key of ['100', '101', '102', '103', '110', '5', '7', '9']) {
    if (!config.BattleCfg.skillInfos[key]) yield `BattleCfg, skillInfos.${key}: the game asks for it`;
  }
  for (const line of sheets.level) {
    // Ids of 0 are empty places and don't count as foes. With npcIds "3,0,4" there are two foes,
    // so hpFactors needs at least two numbers above 0.
    const foes = numbers(line.npcIds).filter((id) => id > 0).length;
    const alive = numbers(line.hpFactors).filter((factor) => factor > 0).length;
    if (foes === 0 || alive < foes) yield `${at('level', line.id, 'hpFactors')}: an enemy would have no hit points`;
    if (!numbers(line.fossilProbArr).some((weight) => weight > 0)) {
      yield `${at('level', line.id, 'fossilProbArr')}: all 0`;
    }
  }
  for (const type of [1, 2, 3]) {
    // A root is a talent without parents. Both more and fewer than two are reported.
    const roots = sheets.talent.filter(({ battleType, parents }) => battleType === type && !parents);
    if (roots.length !== 2) yield `talent: battle type ${type} has ${roots.length} roots, the page shows two`;
  }
  if (!prizesOf(sheets.chapter[0].rewards).some(([id]) => id === 14)) {
    yield `${at('chapter', 1, 'rewards')}: without talent points the talents never open`;
  }
};

/** Blocks that send a piece on must not send it round in a circle. */
export const rings: Rule = function* ({ config }) {
  // Only rewards of type 2 move a piece: itemId 2 sends it forward and 3 back. The others get 0
  // and leave it where it is.
  const moves = new Map(
    config.HopscotchCfg.rewards.map(({ id, type, itemId }) => [id, type === 2 ? [0, 0, 1, -1][itemId] : 0]),
  );
  for (const lv of config.HopscotchLevelCfg.randomLvPool) {
    const board = config.HopscotchLevelCfg[`lv${lv}`];
    if (!lv || !board) {
      yield `HopscotchLevelCfg, randomLvPool: there is no board ${lv}`;
      continue;
    }
    const jumps = new Map<number, number[]>();
    for (const { block, reward } of board.spBlock) {
      // A forward reward with stayNum 3 on block 7 ends on 10. Ends equal to the block are dropped
      // below, or each reward that doesn't move would look like a circle.
      const ends = reward.map(({ id, stayNum }) => block + (moves.get(id) ?? 0) * stayNum);
      jumps.set(
        block,
        ends.filter((end) => end !== block),
      );
    }
    // seen holds the path of this walk alone and is copied at each step, so two ways that meet on
    // one block are no circle. A block without jumps ends the walk.
    const circles = (from: number, seen: number[]): boolean =>
      seen.includes(from) || (jumps.get(from) ?? []).some((end) => circles(end, [...seen, from]));
    // Finds the first block from which a circle can be reached, even if it lies outside the
    // circle. With 7 to 10 and 10 back to 7, it is whichever is listed first.
    const caught = [...jumps.keys()].find((block) => circles(block, []));
    if (caught !== undefined) yield `HopscotchLevelCfg, lv${lv}.spBlock: from block ${caught} a piece walks for ever`;
  }
};

/** Things that float in the fishing water each need a place of their own. */
export const waters: Rule = function* ({ config }) {
  for (const { where, value } of places(config, 'FishingLevelCfg.*')) {
    const water = value as Record<string, { pos: number[]; itemNum: { max: number } }>;
    const qualities = [water.quality1, water.quality2, water.quality3];
    const all = qualities.flatMap(({ pos }) => pos);
    if (new Set(all).size < all.length) yield `${where}.quality1.pos: two qualities share a place`;
    // Places must outnumber the most items by at least one: for a max of 4, four places are
    // reported and five pass.
    const tight = qualities.findIndex(({ pos, itemNum }) => pos.length <= itemNum.max);
    if (tight >= 0) yield `${where}.quality${tight + 1}.pos: needs more places than items`;
  }
};

/** Who watches a video for a better explorer gets one. Those of the highest quality can't be raised. */
export const upgrades: Rule = function* ({ config }) {
  for (const [i, { level, upgradeProb }] of config.ExploreCfg.quality.slice(0, -1).entries()) {
    // Index 0 stands for level 1, so the first weights up to the own level must be 0. For level 2,
    // [0, 0, 70, 30] passes and [0, 10, 60, 30] is reported.
    if (upgradeProb.slice(0, level).some((weight) => weight > 0)) {
      yield `ExploreCfg, quality[${i}].upgradeProb: an explorer could come out no better`;
    }
  }
};
