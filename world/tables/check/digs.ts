/*
 * Checks that digs can be filled, played and finished. It goes from the drawn levels, whose boards
 * must have room for the largest draw, to the skeletons and fragments those draws have to supply,
 * and ends with the boards laid out by hand. Fossils link it all: packed cells give a fossil with
 * a count or slots, and the fossil sheet gives the fragments it breaks into. sizes tells both
 * kinds of board which fragments need two cells.
 */
import type { DigCell, PresetDig } from '../types';
import { at, numbers, packedOf, pairOf, type Reading, type Rule } from './reading';

/**
 * Six rows of five, the shape that boardFaults demands of boards laid out by hand.
 */
const cellsOfBoard = 30;
/** The sign of a dig level has room for so many. */
const speciesOnSign = 2;
const pools = ['pool1', 'pool2', 'pool3'] as const;

/** How many cells a fragment covers. */
function sizes({ sheets }: Reading) {
  // Any blockNum above 1 counts as two cells, and an empty one as a single cell.
  return new Map(sheets.fragment.map((line) => [line.id, Number(line.blockNum) > 1 ? 2 : 1]));
}

/** Every draw must end, and everything drawn must find a place. */
export const digLevels: Rule = function* (reading) {
  const { sheets } = reading;
  const size = sizes(reading);
  const pieces = new Map(sheets.fossil.map((line) => [Number(line.id), numbers(line.part)]));
  for (const line of sheets.digLevel) {
    let fragments = 0;
    let wide = 0;
    for (const pool of pools) {
      // A fossil with a count of 0 can't be drawn, so a pool of nothing but noughts is as bad as
      // an empty one.
      const deck = packedOf(line[pool]).filter(([, count]) => count > 0);
      if (deck.length === 0) yield `${at('digLevel', line.id, pool)}: nothing can be drawn, every dig here would hang`;
      const parts = deck.map(([fossil]) => pieces.get(fossil) ?? []);
      // Takes the worst draw: the fossil with the most fragments in each pool, added up over the
      // pools. The 0 keeps an empty pool from giving minus infinity.
      fragments += Math.max(0, ...parts.map((ids) => ids.length));
      // Counted apart from the line above, so the most fragments and the most wide ones may come
      // from different fossils. The sum is an upper bound, not one real draw.
      wide += Math.max(0, ...parts.map((ids) => ids.filter((id) => size.get(id) === 2).length));
    }
    const species = numbers(line.existVorn).length;
    if (species > speciesOnSign)
      yield `${at('digLevel', line.id, 'existVorn')}: ${species} species, its sign shows ${speciesOnSign}`;
    const [, items] = pairOf(line.items);
    const [, fakes] = pairOf(line.fakes);
    // With 14 items, 9 fragments, 2 fakes and 4 wide ones this is max(14, 13) + 4 + 2 = 20, which
    // fits. With 15 fragments, 3 fakes and 7 wide ones it is max(14, 20) + 7 + 3 = 30, over the
    // limit of 26.
    const needed = Math.max(items, fragments + fakes + 2) + wide + fakes;
    if (needed > cellsOfBoard - 4) yield `${at('digLevel', line.id, 'items')}: up to ${needed} of 30 cells, too full`;
    for (const [column, share] of Object.entries(line)) {
      // Columns are picked by name, so a new one that ends in Rate is held to 0 to 1 without a
      // change here.
      const rate = /Rate$|collectProb/.test(column);
      if (rate && (Number(share) < 0 || Number(share) > 1)) {
        yield `${at('digLevel', line.id, column)}: should be 0 to 1`;
      }
    }
  }
  // Compared strictly and by position: the first row must hold the number 0, and a sheet without
  // rows is reported too.
  if (sheets.digLevel[0]?.unlockLv !== 0) {
    yield 'digLevel, row 1, column unlockLv: the first level is open from the start';
  }
};

/** Each skeleton can be completed from the pools of the one level that names its species. */
export const skeletons: Rule = function* ({ sheets, config }) {
  const firsts = sheets.vorn.filter(({ level }) => level === 1);
  for (const first of firsts) {
    // Entries that don't parse to a fossil number are dropped here. An empty parts cell is caught
    // below by its own test.
    const bones = packedOf(first.parts ?? '').filter(([fossil]) => Number.isFinite(fossil));
    const boneless = config.SpVornCfg.noBoneVornType.includes(Number(first.type));
    const where = at('vorn', first.id, 'parts');
    if (boneless) continue;
    if (!first.parts || bones.some(([, slots]) => slots === 0)) yield `${where}: every bone needs slots`;
    if (new Set(bones.map(([fossil]) => fossil)).size < bones.length) yield `${where}: a fossil stands twice`;
    // Types from 100 on are tested for their bones only, not for a dig level.
    if (Number(first.type) >= 100) continue;
    const levels = sheets.digLevel.filter((level) => numbers(level.existVorn).includes(Number(first.id)));
    // An unlockLv of 1000 or more marks a level as closed, so it neither counts as the species'
    // home nor has its pools searched.
    const open = levels.filter((level) => Number(level.unlockLv) < 1000);
    if (open.length !== 1) yield `${where}: the species lies in ${open.length} dig levels, should lie in one`;
    for (const level of open) {
      // The three pools are searched together, as a bone may lie in any of them. Only the first
      // lost fossil of a level is reported.
      const found = pools.flatMap((pool) => packedOf(level[pool]).map(([fossil]) => fossil));
      const lost = bones.find(([fossil]) => !found.includes(fossil));
      if (lost) yield `${at('digLevel', level.id, 'pool1')}: fossil ${lost[0]} of vorn ${first.id} lies in no pool`;
    }
  }
};

