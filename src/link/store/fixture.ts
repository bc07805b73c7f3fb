import { vi } from 'vitest';
import type { HttpEnd, HttpRequest } from '../../engine/host/network';
import type { TextStore } from '../../engine/host/storage';
import { inKey } from '../../foundation/storageKeys';
import { type RoleData, SvrKey, saveCountOf } from './roleData';

// The game on devices that die at any moment, and the server to which they save. All on one clock, stepped by hand.

export interface Server {
  /** Its reply to a request. */
  answer(path: string, body: string): unknown;
  /** What it holds of the player. */
  role(): RoleData;
}

/** What the player would miss, as a text: the role data without what stores and server note there for themselves. */
function contentOf(data: RoleData): string {
  const notes: string[] = [...SvrKey, 'WangZhuan', inKey.SaveCount, inKey.Run, inKey.CRC];
  const fields = Object.entries(data).filter(([key]) => !notes.includes(key));
  return JSON.stringify(fields.sort(([a], [b]) => (a < b ? -1 : 1)));
}

/** What lies around the devices: the time, and the way to the server. */
export class World {
  now = new Date(2026, 0, 14, 8).getTime();
  serverIsUp = true;
  /** Whose game was started last. */
  writer: Device | null = null;
  /** The last run of the game that has saved something for others to find: what an older one does counts nowhere. */
  newestRun = 0;
  /** Each state that counts, by its save count. */
  private readonly _states = new Map<number, RoleData[]>();
  private _events: { due: number; run: () => void }[] = [];

  constructor(
    readonly roll: () => number,
    public server: Server,
  ) {
    this.remember({});
  }

  /** Soon, but nobody knows when. */
  later(run: () => void): void {
    this._events.push({ due: this.now + this.roll() * 400, run });
  }

  pass(milliseconds: number): void {
    this.now += milliseconds;
    const due = this._events.filter((event) => event.due <= this.now);
    this._events = this._events.filter((event) => event.due > this.now);
    for (const { run } of due) run();
  }

  /** How the request ends. Some never arrive; of some only the reply gets lost. */
  deliver({ url, body = '' }: HttpRequest): HttpEnd {
    const fate = this.roll();
    const lost: HttpEnd = { how: 'error', status: 0, statusText: 'lost', data: undefined };
    if (!this.serverIsUp || fate < 0.03) return lost;
    if (url.endsWith('put')) this.noteRun(Buffer.from(/data=([^&]*)/.exec(body)![1], 'base64').toString());
    const data = JSON.parse(JSON.stringify(this.server.answer(url.replace('http://server/', ''), body)));
    return fate < 0.06 ? lost : { how: 'load', status: 200, statusText: '', data };
  }

  /** What has been saved, as JSON, tells by whom. */
  noteRun(saved: string): void {
    this.newestRun = Math.max(this.newestRun, Number(/"__run":(\d+)/.exec(saved)?.[1] ?? 0));
  }

  remember(data: RoleData): void {
    const count = saveCountOf(data);
    const states = this._states.get(count) ?? [];
    // The store replaces values and never changes them, so they need no copies.
    this._states.set(count, [...states, { ...data }]);
  }

  /** Whether a game that counts was once in exactly this state, at the same save count. */
  knows(data: RoleData): boolean {
    const content = contentOf(data);
    return this._states.get(saveCountOf(data))?.some((state) => contentOf(state) === content) ?? false;
  }
}

/** The game's code, anew for each device, so that two can run side by side. */
async function loadCode() {
  vi.resetModules();
  const { StorageEntry } = await import('./StorageEntry');
  const { PersistentFields } = await import('./PersistentFields');
  const { RemoteStorage } = await import('./RemoteStorage');
  const { pendingSavesSlot } = await import('./pendingSaves');
  const { BGAsk } = await import('../BGAsk');
  const { Platform } = await import('../../platform/Platform');
  const { deviceStore } = await import('../../engine/host/storage');
  const { network } = await import('../../engine/host/network');
  const { AppSetting } = await import('../../foundation/AppSetting');
  const { frameClock } = await import('../../foundation/FrameClock');
  const { TimerServer } = await import('../../foundation/TimerServer');
  const { TimeUtil } = await import('../../foundation/TimeUtil');
  AppSetting.weburl = 'http://server/';
  Platform.init({ createRankPolicy: () => null });
  const forget = keepStatics([StorageEntry, PersistentFields, BGAsk, TimerServer, TimeUtil]);
  return {
    ...{ StorageEntry, PersistentFields, RemoteStorage, pendingSavesSlot, BGAsk, Platform, deviceStore, network },
    ...{ frameClock, TimerServer, forget },
  };
}

