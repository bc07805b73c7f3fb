/*
 * Builds components whose data text names effects and checks which effect components end up on
 * their display objects. Making the server hooks it into `UIPackage`, so `makeComponent` alone
 * sets off the reading. Configuration and console spy are renewed for each test, while the server
 * and its creators stay.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { NodeComponent } from '../../engine/tree/NodeComponent';
import { replaceCfg } from '../../foundation/Cfg';
import { makeComponent } from '../../kit/fixture';
import { UIPackage } from '../../kit/UIPackage';
import { UIComServer } from './UIComServer';
import { UIOpCom } from './UIOpCom';

/**
 * Made once for all tests, because a second construction throws.
 */
const server = new UIComServer();
let complaint: ReturnType<typeof vi.spyOn>;

beforeEach(() => {
  complaint = vi.spyOn(console, 'error').mockImplementation(() => {});
  // The middle entry has no type and is skipped, but it still takes up index 1.
  const both = [{ type: 'breath', from: 1 }, { from: 2 }, { type: 'bubble', from: 3 }];
  replaceCfg({ UIOpEffect: { both, one: { type: 'breath', from: 4 }, empty: 0 } } as never);
});

afterEach(() => {
  vi.restoreAllMocks();
  replaceCfg(null);
});

/** The effects on an object with this data text, each with its "from". */
function effectsOf(data: string): string {
  const effects: string[] = [];
  makeComponent({ data }).displayObject.traverseComs(UIOpCom, (com) => {
    // Cuts off "UIOp", so `UIOpBreath` reads as "Breath".
    effects.push(`${com.constructor.name.slice(4)} ${com.pars?.singlePar('from')}`);
  });
  return effects.join(', ');
}

// Overrides in a list pair with entries by index: `[{"from":6}]` changes the first, and the third
// keeps 3. A single object set against a list is ignored. Unknown types and entries without a type
// are passed over silently.
it.each([
  ['#{"type":"breath"}', 'Breath undefined'],
  ['#[{"type":"bubble","from":"a=b"},{"type":"?"},{},null,{"type":"missle"}]', 'Bubble a=b, Missle undefined'],
  ['@UIOpEffect.one', 'Breath 4'],
  ['@UIOpEffect.one=', 'Breath 4'],
  ['@UIOpEffect.one={"from":5}', 'Breath 5'],
  ['@UIOpEffect.both=[{"from":6}]', 'Breath 6, Bubble 3'],
  ['@UIOpEffect.both={"from":7}', 'Breath 1, Bubble 3'],
  ['@UIOpEffect.both.2', 'Bubble 3'],
  ['@UIOpEffect.one.type', ''],
  ['#', ''],
  ['hello', ''],
])('reads %s', (data, effects) => {
  expect([effectsOf(data), complaint.mock.calls]).toEqual([effects, []]);
});

// `constructor` fails because only own properties count, and `empty` because its 0 is falsy.
it.each([
  '@UIOpEffect.none',
  '@UIOpEffect.empty',
  '@Nothing.one',
  '@={}',
  '@UIOpEffect.constructor',
  '@UIOpEffect.one={"from":',
  '#{"type":breath}',
])('builds on when %s leads nowhere', (data) => {
  expect([effectsOf(data), complaint.mock.calls]).toEqual(['', [['UI Com error: ', data]]]);
});

it('hands the effects to the window that is being built, and lets others make them', () => {
  const addCustomUI = vi.fn<(ui: unknown, com: NodeComponent) => void>();
  UIPackage.customUICollector = { addCustomUI };
  const object = makeComponent({ data: '@UIOpEffect.one' });
  UIPackage.customUICollector = null;
  expect(addCustomUI.mock.calls).toEqual([[object, object.displayObject.getCom(UIOpCom)]]);

  const creator = vi.fn(() => true);
  server.addUIComCreator('breath', creator);
  // A creator that answers true keeps the default one from running; false lets it make the effect.
  expect(effectsOf('@UIOpEffect.one')).toBe('');
  creator.mockReturnValue(false);
  expect(effectsOf('@UIOpEffect.one')).toBe('Breath 4');
  server.removeUIComCreator('breath');
  effectsOf('@UIOpEffect.one');
  // Still 2 after the third build, since the creator was removed before it.
  expect(creator).toHaveBeenCalledTimes(2);
});
