/**
 * Lets an eager player's vorns fight in all leagues, and prints how often they win and how long it takes, by the park level at which
 * they come:
 *   npx tsx scripts/battles.ts [--fights 50] [--days 14] [--seed 7]
 */
import { parseArgs } from 'node:util';
import { BattleMgr } from '../src/battle/BattleMgr';
import { setRandomSource } from '../src/foundation/random';
import { nameOf } from '../world/tables/species';
import { allPlaces, bestTypeAt, type Care, fightAllDay, fightAt, type Outcome } from './battles/fights';
import { learn, pointsBefore } from './battles/talents';
import { makeDice, openGame } from './economy/openGame';
import { ParkPlayer } from './economy/ParkPlayer';
import { playDays } from './economy/visits';

const { values: options } = parseArgs({
  options: {
    fights: { type: 'string', default: '50' },
    days: { type: 'string', default: '14' },
    seed: { type: 'string', default: '7' },
  },
});
/** The first one opens the battles. */
const parkLevels = [16, 20, 24, 28, 32, 36, 40];
const manners: { title: string; care: Care; hasTalents?: boolean }[] = [
  { title: 'The strongest three', care: 0 },
  { title: 'Strong ones that beat the enemies’ battle types', care: 1 },
  { title: 'The same, with the talents that the levels before have paid', care: 1, hasTalents: true },
  { title: 'Strong ones that are beaten by them', care: -1 },
];

// The game talks to its console all the time.
const print = console.log;
console.log = () => {};

openGame(Number(options.seed));
const places = allPlaces();
const names = places.map(({ chapter, index }) => `${chapter}-${index + 1}`);
const tables = manners.map(({ title }) => [[title], ...names.map((name) => [name])]);
const met = new Map<string, number>();

/** The same dice for every team. */
function repeat<Result>(fight: () => Result): Result[] {
  return Array.from({ length: Number(options.fights) }, (_, i) => {
    setRandomSource(makeDice(1000 + 77 * i));
    return fight();
  });
}

const mean = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;

function summary(outcomes: (Outcome | null)[]): string {
  const fought = outcomes.filter((outcome) => outcome !== null);
  if (!fought.length) return '';
  const wins = mean(fought.map(({ isWin }) => Number(isWin)));
  return `${Math.round(100 * wins)}% ${Math.round(mean(fought.map(({ seconds }) => seconds)))} s`;
}

/** What fighters were seen to do, without the numbers. */
function note(outcomes: (Outcome | null)[]): void {
  for (const line of outcomes.flatMap((outcome) => outcome?.log ?? [])) {
    const [, deed] = line.split(': ');
    const kind = /^(skill|effect)/.test(deed) ? deed : deed.replace(/\d+/g, 'n');
    met.set(kind, (met.get(kind) ?? 0) + 1);
  }
}

function fightAll(parkLevel: number, seconds: number): void {
  const fighters = BattleMgr.me.getBattleVornInfo().sort((a, b) => b.fight - a.fight);
  const best = fighters
    .slice(0, 3)
    .map(({ vornBase, fight }) => `${nameOf(vornBase.type)} ${vornBase.level} (${fight})`);
  const won = mean(repeat(fightAllDay));
  print(
    `Park level ${parkLevel} after ${(seconds / 3600).toFixed(1)} h: ${fighters.length} fighters, first ${best.join(', ')};`,
  );
  print(`  win ${won.toFixed(1)} levels on their first day.`);
  for (const [i, { care, hasTalents }] of manners.entries()) {
    tables[i][0].push(`level ${parkLevel}`);
    for (const [row, place] of places.entries()) {
      learn(hasTalents ? pointsBefore(place) : 0, bestTypeAt(place));
      const outcomes = repeat(() => fightAt(place, care));
      note(outcomes);
      tables[i][row + 1].push(summary(outcomes));
    }
  }
  learn(0);
}

const player = new ParkPlayer();
const playersDice = makeDice(Number(options.seed));
player.onLevel = (level) => {
  if (!parkLevels.includes(level)) return;
  fightAll(level, player.time);
  setRandomSource(playersDice);
};
setRandomSource(playersDice);
playDays(player, Number(options.days));

for (const [[title, ...heads], ...rows] of tables) {
  print(`\n${title}`);
  for (const [name, ...cells] of [['', ...heads], ...rows]) {
    print(name.padEnd(5) + cells.map((cell) => cell.padStart(11)).join(''));
  }
}
print(
  `\nSeen: ${[...met]
    .sort()
    .map(([deed, count]) => `${deed} ${count}`)
    .join(', ')}`,
);
