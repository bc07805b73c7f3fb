import { coinsPerSecond } from '../../scripts/economy/steps';
import { TableServer } from '../../src/data/tables/TableServer';
import { VornChooseMgr } from '../../src/dig/VornChooseMgr';
import { VornPuzzleMgr } from '../../src/dig/VornPuzzleMgr';
import { frameClock } from '../../src/foundation/FrameClock';
import { GameDataKey } from '../../src/foundation/storageKeys';
import { type GameState, state } from '../../src/hand/state';
import { StorageEntry } from '../../src/link/store/StorageEntry';
import { VornPark } from '../../src/park/VornPark';

/** What the player had from one frame of the game on, until something changed. */
export interface Entry extends GameState {
  /** The last frame in which all was still the same; seconds of the game's clock. */
  until: number;
  /** Coins a second, while all buildings earn. */
  earning: number;
  /** Coins that habitats will count as soon as the game starts or is shown again. */
  overdue: number;
  /** Vorns whose skeletons are whole. They wake after a moment, or with the next start. */
  waking: number;
  /** Flights to the bag that have begun in this run, with rewards that were shown. */
  launched: number;
}

const journal: Entry[] = [];
const flights = new Set<string>();
let before = '';

function look(): void {
  const { time, ...rest } = state()!;
  const now = JSON.stringify(rest);
  for (const flight of Object.keys(StorageEntry.remote.getValue(GameDataKey.MissingItemOnFly, {}))) flights.add(flight);
  const more = { earning: coinsPerSecond(), overdue: 0, waking: countWaking(), launched: flights.size };
  if (now !== before) journal.push({ time, ...rest, until: time, ...more });
  Object.assign(journal[journal.length - 1], { until: time, overdue: overdue(time), waking: countWaking() });
  before = now;
}

/** A full till counts nothing; once it is empty, the next count is for all of that time. */
function overdue(now: number): number {
  return VornPark.me.getAllUnlockHabitat().reduce((sum, { data, level, income, maxCoinAfterBuff }) => {
    const { output } = TableServer.habitatTable.getHabitatCfgByLevel(level)!;
    const counted = output * (now - (data.lastAddTime ?? now));
    return sum + Math.max(0, Math.min(counted, maxCoinAfterBuff - income));
  }, 0);
}

function countWaking(): number {
  return VornChooseMgr.me.chooseItemArray.filter(({ id }) => {
    const { insetNum, confAllNum } = VornPuzzleMgr.me.getVornInsetFossilNum(id);
    return confAllNum > 0 && insetNum === confAllNum;
  }).length;
}

/** From now on, what each frame of the running game brings is written down. `tests/play/Books.ts` checks the sums. */
export function keepJournal(): void {
  look();
  frameClock.loopLate(null, look);
}

/** All that is new since the last call, and the last entry of that one. */
export function readJournal(): Entry[] {
  look();
  return [...journal.splice(0, journal.length - 1), ...journal];
}
Object.assign(globalThis, { keepJournal, readJournal });
