import { EventDispatcher } from '../../foundation/EventDispatcher';
import { Apc, type ApcBase, Rpc, type RpcProxy } from '../../foundation/ferrun/Apc';
import { isNull } from '../../foundation/values';
import { SaveStrategy } from '../../link/store/IStorage';
import { StorageEntry } from '../../link/store/StorageEntry';
import type { Operation } from './operations';
import { type Form, recordForm, salvage } from './salvage';

/** A record's fields, as the role data holds them: JSON values. */
// biome-ignore lint/suspicious/noExplicitAny: each record knows the shape of its own fields
export type Fields = Record<string, any>;

/** What a local operation may say about itself beside its answer. */
export interface Detail {
  content: unknown;
  result: 'success' | 'failed';
}

/**
 * One of the saved records. It holds its object in memory, changes it in place and stores it whole after each change.
 * Valid once the hub has synced.
 */
export class RpcDataBase extends EventDispatcher {
  static readonly AnyChanged = 'any_changed';

  protected _ssdata!: Fields;
  private readonly _ssdKey: string;
  private _pipe: EventDispatcher | null = null;

  constructor(
    readonly msgType: string,
    readonly proxy: RpcProxy,
  ) {
    super();
    this._ssdKey = `_SSD${msgType}`;
  }

  /** The field itself, not a copy: whoever changes it stores it again. */
  // biome-ignore lint/suspicious/noExplicitAny: callers know the shape of what they stored
  getValue<T = any>(key: string, def?: T): T {
    const value = this._ssdata[key];
    return value === undefined ? (def as T) : value;
  }

  /** Stores a field; a plain value that is there already changes nothing. */
  setValue(key: string, value: unknown): void {
    if (typeof value !== 'object' && value === this._ssdata[key]) return;
    this._ssdata[key] = value;
    this.invalidate(false);
  }

  /** Values that start anew each day. */
  // biome-ignore lint/suspicious/noExplicitAny: callers know the shape of what they stored
  getTodayValue<T = any>(key: string, def?: T): T {
    return StorageEntry.today.getValue(key, def);
  }

  setTodayValue(key: string, value: unknown): void {
    StorageEntry.today.setValue(key, value);
  }

  /** Takes this record's part of the role data, and keeps that very object. */
  sync(roleData: Fields, again: boolean): void {
    const own = roleData[this._ssdKey];
    this._ssdata = (isNull(own) ? null : salvage<Fields>(own, recordForm({}, this._forms()), this._ssdKey)) ?? {};
    this.onSync(roleData, again);
  }

  after_sync(roleData: Fields, again: boolean): void {
    this.onAfterSync(roleData, again);
  }

  msg(msgType: string, name: string, payload: unknown): boolean {
    return this.onMsg(msgType, name, payload);
  }

  /** Sends every event to a second dispatcher as well; answers the one before. */
  pipe(to?: EventDispatcher | null): EventDispatcher | null {
    const before = this._pipe;
    this._pipe = to ?? null;
    return before;
  }

  override event(type: string, data?: unknown): boolean {
    const heard = super.event(type, data);
    this._pipe?.event(type, data);
    return heard;
  }

  /** Stores the whole record. */
  invalidate(saveNow = false): void {
    StorageEntry.remote.setValue(this._ssdKey, this._ssdata, saveNow ? SaveStrategy.Immediately : SaveStrategy.Auto);
    this.event(RpcDataBase.AnyChanged);
  }

  /** Puts a remote operation to the proxy; the continuation gets (content, success, detail). */
  rpc(operation: Operation, pars: unknown): ApcBase {
    return Rpc.processT(this.proxy, operation, pars);
  }

  /** Runs a local operation at once, and answers like `rpc`. What the operation answers is the content. */
  spc(operation: (detail: Detail) => unknown): ApcBase {
    return Apc.process((complete) => {
      const detail: Detail = { result: Rpc.Result.Success, content: undefined };
      detail.content = operation(detail);
      complete(detail.content, detail.result !== Rpc.Result.Failed, detail);
    });
  }

  _internal_init(): void {
    this.onInit();
  }

  _internal_after_init(): void {
    this.onAfterInit();
  }

  /** What the saved fields should look like; a field that doesn't is left out. */
  protected _forms(): Record<string, Form> {
    return {};
  }

  /** While the hub is built: no saved value is there yet. */
  protected onInit(): void {}

  /** After `onInit` of all records. */
  protected onAfterInit(): void {}

  /** The record's own object has come. */
  protected onSync(_roleData: Fields, _again: boolean): void {}

  /** The objects of all records have come. */
  protected onAfterSync(_roleData: Fields, _again: boolean): void {}

  /** Answers whether the message counts as handled. */
  protected onMsg(_msgType: string, _name: string, _payload: unknown): boolean {
    return false;
  }
}
