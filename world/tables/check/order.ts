/*
 * Checks order within the tables: ids without gaps or doubles, the levels of a species in a row,
 * lists of matching length, numbers that equal their positions, and values that rise with the
 * level. The exported rules are generators over one `Reading` and yield a message for what they
 * find, so a run without messages means that their tests hold. They share no state and can run in
 * any order. Where a test uses findIndex or find, it names the first offender alone, so mending
 * one row can bring up the next.
 */
import { speciesIds } from '../../names';
import type { Cell, ConfigSections } from '../types';
import { at, type Line, numbers, pairOf, places, type Rule } from './reading';

/**
 * A Set tells the number 7 from the text "7", so mixed lists must be made one kind before they
 * come here. An empty list passes.
 */
const one = (values: readonly unknown[]) => new Set(values).size === values.length;

/** Ids that the game counts through: a gap ends the list, or leads to a row of something else. */
export const sequences: Rule = function* ({ sheets, config }) {
  const counted = [
    ['mission', sheets.mission.map(({ id }) => id), 'id'],
    ['digLevel', sheets.digLevel.map(({ id }) => id), 'id'],
    ['chapter', sheets.chapter.map(({ id }) => id), 'id'],
    ['habitat', sheets.habitat.map(({ level }) => level), 'level'],
  ] as const;
  for (const [sheet, ids, column] of counted) {
    // Ids are taken in sheet order and row i must hold i + 1. For 1, 2, 4 the gap is index 2, and
    // the message says at row 4 that 3 should stand there. One gap shifts the rows behind it too,
    // so the first is enough.
    const gap = ids.findIndex((id, i) => id !== i + 1);
    if (gap >= 0) yield `${at(sheet, ids[gap], column)}: ${gap + 1} should stand here, ids run without gaps`;
  }
  // Battle levels aren't in the list above, so their ids may have gaps, but 1 must exist.
  if (!sheets.level.some(({ id }) => id === 1)) yield 'level, row 1, column id: the first battle level is missing';
  for (const name of ['vorn', 'fossil', 'fragment', 'npc', 'level', 'talent', 'customer'] as const) {
    const ids = sheets[name].map(({ id }) => id);
    // indexOf gives the first place of an id, so the first index that differs from it is the
    // second holder: 5, 7, 5 finds 5 at index 2. The ids needn't be sorted.
    const twice = ids.find((id, i) => ids.indexOf(id) !== i);
    if (twice !== undefined) yield `${at(name, twice, 'id')}: stands twice, the first row would be lost`;
  }
  yield* numberedKeys(config);
};

/**
 * Asks for as many numbered names as the section has keys. With lv1, lv2 and lv4, index 2 asks for
 * lv3 and reports it. The order of the keys doesn't matter, but a key of another form raises the
 * count and so shows up as a missing number.
 */
function* numberedKeys(config: ConfigSections) {
  const levels = [
    ['FishingLevelCfg', 'lv', 1],
    ['StoreUpdateCfg', 'update', 0],
  ] as const;
  for (const [section, word, first] of levels) {
    const keys = Object.keys(config[section]);
    const gap = keys.findIndex((_, i) => !keys.includes(`${word}${i + first}`));
    if (gap >= 0) yield `${section}, ${word}${gap + first}: is missing between the others`;
  }
  const ledge = config.ExploreCfg.ledge.findIndex(({ ledgeLvl }, i) => ledgeLvl !== i + 1);
  if (ledge >= 0) yield `ExploreCfg, ledge[${ledge}].ledgeLvl: should be ${ledge + 1}, levels run without gaps`;
  const quality = config.ExploreCfg.quality.findIndex(({ level }, i) => level !== i + 1);
  if (quality >= 0) yield `ExploreCfg, quality[${quality}].level: should be ${quality + 1}`;
}

