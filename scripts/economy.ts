/**
 * Lets somebody play, and prints how far the park comes and when there is enough for what:
 *   npx tsx scripts/economy.ts [--player ordinary] [--days 7] [--diary 10] [--seed 7]
 * `visits.ts` lists the players. The builder cares for nothing but the park, and nobody visits it. The others play everything:
 * for them, each day's gains and costs are printed, too. The diary tells all that happens in the first so many minutes. Another
 * seed throws other dice. The first line of the end says whether somebody would have stopped playing.
 */
import { parseArgs } from 'node:util';
import { Bounds } from './economy/Bounds';
import { Days } from './economy/Days';
import { openGame } from './economy/openGame';
import { ParkPlayer } from './economy/ParkPlayer';
import { type Step, stepName, thingName } from './economy/steps';
import { kinds, playDays } from './economy/visits';

const minute = 60;
const hour = 60 * minute;
const day = 24 * hour;

const { values: options } = parseArgs({
  options: {
    player: { type: 'string', default: 'builder' },
    days: { type: 'string', default: '7' },
    diary: { type: 'string', default: '0' },
    seed: { type: 'string', default: '7' },
  },
});

// The game talks to its console all the time.
const print = console.log;
console.log = () => {};

const kind = kinds[options.player as keyof typeof kinds];
if (!kind) throw new Error(`There is no player "${options.player}"`);
const { habits, visits } = kind;
const playsAll = habits.activities.length > 0;
openGame(Number(options.seed), playsAll);
const player = new ParkPlayer(habits);
const days = new Days(player);
const bounds = new Bounds(player);
playDays(player, Number(options.days), visits, {
  onArrival: () => bounds.onArrival(),
  onLeaving: () => bounds.onLeaving(),
  onDay: () => {
    if (playsAll) for (const line of days.end()) print(line);
  },
});
print(`\n${options.player}: ${bounds}\n`);

function spent(seconds: number): string {
  if (seconds < 90 * minute) return `${Math.round(seconds / minute)} min`;
  return seconds < 2 * day ? `${(seconds / hour).toFixed(1)} h` : `${(seconds / day).toFixed(1)} d`;
}

function printTable(rows: string[][]): void {
  for (const [first, ...cells] of rows) print(first.padEnd(11) + cells.map((cell) => cell.padStart(11)).join(''));
  print();
}

/** When there was first enough for each level. */
function printSteps(head: string, things: Pick<Step, 'kind' | 'which'>[]): void {
  const rows: string[][] = [];
  for (let level = 2; level <= 30; level += 1) {
    const times = things.map((thing) => player.affordable.get(stepName({ ...thing, level })));
    if (times.some((time) => time !== undefined)) {
      rows.push([`to level ${level}`, ...times.map((time) => (time === undefined ? '' : spent(time)))]);
    }
  }
  printTable([[head, ...things.map(thingName)], ...rows]);
}

for (const { time, kind, what, coins } of player.diary.filter(({ time }) => time < Number(options.diary) * minute)) {
  print(`${(time / minute).toFixed(1).padStart(6)} min  ${kind} ${what}, has ${coins}`);
}
print(`Longest time without a purchase: ${player.longestWait(10 * minute).toFixed(0)} s in the first ten minutes,`);
print(`${spent(player.longestWait(visits.first))} in the first visit.\n`);
printTable([
  ['park level', 'after', 'coins/s'],
  ...player.levels
    .map(({ time, coinsPerSecond }, level) => [`${level}`, spent(time), coinsPerSecond.toFixed(0)])
    .filter((_, level) => level % 4 === 0),
]);
const species = Array.from({ length: 10 }, (_, i) => i + 1);
printSteps('enough for', [
  { kind: 'lobby', which: 0 },
  { kind: 'store', which: 1 },
  { kind: 'store', which: 2 },
]);
printSteps(
  '',
  species.map((which) => ({ kind: 'habitat', which })),
);
printSteps(
  '',
  species.map((which) => ({ kind: 'merge', which })),
);