/** Remembers the static fields of classes that nobody has used yet, and answers what puts them back. */
function keepStatics(classes: object[]): () => void {
  const kept = classes.flatMap((owner) =>
    Object.entries(Object.getOwnPropertyDescriptors(owner))
      .filter(([, { writable, value }]) => writable && typeof value !== 'function')
      .map(([name, { value }]) => ({ owner, name, value })),
  );
  return () => {
    for (const { owner, name, value } of kept) Reflect.set(owner, name, Array.isArray(value) ? [...value] : value);
  };
}

/** A device. What is stored on it outlives the game that runs there. */
export class Device {
  /** A full store keeps what it has, a broken one can't even be read. */
  store: 'sound' | 'full' | 'broken' = 'sound';
  private _world!: World;
  private _texts = new Map<string, string>();
  private _isShared = false;
  /** Moments until the running game dies. They lie before, in and after whatever leaves a trace. */
  private _momentsLeft = 0;
  private _timeOfDeath = 0;
  private _lastFrame = 0;
  /** Tells one run of the game from the next. */
  private _run = 0;
  /** The copy from which the present run goes on. */
  private _copyAtStart: RoleData | null = null;
  /** When the present run had which save count. */
  private _past: { time: number; count: number }[] = [];
  private _coinsInHand = 0;

  static async make(): Promise<Device> {
    return new Device(await loadCode());
  }

  private constructor(private readonly _code: Awaited<ReturnType<typeof loadCode>>) {
    const { RemoteStorage, Platform, network } = _code;
    const device = this;
    const { setValue } = RemoteStorage.prototype;
    RemoteStorage.prototype.setValue = function (...args) {
      device._copyAtStart ??= structuredClone(this.roleData);
      setValue.apply(this, args);
      device._note(this.roleData);
    };
    // The host knows the player, whatever becomes of the device's store. Some stored logins have expired.
    Platform.inst.login = (caller, done) => done.call(caller, { Code: 'the one player of this world, always' });
    Platform.inst.checkSession = (caller, done) => done.call(caller, this._world.roll() < 0.5);
    network.send = (request, done) => {
      this._send(request, done);
      return () => {};
    };
  }

  get isAlive(): boolean {
    return this._momentsLeft > 0;
  }

  /** Whether it has been told that the game was started elsewhere. */
  get isReplaced(): boolean {
    return this._code.StorageEntry.remote?.isReplaced ?? false;
  }

  /** What must outlive the game, as a save count: all that it had noted, but for the last two seconds when it ended suddenly. */
  get countToKeep(): number {
    const timeOfEnd = this.isReplaced ? (this._past.at(-1)?.time ?? 0) : this._timeOfDeath;
    const end = this.isAlive && !this.isReplaced ? Number.POSITIVE_INFINITY : timeOfEnd - 2000;
    return this._past.findLast(({ time }) => time < end)?.count ?? 0;
  }

  /** Puts the device, new, into a world. */
  moveTo(world: World): void {
    this._world = world;
    this._momentsLeft = 0;
    this._past = [];
    this.replaceStore();
  }

  /** The game is open in two tabs of one browser. */
  shareStoreOf(other: Device): void {
    this._texts = other._texts;
    this._isShared = true;
    other._isShared = true;
  }

  replaceStore(): void {
    this._texts = new Map();
    this.store = 'sound';
  }

  /** Starts the game, which will die in so many moments. Answers the copy from which it goes on, if it gets that far. */
  start(momentsLeft: number): RoleData | null {
    const { frameClock, TimerServer, BGAsk, StorageEntry, deviceStore, pendingSavesSlot, forget } = this._code;
    // Longer than a request of the last run can still be on its way.
    this._world.pass(1000);
    frameClock.clearAll(TimerServer.me);
    forget();
    BGAsk.loginData.Clear();
    deviceStore.backing = this._openStore();
    pendingSavesSlot.fill({ flush: () => this._storeCoins() });
    // The device's clock may have been set back since.
    frameClock.now = this._world.now - this._world.roll() * 7200_000;
    this._run += 1;
    this._past = [];
    this._coinsInHand = 0;
    this._copyAtStart = null;
    this._momentsLeft = momentsLeft;
    let isReady = false;
    BGAsk.login(null, (_id, _key, data) => {
      StorageEntry.init(data, () => {
        this._copyAtStart ??= structuredClone(StorageEntry.remote.roleData);
        isReady = true;
      });
    });
    while (!isReady && this.isAlive) {
      this._pass(200);
      this._world.serverIsUp ||= this._world.roll() < 0.2;
    }
    if (this._copyAtStart) this._world.writer = this;
    return this.isAlive ? this._copyAtStart : null;
  }

