// Runs in the page, before the game: notes what its code asks the UI kit for and doesn't find.
import { loader } from '../../src/engine/load/Loader';
import { Controller } from '../../src/kit/Controller';
import { GComponent } from '../../src/kit/GComponent';
import { UIPackage } from '../../src/kit/UIPackage';
import { UILookup } from '../../src/ui/UILookup';

const misses = new Set<string>();

/** What was missed since the last call. */
export function takeMisses(): string[] {
  const taken = [...misses].sort();
  misses.clear();
  return taken;
}

/** Every screen may have these, and code marks its own objects with them. */
const isOptional = (name: string) => /^(__)?sys_/.test(name);

/** Who stands between the kit and the code that wants something. */
const between = /\/(scripts\/gallery|src\/ui\/UILookup)/;

/** The code that asked, as "HabitatDlg._fill"; null when the kit asked for itself, as a button does for its title. */
function asker(): string | null {
  const frames = new Error().stack!.split('\n').slice(1);
  const first = frames.find((frame) => !between.test(frame)) ?? '';
  if (/\/(src\/kit|tests\/pages)\//.test(first)) return null;
  return /at (?:new |async )?([\w$.<>]+)/.exec(first)?.[1].replace('<anonymous>', 'someone') ?? 'someone';
}

function miss(what: string, where: string): void {
  const who = asker();
  if (who) misses.add(`${what} in ${where}, asked for by ${who}`);
}

const nameOf = (component: GComponent) =>
  component.address?.replace('ui://', '') ?? (component.name || component.constructor.name);

const parts = { getChild: 'child', getController: 'controller', getTransition: 'transition' } as const;
for (const [method, kind] of Object.entries(parts) as [keyof typeof parts, string][]) {
  const ask = GComponent.prototype[method] as (name: string) => unknown;
  Object.assign(GComponent.prototype, {
    [method](this: GComponent, name: string) {
      const found = ask.call(this, name);
      if (!found && !isOptional(name)) miss(`the ${kind} "${name}"`, nameOf(this));
      return found;
    },
  });
}

/** A child of another kind is as good as none. */
const kinds =
  `Comp Button Label Progress TextField RichTextField TextInput Loader List Graph Slider ComboBox Image MovieClip
  Group`.split(/\s+/);
for (const kind of kinds) {
  const method = (kind === 'Comp' ? 'GetUIComp' : `Get${kind}`) as 'GetButton';
  const ask = UILookup.prototype[method];
  UILookup.prototype[method] = function (this: UILookup, name, parent) {
    const found = ask.call(this, name, parent);
    const other = found || isOptional(name) ? null : this.GetUIChild(name, parent);
    if (other) miss(`a ${kind} in place of the ${other.constructor.name} "${name}"`, nameOf(other.parent!));
    return found;
  };
}

const { get, set } = Object.getOwnPropertyDescriptor(Controller.prototype, 'pageName')!;
Object.defineProperty(Controller.prototype, 'pageName', {
  get,
  set(this: Controller, page: string) {
    if (!this.pages.includes(page)) miss(`the page "${page}"`, `the controller "${this.name}"`);
    set!.call(this, page);
  },
});

const { find } = UIPackage.prototype;
UIPackage.prototype.find = function (this: UIPackage, name) {
  const found = find.call(this, name);
  if (!found && !name.startsWith('ui://')) miss(`"${name}"`, `the package ${this.name}`);
  return found;
};

loader.on('error', null, (url: string) => misses.add(`the file "${url}"`));
