import { afterEach, expect, it, vi } from 'vitest';
import { Clock } from '../../server/game/Clock';
import { Content } from '../../server/game/Content';
import { LedPlayer } from '../../tests/play/LedPlayer';
import { makeConfig } from '../../world/tables';
import { item } from '../../world/tables/items';
import type { GuideStep } from '../../world/tables/types';

/** On a crowded machine, the first start alone can take half a minute. */
const timeout = 120_000;

afterEach(() => vi.restoreAllMocks());

/** The game starts anew, with what the server has of this player. */
async function start(role: Record<string, unknown>) {
  vi.resetModules();
  const game = (await import('./fixture')).startGame(role);
  game.pass(1);
  return { ...game, player: new LedPlayer(game) };
}

const { GuideCfg } = makeConfig();
const wordsOf = (guide: string) => (GuideCfg[guide] as GuideStep[]).flatMap(({ tip }) => tip?.desc ?? []);

it('goes on after a reload at any step of the first guides', { timeout }, async () => {
  const unheard = new Set(['Dig', 'Active', 'Park'].flatMap(wordsOf));
  let game = await start({});
  for (let deeds = 0; unheard.size && deeds < 200; deeds += 1) {
    if (unheard.delete(await game.player.hears())) game = await start(game.savedPlayer());
    else await game.player.follow();
  }
  expect([...unheard]).toEqual([]);
});

const { role: complete } = new Content('server', new Clock('')).player('complete');
const bag = (id: number, num: number) => ({ _pr_itembag: { version: 1, items: [{ id, num }] } });
const relic = 401;

/** Most begin when their function opens; two wait for a screen. */
it.each<{ guide: string; door?: string; owns?: object; from?: number }>([
  ...['Login', 'KnockEgg', 'Explore', 'Battle', 'Talent', 'Hopscotch', 'GateHabitat', 'Merge'].map((guide) => ({
    guide,
  })),
  { guide: 'Fish', owns: bag(item.fishingTicket, 1) },
  { guide: 'Collect', owns: bag(relic, 1) },
  { guide: 'Store', door: 'parkNavigateBtn' },
  { guide: 'UseBoom', door: 'digBtn', owns: bag(item.bomb, 0) },
  { guide: 'UseBoom', door: 'digBtn', owns: bag(item.bomb, 2), from: 3 },
])('leads to the end of $guide', { timeout }, async ({ guide, door = '', owns, from = 0 }) => {
  const others = (complete.DoneGuide as string[]).filter((name) => name !== guide);
  const game = await start({ ...complete, ...owns, DoneGuide: others });
  if (door) game.click(`MainDlg/bottomPanel/${door}`);
  else (await import('../progression/guides/GuideMgr')).GuideMgr.me.startGuide(guide);
  if (door === 'digBtn') game.click('LedgeChooseDlg/area/Ledge1/digBtn');
  const heard = new Set<string>();
  for (let deeds = 0; deeds < 30; deeds += 1) {
    heard.add(await game.player.hears());
    await game.player.follow();
  }
  heard.delete('');
  expect([...heard]).toEqual(wordsOf(guide).slice(from));
});
