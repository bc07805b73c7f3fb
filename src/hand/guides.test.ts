import { afterEach, expect, it, vi } from 'vitest';
import { Content } from '../../server/game/Content';
import { BlindGame } from '../../tests/play/BlindGame';
import { LedPlayer } from '../../tests/play/LedPlayer';
import { makeConfig } from '../../world/tables';
import { item } from '../../world/tables/items';
import type { GuideStep } from '../../world/tables/types';
import { GuideMgr } from '../progression/guides/GuideMgr';

/** On a crowded machine, the first start alone can take half a minute. */
const timeout = 300_000;

afterEach(() => vi.restoreAllMocks());

/** The home screen, for a player with this role data. */
async function start(role: Record<string, unknown>) {
  const game = new BlindGame(role, 1);
  await game.start();
  await game.pass(1);
  return { game, player: new LedPlayer(game) };
}

const { GuideCfg } = makeConfig();
const wordsOf = (guide: string) => (GuideCfg[guide] as GuideStep[]).flatMap(({ tip }) => tip?.desc ?? []);

it('goes on after a reload at any step of the first guides', { timeout }, async () => {
  const unheard = new Set(['Dig', 'Active', 'Park'].flatMap(wordsOf));
  const { game, player } = await start({});
  for (let deeds = 0; unheard.size && deeds < 200; deeds += 1) {
    if (unheard.delete(await player.hears())) await game.start();
    else await player.follow();
  }
  expect([...unheard, ...game.complaints]).toEqual([]);
});

const { role: complete } = new Content('server', { now: Date.now() }).player('complete');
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
  const { game, player } = await start({ ...complete, ...owns, DoneGuide: others });
  if (door) await game.click(`MainDlg/bottomPanel/${door}`);
  else GuideMgr.me.startGuide(guide);
  if (door === 'digBtn') await game.click('LedgeChooseDlg/area/Ledge1/digBtn');
  const heard = new Set<string>();
  for (let deeds = 0; deeds < 30; deeds += 1) {
    heard.add(await player.hears());
    await player.follow();
  }
  heard.delete('');
  expect([...heard, ...game.complaints]).toEqual(wordsOf(guide).slice(from));
});

it('leads on after the second dig, also when the game has ended with it', { timeout }, async () => {
  const { player } = await start({
    DoneGuide: ['Dig', 'Active', 'Park'],
    _SSDDig: { DigCount: { 1: { count: 2, cost: 0 } } },
  });
  expect(await player.hears()).toBe(wordsOf('GateHabitat')[0]);
});

it('brings the player to the page of its target, and holds the park still there', { timeout }, async () => {
  const others = (complete.DoneGuide as string[]).filter((name) => name !== 'Merge');
  const { game, player } = await start({ ...complete, DoneGuide: others });
  (await import('../progression/guides/GuideMgr')).GuideMgr.me.startGuide('Merge');
  for (let wait = 0; wait < 20 && !(await player.hears()); wait += 1) await game.pass(0.5);
  const hole = (await game.find('GuideDlg/mid'))!;
  const { mouse } = game.page;
  await mouse.move(hole.x + hole.width / 2, hole.y + hole.height / 2);
  await mouse.down();
  await mouse.move(hole.x + 400, hole.y, { steps: 8 });
  await mouse.up();
  await game.pass(1);
  expect(await game.find('GuideDlg/mid')).toEqual(hole);
});
