/*
 * Checks that functions open at levels the park can reach, and that targets and daily missions ask
 * only for what is open by then. A park level is counted in claimed targets, so a target's place
 * in the mission sheet tells the level at which it appears. For each target, reachable works out
 * from the sheets how far a player can be at that level, and the target's kind picks the test.
 * Daily missions are measured against the levels in FuncList instead.
 */
import type { Cell } from '../types';
import { at, numbers, pairOf, type Reading, type Rule } from './reading';

/** Functions whose names stand in the game's code. */
const fixed =
  `battle boom cdk collection collectionGet dailyMission explore fish hopscotch inviteFriend knockEgg myMiniGame
  newYearActivity randomEvent randomRwd sign talent`.split(/\s+/);
/** Opened by a dig and by a league, never by a level. */
const byDeed = ['collection', 'talent'];

export const functions: Rule = function* ({ config, sheets }) {
  const top = sheets.mission.length;
  // Remembers which guide each level starts, so that a second one at the same level is reported
  // with the first.
  const guided = new Map<number, string>();
  for (const key of fixed) if (!config.FuncList[key]) yield `FuncList, ${key}: the game asks for it`;
  for (const [key, { condition, complete, unlock }] of Object.entries(config.FuncList)) {
    const level = condition?.parkLevel;
    // Exactly one of the two must hold: talent without a parkLevel passes, fish without one is
    // reported, and so is talent with one.
    if (byDeed.includes(key) !== (level === undefined)) {
      yield `FuncList, ${key}.condition: ${level === undefined ? 'needs a parkLevel' : 'must not open by level'}`;
    }
    if (level === undefined) continue;
    // Levels from 1000 on are let through as a way to keep a function shut. Those between the
    // number of targets and 1000 are reported.
    if (level > top && level < 1000) {
      yield `FuncList, ${key}.condition.parkLevel: ${level}, but there are ${top} targets`;
    }
    // Only an explicit false will do. A missing unlock is reported at level 0.
    if (level === 0 && unlock !== false) yield `FuncList, ${key}.unlock: at level 0 a popup would come before the park`;
    if (!complete?.guide) continue;
    if (level < 4) yield `FuncList, ${key}.complete.guide: before level 4 the first guides still run`;
    if (guided.has(level)) yield `FuncList, ${key}.complete.guide: level ${level} already starts ${guided.get(level)}`;
    guided.set(level, complete.guide);
  }
  for (const [i, { name }] of config.ParkTargetCfg.showUnlockedFuncs.entries()) {
    if (config.FuncList[name]?.condition?.parkLevel === undefined) {
      yield `ParkTargetCfg, showUnlockedFuncs[${i}].name: ${name} has no level to announce`;
    }
  }
};

/** What a player can reach at a park level, whatever they do. */
function reachable({ sheets }: Reading, parkLevel: number) {
  // existVorn names rows of the vorn sheet, and these are turned into types, since a species has
  // several rows, one per level.
  const open = sheets.digLevel.filter(({ unlockLv }) => Number(unlockLv) <= parkLevel);
  const firsts = open.flatMap(({ existVorn }) => numbers(existVorn));
  const species = new Set(sheets.vorn.filter(({ id }) => firsts.includes(Number(id))).map(({ type }) => type));
  // Counts on the rows of a type standing in rising order of level, from 1.
  const vornLevel = (type: Cell) => {
    const rows = sheets.vorn.filter((line) => line.type === type);
    // A row's cost and parkLevel bar the step to the next row, so the row where it stops is itself
    // still reached. If the third row asks for park level 12 and the park is at 8, stop is 2 and
    // the answer is 3.
    const stop = rows.findIndex((line) => pairOf(line.upgradeCost)[1] === 0 || Number(line.parkLevel) > parkLevel);
    return stop < 0 ? rows.length : stop + 1;
  };
  const habitatLevel = (type: Cell) => {
    // The same count for habitats, limited by the vorn's level instead. All species share the one
    // habitat sheet, so only that limit differs between them.
    const stop = sheets.habitat.findIndex((line) => Number(line.vornLevel ?? 0) > vornLevel(type));
    return stop < 0 ? sheets.habitat.length : stop + 1;
  };
  return { species, vornLevel, habitatLevel };
}

