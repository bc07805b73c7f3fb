import fc from 'fast-check';
import { expect, it, vi } from 'vitest';
import { addLogin, type Logins } from './logins';
import { beginAnew, changeRole, type RoleCopy, type RoleData, runOf, startRun } from './roleData';

it("deletes keys, and keeps to itself what is the server's", () => {
  const copy: RoleCopy = { role: { a: 1, b: 2, __save_count: 1 } };
  const changes = '{"a":null,"Wallet":{"Rmb":9},"WangZhuan":1,"Run":9,"__proto__":{"x":1},"__save_count":2}';
  changeRole(copy, JSON.parse(changes));
  expect(JSON.stringify(copy.role)).toBe('{"b":2,"__save_count":2,"__proto__":{"x":1}}');
  expect(copy.role).not.toHaveProperty('x');
  expect(() => changeRole(copy, { b: 1, __save_count: 1 })).toThrow('outdated');
  expect(copy.role.b).toBe(2);
});

it('ends the oldest login when there are many', () => {
  const logins: Logins = {};
  for (let i = 0; i < 5; i += 1) addLogin(logins);
  expect(Object.keys(logins)).toEqual(['3', '4', '5']);
});

it('lets no game write any more that ran before everything began anew', () => {
  const copy: RoleCopy = { role: {} };
  startRun(copy);
  const old = { coins: 5, __run: runOf(copy), __save_count: 9 };
  changeRole(copy, old);
  const fresh = beginAnew({ coins: 0 }, copy);
  expect(() => changeRole(fresh, old)).toThrow('replaced');
  // A copy on another device counts less than what is here.
  expect(fresh.role.__run).toBeGreaterThan(old.__run);
});

it('tells two games apart also when the server has forgotten the start of the first', () => {
  const copy: RoleCopy = { role: { coins: 9, level: 1 }, run: 4 };
  const now = vi.spyOn(Date, 'now').mockReturnValue(1_800_000_000_000);
  const backup = structuredClone(copy);
  const [first, second] = [new Device(copy), new Device(copy)];
  first.start();
  Object.assign(copy, backup);
  now.mockReturnValue(1_800_000_000_500);
  second.start();
  now.mockRestore();
  first.change('level', 'paid with the coins');
  expect(() => first.upload()).toThrow('replaced');
  second.change('coins', 'not spent');
  second.upload();
  expect(copy.role).toEqual(second.role);
});

it('takes a game whole, or not at all, when an older one has written after its start', () => {
  const copy: RoleCopy = { role: { coins: 9, level: 1, __save_count: 7 } };
  // There was no room to note either start.
  changeRole(copy, { coins: 0, level: 2, __run: 5, __save_count: 9 }, 7);
  const earned = { coins: 10, __run: 6, __save_count: 8 };
  expect(() => changeRole(copy, earned, 7)).toThrow('setBack');
  changeRole(copy, { ...earned, level: 1 });
  expect(copy.role).toMatchObject({ coins: 10, level: 1 });
});

/** A game on one device: it loads the newest state once, and then sends what it has changed itself. */
class Device {
  role: RoleData = {};
  private _changes: RoleData = {};

  constructor(private readonly _copy: RoleCopy) {}

  start(): void {
    startRun(this._copy);
    this.role = { ...this._copy.role, __run: runOf(this._copy) };
    this._changes = {};
  }

  change(key: string, value: string): void {
    const count = Number(this.role.__save_count ?? 0) + 1;
    Object.assign(this.role, { [key]: value, __save_count: count });
    Object.assign(this._changes, { [key]: value, __save_count: count, __run: this.role.__run });
  }

  upload(): void {
    if (!Object.keys(this._changes).length) return;
    changeRole(this._copy, this._changes);
    this._changes = {};
  }
}

it('keeps the game that was started last, whole, and refuses the other', () => {
  const step = fc.record({
    who: fc.constantFrom(0, 1),
    what: fc.constantFrom('start', 'change', 'change', 'change', 'upload', 'upload'),
    key: fc.constantFrom('a', 'b', 'c'),
  });
  const run = (steps: { who: number; what: string; key: string }[]) => {
    const copy: RoleCopy = { role: {} };
    const devices = [new Device(copy), new Device(copy)];
    for (const device of devices) device.start();
    let last = devices[1];
    for (const [number, { who, what, key }] of steps.entries()) {
      const device = devices[who];
      if (what === 'start') {
        device.start();
        last = device;
      } else if (what === 'change') device.change(key, `${who}:${number}`);
      else if (device === last) device.upload();
      else expect(() => device.change('a', '') ?? device.upload()).toThrow('replaced');
    }
    last.change('a', 'the end');
    last.upload();
    expect(copy.role).toEqual(last.role);
  };
  fc.assert(fc.property(fc.array(step, { maxLength: 40 }), run), { numRuns: 1000 });
});
