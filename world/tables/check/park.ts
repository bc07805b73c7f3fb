/*
 * Checks the park's scene and the state machines: which kind of page stands where, whether the
 * entries that pages name exist, whether roads run on from page to page, and whether machines lead
 * to known states. The index in `building.layout` carries meaning throughout, because it fixes the
 * type that a page must have and, with the widths before it, its place in the park. Path, stop,
 * enter, construct and theme are names of other keys in the same `building` object.
 */
import { habitatsOfArea } from '../../names';
import type { EnterPaths, LevelPicture, PageTheme, ViewingStops, Walkways } from '../types';
import { places, type Rule } from './reading';

const areaSize = 1 + habitatsOfArea;

/** The layout is for ever: page i belongs to building i of every saved park. */
export const layout: Rule = function* ({ config, sheets }) {
  const { building } = config.SceneCfg;
  const species = new Set(sheets.vorn.map(({ type }) => type)).size;
  const habitats = building.layout.filter(({ type }) => type === 2).length;
  if (habitats < species) yield `SceneCfg, building.layout: ${habitats} habitats for ${species} species`;
  const stores = building.layout.filter(({ type }) => type === 3).length;
  const priced = Object.keys(config.StoreUpdateCfg).length;
  if (stores !== priced) yield `StoreUpdateCfg: prices for ${priced} stores, the park has ${stores}`;

  for (const [i, page] of building.layout.entries()) {
    const where = `SceneCfg, building.layout[${i}]`;
    // Were `habitatsOfArea` 4, areas would begin at pages 0, 5 and 10: page 0 needs type 1, pages
    // 5 and 10 type 3, and those between type 2.
    const wanted = i === 0 ? 1 : i % areaSize === 0 ? 3 : 2;
    if (page.type !== wanted) yield `${where}.type: should be ${wanted}`;
    if (i % areaSize === 0 && !(page.name && page.card)) yield `${where}: an area begins here, it needs name and card`;
  }
  if (building.construct_default?.type !== 4) yield 'SceneCfg, building.construct_default.type: should be 4';
};

/** Pages name further entries of the same object. */
export const pageParts: Rule = function* ({ config }) {
  const { building } = config.SceneCfg;
  // The default page goes last to get the same tests, and its index, equal to the layout's length,
  // tells it apart in messages.
  for (const [i, page] of [...building.layout, building.construct_default].entries()) {
    const where =
      i < building.layout.length ? `SceneCfg, building.layout[${i}]` : 'SceneCfg, building.construct_default';
    if (!(building[page.theme] as PageTheme)?.res) yield `${where}.theme: there is no theme ${page.theme}`;
    for (const part of ['path', 'stop', 'enter', 'construct'] as const) {
      const name = page[part];
      if (name && !building[name]) yield `${where}.${part}: there is no entry ${name}`;
    }
    for (const { theme } of page.element ?? []) {
      const pictures = building[theme] as LevelPicture[] | undefined;
      // A habitat gets things as it grows; a gate or a store is there from the beginning.
      const first = page.type === 2 ? pictures?.[0]?.minLv : 1;
      // Ranges must join exactly: after maxLv 4 comes minLv 5. A habitat's first picture may begin
      // at any level, as it is compared with itself. An unknown theme leaves `gap` undefined,
      // which isn't -1, so it is reported too.
      const gap = pictures?.findIndex(({ minLv }, k) => minLv !== (k === 0 ? first : pictures[k - 1].maxLv + 1));
      if (gap !== -1) yield `${where}.element: ${theme} leaves levels without a picture`;
    }
  }
};

/** Visitors find their way by x, and queue at the one node with flag 8. */
export const roads: Rule = function* ({ config }) {
  const { building } = config.SceneCfg;
  const heads = new Map<number, number>();
  const last = new Map<number, number>();
  let left = 0;
  for (const [i, page] of building.layout.entries()) {
    for (const [road, nodes] of ((building[page.path ?? ''] ?? []) as Walkways).entries()) {
      const where = `SceneCfg, building.${page.path}[${road}]`;
      for (const { x, flag } of nodes) {
        // x counts from the page's own left edge. If page 0 is 800 wide, x 50 on page 1 lies at
        // 850 and must exceed the last node of the same road index.
        if (left + x <= (last.get(road) ?? Number.NEGATIVE_INFINITY)) {
          yield `${where}: x must rise, also from page to page`;
        }
        last.set(road, left + x);
        if (flag & 8) heads.set(road, (heads.get(road) ?? 0) + 1);
        if (flag & 8 && i > 0) yield `${where}: only the gate’s page has a queue`;
      }
    }
    // Added after the page's nodes, because `left` must still be this page's edge while they are
    // read.
    left += page.width || building.defaultWidth;
  }
  if (last.size === 0) yield 'SceneCfg, building.layout[0].path: without a road nobody visits the park';
  for (const road of last.keys()) {
    if (heads.get(road) !== 1) {
      yield `SceneCfg, building: road ${road} needs one node with flag 8, the head of the queue`;
    }
  }
  for (const page of building.layout) {
    const stops = ((building[page.stop ?? ''] ?? []) as ViewingStops).flat();
    if (stops.some(({ left: from, right }) => from >= right)) {
      yield `SceneCfg, building.${page.stop}: left must lie before right`;
    }
    const forks = (building[page.enter ?? ''] ?? []) as EnterPaths;
    if (forks.some((fork) => fork.length < 2)) yield `SceneCfg, building.${page.enter}: a detour needs two points`;
  }
};

/** Machines of vorns must know their states, and each state must end. */
export const machines: Rule = function* ({ config }) {
  for (const { where, value } of places(config, 'AICfg.*.*')) {
    const machine = value as Record<string, Record<string, unknown> | string>;
    const names = Object.keys(machine).filter((name) => name !== '_start');
    if (!names.includes('idle')) yield `${where}: needs a state idle`;
    for (const [name, state] of Object.entries(machine)) {
      // A state is either the name of another one or an object whose `next` and `fail` hold one
      // entry or a list. Flattening makes one list of them, empty when both are absent.
      const follow = typeof state === 'string' ? state : [state.next ?? [], state.fail ?? []].flat();
      const wanted = [follow]
        .flat()
        .map((entry) => (typeof entry === 'string' ? entry : (entry as { value: string }).value));
      const lost = wanted.find((next) => !names.includes(next));
      if (lost) yield `${where}.${name}: there is no state ${lost}`;
      if (typeof state !== 'string' && !state.dur && !state.loop) yield `${where}.${name}: never ends, it needs dur`;
    }
  }
};
