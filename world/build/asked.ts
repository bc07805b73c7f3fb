import type { PackageDef } from '../format/screen';
import { sourcesBelow } from './sources';

/** Something that a screen, a table or the code names, and the place where it does. */
export interface Wish {
  kind: 'picture' | 'component' | 'clip' | 'asset' | 'file';
  /** The package that should hold it; none for a file. */
  package: string;
  name: string;
  /** What a figure shall wear; it lies in the figure's file. */
  outfit?: string;
  where: string;
}

const assetAddress = /^ui:\/\/([^/]+)\/(.+)$/;
const fileAddress = /^(?!\w+:)(?:(?:rig|effect|sound|img)\/[^{}$*]+|[^\s{}$*]+\/[^{}$*]+\.(?:png|jpg|wav|json))$/;

/** A text names something of the world when it looks like an address. */
function wishOf(text: string, where: string): Wish | null {
  const asset = assetAddress.exec(text);
  if (asset) return { kind: 'asset', package: asset[1], name: asset[2], where };
  if (!fileAddress.test(text)) return null;
  const [name, outfit] = text.split('#');
  return { kind: 'file', package: '', name, outfit, where };
}

interface Text {
  text: string;
  key: string;
  where: string;
}

/** Every text within plain data, with the key that holds it and a path that a reader can follow. */
function textsIn(value: unknown, where: string, key = '', found: Text[] = []): Text[] {
  if (typeof value === 'string') found.push({ text: value, key, where });
  else if (Array.isArray(value)) {
    for (const [index, item] of value.entries()) {
      const name = typeof item?.name === 'string' ? `/${item.name}` : `[${index}]`;
      textsIn(item, where + name, key, found);
    }
  } else if (value && typeof value === 'object') {
    for (const [name, item] of Object.entries(value)) {
      // A reader knows that a dialog has components and children.
      const told = name === 'components' || name === 'children';
      textsIn(item, told ? where : `${where}.${name}`, name, found);
    }
  }
  return found;
}

/** Keys of the screen sources that hold a bare name of the package's own. */
const ownNames: Record<string, Wish['kind']> = {
  picture: 'picture',
  pictures: 'picture',
  frames: 'picture',
  of: 'component',
  cell: 'component',
  clip: 'clip',
  first: 'asset',
};

export function askedByScreens(packages: readonly PackageDef[]): Wish[] {
  return packages.flatMap((pack) => askedWithin(pack, pack.name));
}

/** What a source of a package names: all of it, or one component. */
function askedWithin(source: object, packageName: string): Wish[] {
  const wishes = textsIn(source, packageName).map(({ text, key, where }) => {
    const kind = ownNames[key];
    if (kind && !text.startsWith('ui://')) return { kind, package: packageName, name: text, where };
    return key === 'path' ? null : wishOf(text, where);
  });
  return wishes.filter((wish) => wish !== null);
}

/** What shows what within a package. */
export class Contents {
  private readonly _within: Map<string, string[]>;

  constructor({ name: home, components, clips = [] }: PackageDef) {
    const own = (source: object) => askedWithin(source, home).filter((wish) => wish.package === home);
    this._within = new Map(
      [...components, ...clips].map((source) => [source.name, own(source).map(({ name }) => name)]),
    );
  }

  /** These names and those of all that they show, down to the pictures. */
  shownBy(...names: string[]): Set<string> {
    const shown = new Set(names);
    // The loop also comes to what is added on its way.
    for (const name of shown) for (const inner of this._within.get(name) ?? []) shown.add(inner);
    return shown;
  }

  /** Components that lie in no other. */
  screens(): string[] {
    const inner = new Set([...this._within].flatMap(([name, within]) => within.filter((other) => other !== name)));
    return [...this._within.keys()].filter((name) => !inner.has(name));
  }
}

export function askedByTables(config: Record<string, unknown>): Wish[] {
  const wishes: Wish[] = [];
  for (const [section, value] of Object.entries(config)) {
    // The build itself writes down which files belong to a package.
    if (section === 'PackageLoadCfg') continue;
    for (const { text, where } of textsIn(value, section)) {
      const wish = wishOf(text, where);
      if (wish) wishes.push(wish);
    }
  }
  return wishes;
}

/** Addresses that stand in the game's code as plain texts. */
export function askedByCode(): Wish[] {
  const wishes: Wish[] = [];
  for (const { file, text } of sourcesBelow('src')) {
    const code = text.replace(/\/\*[\s\S]*?\*\/|^\s*\/\/.*$/gm, '');
    for (const [, , literal] of code.matchAll(/(['"`])((?:ui:\/\/|[^'"`\s]+\/)[^'"`\n]*)\1/g)) {
      const wish = literal.startsWith('.') ? null : wishOf(literal, file);
      if (wish && !/[<>{}]/.test(literal)) wishes.push(wish);
    }
  }
  return wishes;
}