/** The next four targets come only when all four are claimed: none may ask for something that opens later. */
export const targets: Rule = function* (reading) {
  const { sheets, config } = reading;
  if (sheets.mission.length % 4) yield `mission: ${sheets.mission.length} targets, should be groups of four`;
  for (const [i, line] of sheets.mission.entries()) {
    // Rounds down to the group's start: the target at index 6 appears at park level 4, together
    // with those at 4, 5 and 7.
    const parkLevel = i - (i % 4);
    const { species, vornLevel, habitatLevel } = reachable(reading, parkLevel);
    const [first, second] = numbers(line.target);
    const stores = Object.keys(config.StoreUpdateCfg).length;
    // Looks at earlier groups only, as targets of the same group can be claimed in any order.
    const asked = sheets.mission.slice(0, parkLevel).filter(({ tp }) => tp === 2);
    // The largest number of species that an earlier target demanded, and so the number a player
    // surely owns by now. It is 0 if none did.
    const owned = Math.max(0, ...asked.map(({ target }) => numbers(target)[0]));
    const vorn = sheets.vorn.find(({ id }) => id === first);
    // One test per kind of target, each giving a text or false. They are functions so that only
    // the one for the row's tp runs: the others would read first and second in the wrong sense.
    // Within a test the order counts, since later parts rely on the vorn or store having been
    // found.
    const problems: Record<number, () => string | false> = {
      2: () => first > species.size && `only ${species.size} species can be found then`,
      3: () =>
        (!vorn && `there is no vorn ${first}`) ||
        (!species.has(vorn!.type) && 'the species can’t be found then') ||
        (Number(vorn!.level) > vornLevel(vorn!.type) && `vorns reach level ${vornLevel(vorn!.type)} then`),
      5: () => first > config.TicketLobbyUpdateCfg.update.length && 'the lobby has no such level',
      6: () =>
        (!species.has(first) && 'the species can’t be found then') ||
        (second > habitatLevel(first) && `its habitat reaches level ${habitatLevel(first)} then`),
      7: () =>
        (first >= stores && `there is no store ${first}`) ||
        (owned < 5 * (first + 1) &&
          `no target before asks for the ${5 * (first + 1)} species with which the store comes`) ||
        (second > config.StoreUpdateCfg[`update${first}`].length && 'the store has no such level'),
      8: () => {
        // The habitats that can reach the wanted level are counted, as this kind asks for first of
        // them at level second.
        const able = [...species].filter((type) => habitatLevel(type) >= second).length;
        return first > able && `only ${able} habitats reach level ${second} then`;
      },
    };
    // Kinds 1 and 4 have no test, so nothing is called for them.
    const problem = problems[Number(line.tp)]?.();
    if (problem) yield `${at('mission', line.id, 'target')}: blocks park level ${parkLevel}, ${problem}`;
    if (Number(line.tp) < 1 || Number(line.tp) > 8) yield `${at('mission', line.id, 'tp')}: kinds are 1 to 8`;
  }
};

export const dailyMissions: Rule = function* ({ config }) {
  const { missionType, missions, finishNeed } = config.DailyMissionCfg;
  // Leads from the name of a mission's kind to the function it needs, where the two differ or a
  // level matters.
  const asks: Record<string, string> = {
    fishing: 'fish',
    hopscotch: 'hopscotch',
    explore: 'explore',
    battle: 'battle',
  };
  // A function without a parkLevel, or no function at all, counts as open from level 0.
  const levelOf = (func?: string) => config.FuncList[func ?? '']?.condition?.parkLevel ?? 0;
  const open = missions.filter(({ type }) => {
    // missionType maps names to numbers, so the name is found by searching for the number. A type
    // without a name needs no function.
    const kind = Object.entries(missionType).find(([, value]) => value === type)?.[0] ?? '';
    return levelOf(asks[kind] ?? (kind === 'randomEvent' ? kind : undefined)) <= levelOf('dailyMission');
  });
  // Counts what is open at the moment daily missions begin: if finishNeed is 3 and only two are
  // open by then, the day can't be finished.
  if (finishNeed > open.length) {
    yield `DailyMissionCfg, finishNeed: ${finishNeed}, but only ${open.length} missions are open at first`;
  }
};
