import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { beginGame } from '../../../tests/unit/beginGame';
import { setRandomSource } from '../../foundation/random';
import { makeComponent } from '../../kit/fixture';
import type { GComponent } from '../../kit/GComponent';
import { pass, startUI } from '../fixture';
import { UVec2 } from '../UVec2';
import { NotifyMgr } from './NotifyMgr';
import { elmName } from './NotifyNode';

const [menu, mail, gifts, shop] = [1, 2, 3, 4];
/** What waits in each feature. */
let waits: Record<number, boolean>;
let asked: number[];
let picture: string;
let mgr: NotifyMgr;
let button: GComponent;

const reg = (id: number, parent = 0, own = true) =>
  mgr.regNode(id, () => picture, parent, waits, own ? check : null, id);

function check(this: Record<number, boolean>, id: number): boolean {
  asked.push(id);
  return this[id];
}

beforeEach(() => {
  beginGame();
  startUI([
    { name: 'red_point', width: 30, height: 20 },
    { name: 'red_packet_point', width: 30, height: 20 },
  ]);
  setRandomSource(() => 0.999);
  mgr = NotifyMgr.me;
  waits = {};
  asked = [];
  picture = 'ui://GameUI/red_point';
  button = makeComponent({ width: 200, height: 80 });
  reg(menu, 0, false);
  reg(mail, menu);
  reg(gifts, menu);
});

afterEach(() => {
  mgr.enable = true;
  pass(2);
  setRandomSource();
  vi.restoreAllMocks();
});

const marker = (on = button) => on.findChild(elmName);

it('lights a menu when something waits below it, within a second', () => {
  mgr.bindNode(menu, button);
  expect([marker(), asked.splice(0)]).toEqual([null, [mail, gifts]]);
  waits[mail] = true;
  for (let i = 0; i < 10; i += 1) mgr.invalidNode(mail);
  pass(0.9);
  expect([marker(), asked]).toEqual([null, []]);
  pass(0.1);
  // The first yes ends the search.
  expect([marker()?.address, asked]).toEqual([picture, [mail]]);
  // Inside the corner, a fifth of its own size from the edges.
  expect([marker()!.left, marker()!.top]).toEqual([200 - 6 - 30, 4]);
  waits[mail] = false;
  mgr.invalidNode(mail);
  pass(1);
  expect(marker()).toBeNull();
});

it('asks a check once until something changes, and nobody while all dots are off', () => {
  waits[gifts] = true;
  mgr.bindNode(menu, button);
  mgr.bindNode(gifts, makeComponent({}));
  expect([marker() !== null, asked.splice(0)]).toEqual([true, [mail, gifts]]);
  mgr.enable = false;
  pass(1);
  expect([marker(), asked]).toEqual([null, []]);
  mgr.enable = true;
  pass(1);
  expect([marker() !== null, asked.length]).toEqual([true, 2]);
});

it('moves the marker with its node, and keeps it from a screen that closes late', () => {
  waits[mail] = true;
  const other = makeComponent({ width: 100, height: 50 });
  mgr.bindNode(mail, button);
  mgr.bindNode(mail, other, new UVec2(1, 10, 0, -10));
  expect([marker(), marker(other)!.x, marker(other)!.y]).toEqual([null, 110, -10]);
  mgr.unbindNode(mail, button);
  expect(marker(other)).not.toBeNull();
  mgr.unbindNode(mail, other);
  expect(marker(other)).toBeNull();
});

it('changes the look of a marker that stays', () => {
  waits[mail] = true;
  mgr.bindNode(mail, button);
  picture = 'ui://GameUI/red_packet_point';
  mgr.invalidNode(mail);
  pass(1);
  expect([marker()?.address, button.numChildren]).toEqual([picture, 1]);
});

it('hangs a known node under another parent, with its first check', () => {
  const complaint = vi.spyOn(console, 'error').mockImplementation(() => {});
  reg(shop, 99);
  mgr.bindNode(98, button);
  mgr.invalidNode(98);
  expect(complaint.mock.calls).toEqual([
    ['父节点不存在，请确认已经注册过节点：', 99],
    ['节点不存在：', 98],
  ]);
  waits[mail] = true;
  mgr.regNode(
    mail,
    () => picture,
    shop,
    null,
    () => false,
  );
  mgr.bindNode(shop, button);
  expect(marker()).not.toBeNull();
  mgr.bindNode(menu, button);
  expect(asked).toEqual([shop, mail, gifts]);
});
