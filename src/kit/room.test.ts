/*
 * Fills the components of all packages with sample words and measures whether their texts still
 * fit. Font widths are set and all packages added before the first component is created. For each
 * component, write puts in the words, tooLarge walks the tree and yields what sticks out, and the
 * component is disposed of before the next one is made. Faults are gathered into one list, so a
 * failing run names them together.
 */
import { readFileSync } from 'node:fs';
import { expect, it, vi } from 'vitest';
import type { FontTable } from '../../world/format/font';
import { packages } from '../../world/screens/index';
import { type ScreenState, screenStates } from '../../world/screens/states';
import { setFontWidths } from '../engine/text/fonts';
import type { GComponent } from './GComponent';
import type { GObject } from './GObject';
import { UIPackage } from './UIPackage';

const find = (root: GComponent, path: string) =>
  path.split('/').reduce<GObject | null>((at, name) => at?.asCom?.getChild(name) ?? null, root);

/** Writes the words of a typical moment on a screen, also on the cells of its lists. */
function write(root: GComponent, state: ScreenState): void {
  // Paths start at root, which is the cell itself once a list has been entered. A path that leads
  // nowhere is passed over silently.
  for (const [path, value] of Object.entries(state)) {
    const child = find(root, path);
    if (typeof value === 'string' && child && !child.asLoader) child.text = value;
    const list = child?.asList;
    if (!list || !Array.isArray(value)) continue;
    // The cells have to exist before getChildAt can reach them below.
    list.count = value.length;
    value.forEach((cell, i) => void write(list.getChildAt(i)!.asCom!, cell as ScreenState));
  }
}

/** Texts that reach out of their places, though most of them may shrink. */
function* tooLarge(root: GComponent, path: string): Generator<string> {
  for (let i = 0; i < root.numChildren; i += 1) {
    const child = root.getChildAt(i)!;
    const place = `${path}/${child.name || i}`;
    const text = child.asTextField;
    // An object without words of its own is searched for children instead. Otherwise a slack of 2
    // across and 6 down is allowed: in a place 100 wide, 102 passes and 103 does not. Height
    // counts only where words wrap.
    if (!text?.text) {
      if (child.asCom) yield* tooLarge(child.asCom, place);
    } else if (text.textWidth > text.width + 2) yield `${place}: "${text.text}" is too wide`;
    else if (text.field.wordWrap && text.textHeight > text.height + 6) yield `${place}: "${text.text}" is too high`;
  }
}

it('no text of a screen leaves its place', () => {
  for (const channel of ['warn', 'error'] as const) vi.spyOn(console, channel).mockImplementation(() => {});
  const { widths }: FontTable = JSON.parse(readFileSync('build/world/fonts/widths.json', 'utf8'));
  for (const [face, own] of Object.entries(widths)) setFontWidths(face, own);
  const empty = { clips: [], atlases: [], pictures: {} };
  for (const { name, components } of packages) UIPackage.addFile({ name, components, ...empty });
  const faults = packages.flatMap((pack) =>
    pack.components.flatMap(({ name }) => {
      const screen = UIPackage.createObject(pack.name, name)!.asCom!;
      // A component without a sample state is measured with the texts it was built with.
      write(screen, screenStates[name] ?? {});
      const found = [...tooLarge(screen, name)];
      screen.dispose();
      return found;
    }),
  );
  // Places begin with the component's name and leave out its package, so equal faults from two
  // packages become one.
  expect([...new Set(faults)]).toEqual([]);
});
