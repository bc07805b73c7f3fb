/*
 * Checks the guides in two passes. The first goes through the steps of each guide and compares
 * those that wait for the game with the moments at which the game's code moves them on. The second
 * compares what single guides ask of the player with the gifts, prices and opening levels in the
 * tables. Many of its tests are tied to one guide and to fixed ids, so a change to those guides
 * has to be followed here.
 */
import type { GuideStep } from '../types';
import { numbers, pairOf, prizesOf, type Rule } from './reading';

/** A guide that can't end holds all others, and the park with them. */
export const guideSteps: Rule = function* ({ config }) {
  // For each guide, the moments in the game that move it on and the index of the step each one
  // ends. A guide without an entry has no such moments.
  const ended: Record<string, Record<string, number> | undefined> = { ...config.SelfTriggerGuideStep };
  for (const [key, name] of Object.entries(config.GuideName)) {
    const steps = config.GuideCfg[name] as GuideStep[] | undefined;
    if (!Array.isArray(steps) || steps.length === 0) {
      yield `GuideCfg, ${name}: has no steps`;
      continue;
    }
    // The moment wipeAsh is left out, so its index neither has to be a waiting step nor counts as
    // the end of one.
    const byCode = Object.entries(ended[key] ?? {}).filter(([moment]) => moment !== 'wipeAsh');
    const waits = (step?: GuideStep) => step?.type === 4 || Boolean(step?.selfTrigger);
    for (const [moment, index] of byCode) {
      // An index past the last step finds no step, which doesn't wait, and so is reported too. The
      // loop below tests the other direction.
      if (!waits(steps[index])) yield `SelfTriggerGuideStep, ${key}.${moment}: step ${index} doesn’t wait for the game`;
    }
    let done = false;
    for (const [i, step] of steps.entries()) {
      const where = `GuideCfg, ${name}[${i}]`;
      if (waits(step) && !byCode.some(([, index]) => index === i)) yield `${where}: nothing in the game ends this step`;
      if (step.type === 0 && !step.tip?.desc) yield `${where}.tip: a talk needs its text`;
      if (step.type === 1 && !step.btn && !step.rectui) yield `${where}.btn: an arrow needs something to point at`;
      // Tested before done is updated, so the step that completes the guide may save. In a guide
      // of 5 steps whose step 2 has saveTo 5, steps 3 and 4 need noSave.
      if (done && !step.noSave) yield `${where}.noSave: the guide already counts as done`;
      done ||= (step.saveTo ?? 0) >= steps.length;
    }
  }
  const first = config.GuideCfg[config.GuideName.Active] as GuideStep[] | undefined;
  // A missing delay counts as 0, and one equal to tTime is still too short.
  if (Number(first?.[0]?.delay ?? 0) <= config.DigCfg.endEffect.tTime) {
    yield 'GuideCfg, Active[0].delay: should outlast the end of a dig';
  }
};

/** What a guide asks the player to do must be possible when it comes. */
export const guidesCanEnd: Rule = function* ({ config, sheets }) {
  // Only the first gift of an id counts. An item that isn't given counts as 0.
  const gift = (id: number) => config.InitCfg.NewPlayerReward.find((reward) => reward.id === id)?.num ?? 0;
  const opensAt = (func: string) => config.FuncList[func]?.condition?.parkLevel ?? 0;
  const bomb = config.DigCfg.boomCostItem;
  const first = sheets.vorn.find(({ id }) => id === 10011);

  if (gift(bomb) > 0) yield 'InitCfg, NewPlayerReward: who owns a bomb never sees the shop step of the guide UseBoom';
  // Targets before the level at which fish opens are claimed by then, so a ticket among their
  // rewards does as well as a gift.
  const early = sheets.mission.slice(0, opensAt('fish')).some(({ reward }) => pairOf(reward)[0] === 5);
  if (gift(5) === 0 && !early) yield 'InitCfg, NewPlayerReward: the guide Fish needs a ticket, item 5';
  // The second number of upgradeCost is what has to be paid, and item 1 is the coins.
  if (first && pairOf(first.upgradeCost)[1] > gift(1)) {
    yield `InitCfg, NewPlayerReward: ${gift(1)} coins don’t pay the first merge, ${pairOf(first.upgradeCost)[1]}`;
  }
  // Another row with the same sortNumber passes. Only a lower one is reported.
  if (sheets.vorn.some(({ sortNumber }) => Number(sortNumber) < Number(first?.sortNumber))) {
    yield 'vorn, row 10011, column sortNumber: should be the lowest, the guide Active points at the first of the list';
  }
  const water = config.SpVornCfg.spVorn.find(({ fishLv }) => fishLv === 1);
  if (!water || water.unlock > opensAt('fish')) yield 'SpVornCfg, spVorn: the first water opens after the guide Fish';
  if (config.ExploreCfg.ledge[0].parkLvl > opensAt('explore')) {
    yield 'ExploreCfg, ledge[0].parkLvl: opens after the guide Explore';
  }
  const relic = sheets.collection.find(({ id }) => id === config.CollectionCfg.firstFreeCollection);
  if (relic?.upgradeNum !== 1) yield 'CollectionCfg, firstFreeCollection: one piece must be enough to put it up';
  const pays = prizesOf(sheets.chapter[0]?.rewards ?? '').find(([id]) => id === 14)?.[1] ?? 0;
  const costs = numbers(sheets.talent.find(({ id }) => id === 1001)?.costs ?? '')[0];
  // Negated so that a cost that is missing or no number is reported as well.
  if (!(costs <= pays)) yield `talent, row 1001, column costs: ${costs} points, the first league pays ${pays}`;
  // Sorting keeps the order of equals, so fish and knockEgg win a tie against the games listed
  // after them. With fish at 4 and both knockEgg and explore at 6, the first two are still the
  // right ones.
  const hub = ['fish', 'knockEgg', 'explore', 'battle', 'hopscotch'].sort((a, b) => opensAt(a) - opensAt(b));
  if (!hub.slice(0, 2).includes('fish') || !hub.slice(0, 2).includes('knockEgg')) {
    yield 'FuncList, fish: fish and knockEgg open before the other side games, their guides don’t scroll';
  }
};
