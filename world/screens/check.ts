/*
 * Goes through the components of the given packages and gathers what is wrong with them as plain
 * strings, an empty list when nothing was found. The entry point first tells names that stand
 * twice within a package, then hands each component to the checks of its children and transitions.
 * Those look up placed components by address or bare name, and report through one shared list, so
 * that a fault never stops the checks after it.
 */
import type { ChildDef, ComponentDef, PackageDef, TextStyle } from '../format/screen';

/** The smallest text and touch area that a phone allows. */
const leastText = 22;
const leastTouch = 72;

/** A component by its address, or by its bare name within the same package. */
export function findComponent(
  address: string,
  packages: readonly PackageDef[],
  home?: PackageDef,
): { def: ComponentDef; home: PackageDef } | null {
  const [, pack, name] = /^ui:\/\/([^/]+)\/(.+)$/.exec(address) ?? [undefined, undefined, address];
  const where = pack ? packages.find((one) => one.name === pack) : home;
  const def = where?.components.find((component) => component.name === name);
  return def && where ? { def, home: where } : null;
}

/**
 * What is wrong with a component's own children: names that lead nowhere, and sizes that no thumb or eye can use.
 * Whether pictures and components exist is the world's build to say.
 */
function faultsOf(def: ComponentDef, home: PackageDef, packages: readonly PackageDef[]): string[] {
  const faults: string[] = [];
  // Unnamed children are dropped, as nothing can lead to them by name.
  const names = new Set(def.children.map((child) => child.name).filter(Boolean));
  const tell = (child: string | undefined, fault: string) =>
    faults.push(`${home.name}/${def.name}/${child || '-'}: ${fault}`);

  const page = (controller: string, wanted: string | number, pages = def.controllers) => {
    const found = pages?.find((one) => one.name === controller);
    if (!found) return `there is no controller "${controller}"`;
    // A page may be asked for by name or by index. With the pages 'up' and 'selected', both 'up'
    // and 1 pass, but 2 fails; a word that isn't a number becomes NaN, which fails both
    // comparisons.
    const known = found.pages.includes(String(wanted)) || (Number(wanted) >= 0 && Number(wanted) < found.pages.length);
    return known || wanted === 'default' ? null : `"${controller}" has no page "${wanted}"`;
  };

  const checkPages = (child: ChildDef) => {
    const asked = (child.pages ?? []).flatMap(({ controller, show = [], set = {} }) =>
      [...show, ...Object.keys(set)].map((one) => page(controller, one)),
    );
    if (child.type === 'component') {
      const inside = findComponent(child.of, packages, home)?.def.controllers;
      if (child.drives) asked.push(page(child.drives.controller, child.drives.page));
      for (const [controller, one] of Object.entries(child.show ?? {})) asked.push(page(controller, one, inside));
    }
    // The set tells a fault once even if the same page is asked for under both `show` and `set`;
    // the nulls of good pages are skipped.
    for (const fault of new Set(asked)) if (fault) tell(child.name, fault);
  };

  const checkSize = (child: ChildDef) => {
    if ('size' in child && (child as TextStyle).size < leastText) tell(child.name, `a text of size ${child.size}`);
    if (child.type !== 'component' || child.touchable === false) return;
    const button = findComponent(child.of, packages, home)?.def;
    // Each side set on the child wins over the component's own. A button of 156 x 72 passes just
    // so; placed with a height of 60, it is told with 60.
    const least = button && Math.min(child.width ?? button.width, child.height ?? button.height);
    if (button?.kind === 'button' && least! < leastTouch) tell(child.name, `a touch area only ${least} wide or high`);
  };

  for (const child of def.children) {
    checkPages(child);
    checkSize(child);
    for (const { to } of child.follow ?? [])
      if (to && !names.has(to)) tell(child.name, `follows "${to}", which isn't there`);
  }
  for (const { name, tracks, plays = [] } of def.transitions ?? []) {
    for (const { child } of [...tracks, ...plays]) {
      if (child && !names.has(child)) tell(child, `the transition "${name}" moves it, but it isn't there`);
    }
  }
  return faults;
}

/**
 * `packages` are the ones reported on, `all` the ones searched for addresses, so one package can
 * be checked against its neighbours.
 */
export function faultsOfPackages(packages: readonly PackageDef[], all = packages): string[] {
  return packages.flatMap((home) => {
    const names = home.components.map(({ name }) => name);
    // indexOf finds the first place of a name, so each later one is told: a name that stands there
    // three times gives two faults.
    const twice = names
      .filter((name, i) => names.indexOf(name) !== i)
      .map((name) => `${home.name}/${name}: stands there twice`);
    return [...twice, ...home.components.flatMap((def) => faultsOf(def, home, all))];
  });
}