/** Pieces of a fossil count from 1, or a board would wait for one that nobody can dig up. */
export const fragments: Rule = function* ({ sheets }) {
  const lines = new Map(sheets.fragment.map((line) => [Number(line.id), line]));
  for (const fossil of sheets.fossil) {
    // Here fossilId is used as the piece's number within its fossil, not as the id of a fossil.
    const places = numbers(fossil.part).map((id) => Number(lines.get(id)?.fossilId));
    // Pieces 1, 2 and 4 give index 2, reported as piece 3. Pieces 1, 1 and 3 lack piece 2, so a
    // duplicate shows up as a gap. Their order doesn't matter.
    const missing = places.findIndex((_, i) => !places.includes(i + 1));
    if (missing >= 0) yield `${at('fossil', fossil.id, 'part')}: no fragment is piece ${missing + 1}`;
  }
  for (const { id } of sheets.fragment) {
    if (Number(id) < 100000) yield `${at('fragment', id, 'id')}: fragment ids begin at 100000, below are items`;
  }
  for (const id of [20021, 20022, 20023, 20031]) {
    if (!sheets.fossil.some((line) => line.id === id)) {
      yield `${at('fossil', id, 'id')}: the developers’ panel needs it`;
    }
  }
};

function boardFaults(dig: PresetDig, size: Map<unknown, number>): string[] {
  const faults: string[] = [];
  if (dig.distribution.length !== 6 || dig.distribution.some((row) => row.length !== 5)) {
    faults.push('distribution: should have 6 rows of 5 cells');
  }
  dig.distribution.forEach((row, x) => {
    row.forEach((cell, y) => {
      if (cell?.type !== 1 || size.get(cell.id) !== 2) return;
      // The first index is the row. Orientation 1 stretches a fragment into the next row, any
      // other value into the next cell of the same row.
      const partner = cell.orientation === 1 ? dig.distribution[x + 1]?.[y] : dig.distribution[x][y + 1];
      // Null and type 0 are free. Beyond the edge the partner is undefined, which is neither, so a
      // fragment that sticks out of the board is reported as well.
      const free = partner === null || partner?.type === 0;
      if (cell.orientation === undefined || !free) faults.push(`distribution[${x}][${y}]: its second cell isn’t free`);
    });
  });
  return faults;
}

/** The boards of the first digs must be playable with three chisels, to the end. */
export const presets: Rule = function* (reading) {
  const { config, sheets } = reading;
  const size = sizes(reading);
  const first = sheets.vorn.find(({ id }) => id === 10011);
  // Repeats each fossil once per slot: a fossil with 2 slots and another with 1 become a list of
  // three.
  const skeleton = packedOf(first?.parts ?? '').flatMap(([fossil, slots]) => Array<number>(slots).fill(fossil));
  for (const [key, dig] of Object.entries(config.DigLevelCfg)) {
    for (const fault of boardFaults(dig, size)) yield `DigLevelCfg, ${key}.${fault}`;
  }
  for (const key of ['spLevel1_1', 'spLevel1_2'] as const) {
    const dig = config.DigLevelCfg[key];
    if (!dig) {
      yield `DigLevelCfg, ${key}: is missing, the first guides start with it`;
      continue;
    }
    // Both lists are sorted the same way, as text, so only their content counts, repeats included.
    // The board's list is copied first because sort would reorder the configuration itself.
    if (String([...dig.fossils].sort()) !== String(skeleton.sort())) {
      yield `DigLevelCfg, ${key}.fossils: should be exactly the skeleton of vorn 10011`;
    }
    const cells = dig.distribution.flat().filter((cell): cell is DigCell => cell !== null);
    const found = cells.filter(({ type }) => type === 1).map(({ id }) => id);
    // The board must hold every fragment of the fossils it names, or the skeleton couldn't be
    // finished.
    const wanted = sheets.fossil
      .filter(({ id }) => dig.fossils.includes(Number(id)))
      .flatMap(({ part }) => numbers(part));
    const lost = wanted.find((id) => !found.includes(id));
    if (lost) yield `DigLevelCfg, ${key}.distribution: fragment ${lost} lies nowhere`;
    // Only stones that lie on fragments count towards the two. Others on the board are ignored.
    const stones = cells.filter(({ type, stone }) => type === 1 && stone);
    if (stones.length !== 2) {
      yield `DigLevelCfg, ${key}.distribution: ${stones.length} stones on fragments, should be 2`;
    }
    if (key === 'spLevel1_1' && stones.some(({ needGuide }) => !needGuide)) {
      yield `DigLevelCfg, ${key}.distribution: the guide needs both stones`;
    }
  }
};
