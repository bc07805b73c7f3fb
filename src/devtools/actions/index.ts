/*
 * Merges three groups of actions into one table and turns a list of names into the row of buttons
 * the panel shows. The names are checked against the merged keys, so a misspelt one doesn't
 * compile, but an action that is missing from the list simply gets no button.
 */
import type { PanelAction } from './action';
import { playerActions } from './player';
import { programActions } from './program';
import { trialActions } from './trials';

/**
 * A name used in two groups would silently keep the later one.
 */
const all = { ...programActions, ...playerActions, ...trialActions };

/** In the order in which developers know them. One stands there twice. */
const order: (keyof typeof all)[] = [
  'console',
  'openID',
  'newPlayer',
  'performance',
  'hideScreens',
  'hideButton',
  'collectGarbage',
  'time',
  'closeSocket',
  'addCoins',
  'clearCoins',
  'addLoginDay',
  'clearLoginDays',
  'skipGuides',
  'addBombs',
  'subscribe',
  'clearBattles',
  'addVorns',
  'showRoads',
  'highestLevel',
  'nextLevel',
  'errors',
  'shadows',
  'lifeBars',
  'particles',
  'effects',
  'clearStamina',
  'fakeFriend',
  'addStamina',
  'rewards',
  'flights',
  'clearMissions',
  'addDice',
  'visitors',
  'timers',
  'everyVorn',
  'fakePurchase',
  'everyVorn',
  'channel',
];

/**
 * Tests look buttons up by position, so moving a name can break them.
 */
export const panelActions: readonly PanelAction[] = order.map((name) => all[name]);
