/*
 * Compares the names and addresses in the tables with what the world contains. madeOf gathers the
 * world's side into three sets, and unmade collects the tables' side in two ways: component names
 * that are built from ids, and texts that look like an address. checkConfig calls unmade after all
 * the rules, and only if it was given a Made.
 */
import type { EffectDef } from '../../format/effect';
import type { Picture } from '../../format/picture';
import type { PackageDef } from '../../format/screen';
import { type SoundDef, soundAddress } from '../../format/sound';
import { effectFile, img } from '../../names';
import { at, places, type Reading } from './reading';

/** What the world really holds: names in the main package, and the files that the game can ask for. */
export interface Made {
  pictures: ReadonlySet<string>;
  components: ReadonlySet<string>;
  /**
   * Addresses outside the main package. Its pictures and components are looked up by bare name in
   * the two sets above.
   */
  files: ReadonlySet<string>;
}

export function madeOf(world: {
  pictures: readonly Picture[];
  packages: readonly PackageDef[];
  rigs: readonly { name: string }[];
  effects: readonly EffectDef[];
  sounds: readonly SoundDef[];
}): Made {
  return {
    pictures: new Set(world.pictures.map(({ name }) => name)),
    components: new Set(world.packages.flatMap(({ components }) => components.map(({ name }) => name))),
    files: new Set([
      ...world.pictures.map(({ name, file }) => file ?? img(name)),
      ...world.rigs.map(({ name }) => name),
      ...world.effects.map(({ name }) => effectFile(name)),
      ...world.sounds.map(soundAddress),
    ]),
  };
}

const mainPackage = 'ui://GameUI/';
const file = /^[\w一-龥]+\/[^\s{}]+$/;

/** Components whose names the game makes from ids. */
function* componentsAsked({ config, sheets }: Reading): Iterable<[name: string, where: string]> {
  for (const list of ['normalStone', 'gapStone'] as const) {
    for (const stone of config.DigCfg[list]) yield [`stone${stone}`, `DigCfg, ${list}`];
  }
  for (const { id } of sheets.fossil) yield [`fossil${id}`, at('fossil', id, 'id')];
  for (const { id, ledgeChooseUI } of sheets.digLevel) {
    yield [String(ledgeChooseUI), at('digLevel', id, 'ledgeChooseUI')];
  }
  for (const { id, parts } of sheets.vorn) {
    // Only ids that end in 1 and have parts ask for a puzzle: row 10011 needs the component
    // puzzle10011.
    if (String(id).endsWith('1') && parts) yield [`puzzle${id}`, at('vorn', id, 'id')];
  }
  for (const board of config.HopscotchLevelCfg.randomLvPool) {
    yield [`HopscotchDlg${board}`, 'HopscotchLevelCfg, randomLvPool'];
  }
  for (const { where, value } of places(config, 'SceneCfg.building.*.res')) yield [String(value), where];
}

/** Every text of a section that looks like an address, and where it stands. */
function* addresses(value: unknown, where: string): Iterable<[address: string, where: string]> {
  // Goes down through lists and objects to each text in them. Numbers, booleans and null end the
  // walk without an answer.
  if (typeof value === 'string') {
    if (value.startsWith(mainPackage) || file.test(value)) yield [value, where];
  } else if (value && typeof value === 'object') {
    // The first key is set off by a comma and later ones by a dot, so the path reads as in the
    // other rules: "SceneCfg, building.x.res", or "ShopCfg[0], icon" for a list.
    const comma = where.includes(',') ? '.' : ', ';
    for (const [key, entry] of Object.entries(value)) {
      yield* addresses(entry, Array.isArray(value) ? `${where}[${key}]` : where + comma + key);
    }
  }
}

/** What tables ask for and nobody has made. */
export function* unmade(reading: Reading, made: Made): Iterable<string> {
  for (const [name, where] of componentsAsked(reading)) {
    if (!made.components.has(name)) yield `${where}: there is no component ${name}`;
  }
  // The build writes down a package's files when it has made them.
  const { Tables, PackageLoadCfg, ...sections } = reading.config;
  const asked = Object.entries(sections).flatMap(([section, value]) => [...addresses(value, section)]);
  // Sheets are walked apart from the sections so that the message can name row and column. The
  // path that addresses builds isn't needed here, so it starts empty.
  for (const [sheet, lines] of Object.entries(reading.sheets)) {
    for (const line of lines) {
      // The value of the line's first column names the row.
      const [key] = Object.values(line);
      for (const [column, cell] of Object.entries(line)) {
        for (const [address] of addresses(cell, ''))
          asked.push([address, at(sheet as keyof typeof Tables, key, column)]);
      }
    }
  }
  for (const [address, where] of asked) {
    // A figure's outfit lies in its file.
    const name = address.replace(mainPackage, '').replace(/#.*/, '');
    const isAsset = address.startsWith(mainPackage);
    // An address in the main package may be a picture or a component, as both are asked for in the
    // same way. Any other must match a file exactly, apart from what follows a #.
    const exists = isAsset ? made.pictures.has(name) || made.components.has(name) : made.files.has(name);
    if (!exists) yield `${where}: there is no ${address}`;
  }
}