/** Each species stands together, lowest level first, and the next level is always the next id. */
export const vornLevels: Rule = function* ({ sheets }) {
  const ids = new Set(sheets.vorn.map(({ id }) => id));
  if (!ids.has(10011)) yield 'vorn, row 10011, column id: the vorn that every pack can fall back on is missing';
  for (const species of speciesIds) {
    if (!sheets.vorn.some(({ type }) => type === species)) yield `vorn: species ${species} has no rows yet`;
  }
  // The row before in sheet order decides whether a row continues a species or begins one. It must
  // be set at the end of each pass, so no `continue` may skip that.
  let before: Line<'vorn'> | null = null;
  for (const line of sheets.vorn) {
    const id = Number(line.id);
    // On the first row this compares undefined with a cell, and `read` turns missing cells into
    // null, so that row counts as a beginning.
    const follows = before?.type === line.type;
    // The second number is the count, so "3,0" marks a top level. An empty cell gives undefined,
    // which is not 0, and therefore doesn't count as top.
    const top = pairOf(line.upgradeCost)[1] === 0;
    if (id < 10000) yield `${at('vorn', id, 'id')}: vorn ids begin at 10000`;
    if (follows && (id !== Number(before?.id) + 1 || line.level !== Number(before?.level) + 1)) {
      yield `${at('vorn', id, 'level')}: should be the level after row ${before?.id}`;
    }
    // This also catches a species that is split: where it goes on after another one, its row isn't
    // level 1.
    if (!follows && (line.level !== 1 || id % 10 !== 1)) yield `${at('vorn', id, 'id')}: a species begins with level 1`;
    // A species that begins at 10011 can thus reach 10020 at most, because 10021 would be reported
    // even as a proper next level.
    if (follows && id % 10 === 1) yield `${at('vorn', id, 'id')}: only a first level may end in 1`;
    // The next id is looked up in the whole sheet, whatever its species. A top level at 10020 is
    // therefore reported if another species begins at 10021.
    if (top && ids.has(id + 1)) {
      yield `${at('vorn', id, 'upgradeCost')}: marks the top level, but row ${id + 1} follows`;
    }
    if (!top && !ids.has(id + 1)) {
      yield `${at('vorn', id, 'upgradeCost')}: a top level costs 0, no row ${id + 1} follows`;
    }
    before = line;
  }
};

/** Lists that belong together have one entry for each other's. */
export const lengths: Rule = function* ({ sheets, config }) {
  // The first column is the measure for the others. `numbers` drops empty pieces, so two empty
  // cells match with 0 entries. As a generator it does nothing until `yield*` runs it.
  const same = function* (sheet: 'level' | 'talent', line: Record<string, Cell>, columns: string[]) {
    const wanted = numbers(line[columns[0]]).length;
    for (const column of columns.slice(1)) {
      const count = numbers(line[column]).length;
      if (count !== wanted) yield `${at(sheet, line.id, column)}: has ${count} entries, ${columns[0]} has ${wanted}`;
    }
  };
  for (const line of sheets.level) yield* same('level', line, ['npcIds', 'attackFactors', 'hpFactors']);
  for (const line of sheets.talent) {
    yield* same('talent', line, ['factors', 'costs']);
    yield* same('talent', line, ['parents', 'levelLimit']);
  }
  // Read from the configuration, so a further quality demands a further entry in the four lists
  // that use this count.
  const qualities = config.ExploreCfg.quality.length;
  const fixed: [path: string, count: number][] = [
    ['ExploreCfg.hireQualityProb', qualities],
    ['ExploreCfg.quality[].upgradeProb', qualities],
    ['ExploreCfg.buff[].bufferPer', qualities],
    ['ExploreCfg.buff[].weights', qualities],
    ['CustomerCfg.random', 4],
    ['SevenDayLoginCfg.FirstRewards', 7],
    ['SevenDayLoginCfg.Rewards', 7],
    ['BattleCfg.critFactors', 3],
    ['BattleCfg.talentBgs', 3],
  ];
  for (const [path, count] of fixed) {
    // A path that doesn't end in [] leads to the list itself, whose length is wanted here. An
    // absent list has no place and gets no message.
    for (const { where, value } of places(config, path)) {
      const length = (value as unknown[]).length;
      if (length !== count) yield `${where}: has ${length} entries, should have ${count}`;
    }
  }
};

