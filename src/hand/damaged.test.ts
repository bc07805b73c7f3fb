import { afterEach, expect, it, vi } from 'vitest';
import { Content } from '../../server/game/Content';
import { BlindGame } from '../../tests/play/BlindGame';
import { tour } from '../../tests/play/tour';
import { chosen, seed } from '../../tests/unit/chosen';
import { seededDice } from '../foundation/random';
import { GameDataKey, inKey } from '../foundation/storageKeys';

/** SEED=7 does again what went wrong with that one, RUNS=500 tries as many. CI meets the same ones each time. */
const runs = chosen('RUNS', process.env.SEED ? 1 : 3);
const seeds = Array.from({ length: runs }, (_, i) => seed + i);

/** A start and a hundred screens take some seconds each; a crowded machine is slower. */
const timeout = 300_000;

type Fields = Record<string, unknown>;

const players = ['veteran', 'complete'];
const nonsense = [null, -1, 0.5, 99_999, 1e15, true, '', '沃恩', '12', [], [null], {}, { a: null }];
/** What no player should read. */
const wrong = /\b(NaN|undefined|null|Infinity)\b|\[object/;

afterEach(() => vi.restoreAllMocks());

/** Puts nonsense somewhere into the data, also under keys that this player hasn't got yet. Answers where. */
function damage(role: Fields, roll: () => number): string {
  const pick = <T>(list: readonly T[]) => list[Math.floor(roll() * list.length)];
  let place = role;
  let path = '';
  for (;;) {
    const isMap = path === '';
    const key = pick([...Object.keys(place), ...(isMap ? Object.values(GameDataKey) : [])]);
    path += `/${key}`;
    const value = place[key];
    if (typeof value === 'object' && value !== null && Object.keys(value).length && roll() < 0.7) {
      place = value as Fields;
      continue;
    }
    place[key] = structuredClone(pick(nonsense));
    return `${path} = ${JSON.stringify(place[key])}`;
  }
}

it.each(seeds)('opens every screen, whatever has become of the saved data: SEED=%i', { timeout }, async (seed) => {
  const roll = seededDice(seed);
  const { role } = new Content('server', { now: Date.now() }).player(players[seed % players.length]);
  // Else the day would begin with an empty map.
  const today: Fields = {
    BattleLevelID: 2,
    hopscotchLv: 1,
    curJumpBlock: 4,
    spHopscotchBlock: [{ id: 2, cfg: { id: 1 } }],
  };
  const stray = { originHabitat: 2, targetHabitat: 3, vornID: 10_021 };
  Object.assign(role, { [inKey.EveryDayTime]: Date.now(), [inKey.EveryDay]: today, ErrorVornInfo: stray });
  const places = Array.from({ length: 40 }, (_, i) => damage(i % 2 ? role : today, roll));
  const game = new BlindGame(role, seed);
  const faults: string[] = [];
  await game.start();
  await tour(game, (where, texts, error) => {
    // Damage is reported, and that's right. What throws isn't.
    const thrown = game.complaints.splice(0).filter((text) => /(\n|->)\s+at /.test(text));
    if (error) thrown.push((error as Error).stack!);
    faults.push(...[...thrown, ...texts.filter((text) => wrong.test(text))].map((text) => `${where}: ${text}`));
  });
  expect(
    faults.map((text) => text.split('\n').slice(0, 5).join('\n')),
    places.join('\n'),
  ).toEqual([]);
});
