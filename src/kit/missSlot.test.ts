/*
 * Asks a small screen for names that it lacks and collects what the slot is told. The `get`
 * lookups and the uses of a wrong page, label or variable have to tell one line; the `find`
 * lookups have to stay silent.
 */
import { expect, it } from 'vitest';
import { makeComponent } from './fixture';
import type { GComponent } from './GComponent';
import { missSlot } from './missSlot';

it.each<[string, (screen: GComponent) => unknown]>([
  ['has no child "sing"', (screen) => screen.getChild('sing')],
  ['has no controller "stat"', (screen) => screen.getController('stat')],
  ['"state" has no page "opne"', (screen) => (screen.getController('state')!.pageName = 'opne')],
  ['has no transition "fly"', (screen) => screen.getTransition('fly')],
  ['"rise" has no label "tpo"', (screen) => screen.getTransition('rise')!.setHook('tpo', null, () => {})],
  ['has no variable "num"', (screen) => screen.getChild('sign')!.asTextField!.setVar('num', '3').flushVars()],
  ['', (screen) => [screen.findChild('sing'), screen.findController('stat')]],
])('tells of a misspelt name: %s', (miss, ask) => {
  const told: string[] = [];
  // Filled before the screen is built, so a line told while building would upset the count as
  // well.
  missSlot.fill({ tell: (line) => told.push(line) });
  const screen = makeComponent({
    children: [
      { type: 'text', name: 'sign', x: 0, y: 0, size: 24, colour: '#000000', text: '{count=0}', template: true },
    ],
    controllers: [{ name: 'state', pages: ['open', 'closed'] }],
    transitions: [{ name: 'rise', tracks: [], labels: [{ name: 'top', at: 1 }] }],
  });
  ask(screen);
  // Any string contains the empty one, so in the silent case the count alone decides.
  expect([told.length, told.join()]).toEqual([miss ? 1 : 0, expect.stringContaining(miss)]);
});