  /** Plays on until the game dies, or until the player has done so much and looks away. */
  play(acts = Number.POSITIVE_INFINITY): void {
    const { roll } = this._world;
    // The first frame after a pause carries the whole pause.
    this._code.frameClock.step(this._world.now - this._lastFrame);
    for (let i = 0; i < acts && this.isAlive; i += 1) {
      this._act();
      this._pass(roll() * 300);
      if (roll() < 0.03) this._world.serverIsUp = !this._world.serverIsUp;
    }
    if (this.isAlive) this._code.StorageEntry.remote._SaveData();
  }

  private _pass(milliseconds: number): void {
    this._world.pass(milliseconds);
    this._lastFrame = this._world.now;
    if (this.isAlive) this._code.frameClock.step(milliseconds);
  }

  /** Counts a moment. Answers whether the game lives on. */
  private _lives(): boolean {
    this._momentsLeft -= 1;
    if (this._momentsLeft === 0) this._timeOfDeath = this._world.now;
    return this.isAlive;
  }

  private _note(data: RoleData): void {
    if (!this.isAlive || this.isReplaced || (data[inKey.Run] ?? 0) < this._world.newestRun) return;
    this._world.remember(data);
    this._past.push({ time: this._world.now, count: saveCountOf(data) });
  }

  // The game.

  private _act(): void {
    const { remote, today, thisWeek } = this._code.StorageEntry;
    const number = Math.floor(this._world.roll() * 1000);
    const key = `key${number % 5}`;
    const acts = [
      () => remote.setValue(key, number),
      () => remote.setValue(key, { list: [number] }),
      () => remote.setValue(key, null),
      () => today.setValue(key, number),
      () => thisWeek.setValue(key, number),
      () => this._earn(number),
      () => this._collect(),
      () => this._hide(number / 100),
    ];
    acts[Math.floor(this._world.roll() * acts.length)]();
    this._lives();
  }

  private _earn(coins: number): void {
    const { remote } = this._code.StorageEntry;
    remote.setValue('income', remote.getValue('income', 0) + coins);
    remote.setValue('earned', remote.getValue('earned', 0) + coins);
  }

  /** The building's coins are gone at once, and in the bag a frame later. */
  private _collect(): void {
    const { remote } = this._code.StorageEntry;
    this._coinsInHand += remote.getValue('income', 0);
    remote.setValue('income', 0);
    this._code.TimerServer.me.nextFrame(this, this._storeCoins);
  }

  private _storeCoins(): void {
    if (!this._coinsInHand) return;
    const { remote } = this._code.StorageEntry;
    const coins = this._coinsInHand;
    this._coinsInHand = 0;
    remote.setValue('coins', remote.getValue('coins', 0) + coins);
  }

  /** No frame comes until the game is shown again, if ever. */
  private _hide(seconds: number): void {
    this._code.StorageEntry.remote._SaveData();
    this._world.pass(seconds * 1000);
  }

  // What the game stands on.

  private _openStore(): TextStore {
    const refuse = (isRefused: boolean) => {
      if (isRefused) throw new Error(`the store is ${this.store}`);
    };
    return {
      getItem: (key) => {
        refuse(this.store === 'broken');
        return this._texts.get(key) ?? null;
      },
      setItem: (key, text) => {
        refuse(this.store !== 'sound');
        if (!this._lives()) return;
        this._texts.set(key, text.slice(0, text.length / 2));
        if (!this._lives()) return;
        this._texts.set(key, text);
        if (this._isShared) this._world.noteRun(text);
        this._lives();
      },
      removeItem: (key) => {
        refuse(this.store === 'broken');
        if (this._lives()) this._texts.delete(key);
      },
      clear: () => {},
    };
  }

  private _send(request: HttpRequest, done: (end: HttpEnd) => void): void {
    const run = this._run;
    if (!this._lives()) return;
    this._world.later(() => {
      const end = this._world.deliver(request);
      this._world.later(() => {
        if (run !== this._run || !this._lives()) return;
        done(end);
        this._lives();
      });
    });
  }
}
