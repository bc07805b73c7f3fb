import fc from 'fast-check';
import { expect, it } from 'vitest';
import { addLogin, changeRole, loadRole, type RoleCopies, type RoleData } from './roleData';

it("deletes keys, and keeps to itself what is the server's", () => {
  const copies: RoleCopies = { role: { a: 1, b: 2, __save_count: 1 }, logins: {} };
  const login = addLogin(copies);
  changeRole(
    copies,
    login,
    JSON.parse('{"a":null,"Wallet":{"Rmb":9},"WangZhuan":1,"__proto__":{"x":1},"__save_count":2}'),
  );
  expect(JSON.stringify(copies.role)).toBe('{"b":2,"__save_count":2,"__proto__":{"x":1}}');
  expect(copies.role).not.toHaveProperty('x');
  expect(() => changeRole(copies, login, { b: 1, __save_count: 1 })).toThrow('outdated');
  expect(copies.role.b).toBe(2);
});

it('ends the oldest login when there are many', () => {
  const copies: RoleCopies = { role: {}, logins: {} };
  for (let i = 0; i < 5; i += 1) addLogin(copies);
  expect(Object.keys(copies.logins)).toEqual(['3', '4', '5']);
});

/** A game on one device: it loads the newest state once, and then sends what it has changed itself. */
class Device {
  role: RoleData = {};
  private _changes: RoleData = {};

  constructor(
    private readonly _copies: RoleCopies,
    private readonly _login = addLogin(_copies),
  ) {}

  start(): void {
    loadRole(this._copies, this._login);
    this.role = { ...this._copies.role };
    this._changes = {};
  }

  change(key: string, value: string): void {
    const count = Number(this.role.__save_count ?? 0) + 1;
    Object.assign(this.role, { [key]: value, __save_count: count });
    Object.assign(this._changes, { [key]: value, __save_count: count });
  }

  upload(): void {
    if (Object.keys(this._changes).length) changeRole(this._copies, this._login, this._changes);
    this._changes = {};
  }
}

it('never mixes what two devices play at the same time: the one with more changes counts, whole', () => {
  const step = fc.record({
    who: fc.constantFrom(0, 1),
    what: fc.constantFrom('start', 'change', 'change', 'change', 'upload', 'upload'),
    key: fc.constantFrom('a', 'b', 'c'),
  });
  const run = (steps: { who: number; what: string; key: string }[]) => {
    const copies: RoleCopies = { role: {}, logins: {} };
    const devices = [new Device(copies), new Device(copies)];
    for (const [number, { who, what, key }] of steps.entries()) {
      const device = devices[who];
      if (what === 'start') device.start();
      else if (what === 'change') device.change(key, `${who}:${number}`);
      else device.upload();
    }
    for (const device of devices) device.upload();
    const counts = devices.map(({ role }) => Number(role.__save_count ?? 0));
    expect(copies.role.__save_count ?? 0).toBeGreaterThanOrEqual(Math.max(...counts));
    expect([...devices.map(({ role }) => role)]).toContainEqual(copies.role);
  };
  fc.assert(fc.property(fc.array(step, { maxLength: 40 }), run), { numRuns: 2000 });
});