/** Numbers by which entries are found must be their own positions, or differ from each other. */
export const positions: Rule = function* ({ config }) {
  // Counting begins at 0 here, unlike the sheets' ids: rewardList[3] must have id 3.
  const ownPlace = [
    ['CustomerCfg, itemCustomerCfgs', config.CustomerCfg.itemCustomerCfgs.map(({ index }) => index)],
    ['ActivityCfg, newYear.rewardList', config.ActivityCfg.newYear.rewardList.map(({ id }) => id)],
  ] as const;
  for (const [where, ids] of ownPlace) {
    const wrong = ids.findIndex((id, i) => id !== i);
    if (wrong >= 0) yield `${where}[${wrong}]: is numbered ${ids[wrong]}, should be ${wrong}`;
  }
  const offers = config.ShopCfg.flatMap(({ items, lockItems }) => [...items, ...lockItems]);
  // The third value is the exact number of entries, so a new guide name needs its count raised
  // here. Without it only doubles are looked for.
  const different: [where: string, values: readonly unknown[], count?: number][] = [
    ['GuideName', Object.values(config.GuideName), 15],
    ['GuideUIID', Object.values(config.GuideUIID), 49],
    ['GuideStartEvt', Object.values(config.GuideStartEvt), 5],
    ['DailyMissionCfg, missionType', Object.values(config.DailyMissionCfg.missionType), 12],
    ['DailyMissionCfg, missions: type', config.DailyMissionCfg.missions.map(({ type }) => type)],
    ['DailyPlayCfg, funcType', Object.values(config.DailyPlayCfg.funcType), 5],
    ['DailyPlayCfg, funcs: type', config.DailyPlayCfg.funcs.map(({ type }) => type), 5],
    ['ShopCfg: globalID', offers.map(({ globalID }) => globalID)],
    ['ShopCfg: idx', offers.map(({ idx }) => idx)],
    ['FishingCfg, rewards: id', config.FishingCfg.rewards.map(({ id }) => id)],
    ['RandomRwdCfg, events: id', config.RandomRwdCfg.events.map(({ id }) => id)],
    ['ItemTable: id', config.ItemTable.map(({ id }) => id)],
    ['AnimCfg: id', config.AnimCfg.map(({ id }) => String(id))],
  ];
  for (const [where, values, count] of different) {
    if (!one(values)) yield `${where}: ${values.find((value, i) => values.indexOf(value) !== i)} stands twice`;
    if (count && values.length !== count) yield `${where}: has ${values.length} entries, should have ${count}`;
  }
};

/** As many as a habitat's panel has. */
const mostStars = 5;

/** Who pays more must get more, level by level. */
export const rising: Rule = function* ({ sheets, config }) {
  // Equal values count as falling too: 10, 20, 20 gives 2, while a list that rises throughout
  // gives -1.
  const falls = (values: number[]) => values.findIndex((value, i) => i > 0 && value <= values[i - 1]);
  const rises: [where: (i: number) => string, values: number[]][] = [
    [(i) => at('habitat', i + 1, 'output'), sheets.habitat.map(({ output }) => Number(output))],
    [(i) => at('habitat', i + 1, 'upgradeCost'), sheets.habitat.slice(0, -1).map((line) => Number(line.upgradeCost))],
    [(i) => `TicketLobbyUpdateCfg, update[${i}].time`, config.TicketLobbyUpdateCfg.update.map(({ time }) => time)],
    [(i) => `TicketLobbyUpdateCfg, update[${i}].cost`, config.TicketLobbyUpdateCfg.update.map(({ cost }) => cost?.num)],
    ...Object.entries(config.StoreUpdateCfg).flatMap(([store, levels]): typeof rises => [
      [(i) => `StoreUpdateCfg, ${store}[${i}].income`, levels.map(({ income }) => income)],
      [(i) => `StoreUpdateCfg, ${store}[${i}].cost`, levels.map(({ cost }) => cost?.num)],
    ]),
  ];
  for (const [where, values] of rises) {
    // Comparisons with NaN or undefined are false, so `falls` would pass over a hole. Missing
    // numbers must be looked for first.
    const missing = values.findIndex((value) => !Number.isFinite(value));
    const wrong = missing >= 0 ? missing : falls(values);
    if (wrong >= 0) yield `${where(wrong)}: ${values[wrong]} doesn’t rise above the level before`;
  }
  const last = sheets.habitat.at(-1);
  if (last?.upgradeCost !== 0) yield `${at('habitat', last?.level ?? 1, 'upgradeCost')}: the last level must cost 0`;
  for (const [i, line] of sheets.habitat.entries()) {
    // This is the quality that the next row must have. Quality 4 with an advance cost needs a next
    // row of quality 5; quality 5 would lead to 6 and is refused. On the last row an advance cost
    // is reported, as no row follows.
    const stars = Number(line.quality) + 1;
    if (line.advanceCost && (stars > mostStars || sheets.habitat[i + 1]?.quality !== stars)) {
      yield `${at('habitat', line.level, 'advanceCost')}: an advance brings the next of ${mostStars} stars, which the next level has`;
    }
    const before = sheets.habitat[i - 1];
    // Without an advance cost on the row before, both capacities must stay exactly the same, so a
    // drop is reported as well as a rise.
    if (!before || before.advanceCost || (line.maxVorn === before.maxVorn && line.maxCoin === before.maxCoin)) continue;
    yield `${at('habitat', line.level, 'maxVorn')}: places and storage grow only behind an advance`;
  }
};
