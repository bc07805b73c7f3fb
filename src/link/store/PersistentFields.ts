import { inKey } from '../../foundation/storageKeys';
import { TimerServer } from '../../foundation/TimerServer';
import { isArray, isNull, notNull, toType } from '../../foundation/values';
import type { SaveStrategy } from './IStorage';
import { isLike } from './isLike';
import { keepOnDevice } from './keepOnDevice';
import type { PFKeyMap } from './PFKeyMap';
import { StorageEntry } from './StorageEntry';

// biome-ignore lint/suspicious/noExplicitAny: each field's owner knows what lies there
type Fields = Record<string, any>;

const LocalStoreKey = 'pflocal';
const secondsBetweenFlushes = 3;
const separator = '_';

/** Where a node with a key map keeps its list. */
const listKey = '#';

/**
 * A group of saved fields with a place of its own in the role data, and some more that stay on this device. Groups form a
 * tree; each stores its own fields only.
 */
export class PersistentFields {
  private static _root: PersistentFields | null = null;
  private static _tempRoot: PersistentFields | null = null;
  private static _tempCount = 0;
  /** The device's fields of all nodes, by path. */
  private static _localPart: Record<string, Fields> | null = null;
  private static _localDirty = false;
  private static _flushTimer: number | null = null;
  private static _storeEnabled = true;

  readonly path: string;
  private _data: Fields;
  private _local: Fields;
  private _keyMap: PFKeyMap | null = null;
  private _children: PersistentFields[] = [];

  private constructor(
    readonly name: string,
    private readonly _parent: PersistentFields | null,
    private readonly _isTemporary: boolean,
  ) {
    this.path = (_parent?.path ?? '') + separator + name;
    const data: unknown = StorageEntry.remote.getValue(this.path);
    this._data = toType(data) === 'object' ? (data as Fields) : {};
    this._local = PersistentFields._locals[this.path] ?? {};
  }

  // The tree.

  /** A new node; none before the role data is there, or when the name is taken. */
  static create(name: string): PersistentFields | null {
    PersistentFields._root ??= PersistentFields._make(inKey.PersistentFields.slice(separator.length), null, false);
    return PersistentFields._root?.createChild(name) ?? null;
  }

  /** A new node that lives for this run only. */
  static createTemp(name: string): PersistentFields | null {
    PersistentFields._tempRoot ??= PersistentFields._make('prtmp', null, true);
    return PersistentFields._tempRoot?.createChild(name) ?? null;
  }

  static getUnusedTempField(): PersistentFields | null {
    return PersistentFields.createTemp(`___#@$_${PersistentFields._tempCount++}`);
  }

  /** From now on nothing of this run is saved any more: the player's data has been wiped and must not come back. */
  static disableStore(): void {
    PersistentFields._storeEnabled = false;
    PersistentFields._flushTimer = TimerServer.me.destroy(PersistentFields._flushTimer);
    StorageEntry.remote?.disable();
  }

  static clear(): void {
    PersistentFields._root?.clear();
  }

  static clearTemp(): void {
    PersistentFields._tempRoot?.clear();
  }

  /** Writes the device's fields, if any has changed. */
  static flush(): void {
    if (!PersistentFields._localDirty || !PersistentFields._storeEnabled) return;
    PersistentFields._localDirty = false;
    keepOnDevice(LocalStoreKey, PersistentFields._localPart, (isKept) => {
      PersistentFields._localDirty ||= !isKept;
    });
  }

  private static get _locals(): Record<string, Fields> {
    if (!PersistentFields._localPart) {
      PersistentFields._localPart = StorageEntry.local.getValue(LocalStoreKey) || {};
      PersistentFields._flushTimer = TimerServer.me.timer(secondsBetweenFlushes, -1, null, PersistentFields.flush);
    }
    return PersistentFields._localPart!;
  }

  private static _make(name: string, parent: PersistentFields | null, isTemporary: boolean): PersistentFields | null {
    if (StorageEntry.remote?.prepared) return new PersistentFields(name, parent, isTemporary);
    console.error('永久字段存储对象必须在远程存储准备好后，才可使用！！！');
    return null;
  }

  get prepared(): boolean {
    return StorageEntry.remote.prepared;
  }

  createChild(name: string): PersistentFields | null {
    if (this._findChild(name)) {
      console.error(`${this.path} 已经存在名为 ${name} 的子节点`);
      return null;
    }
    const child = PersistentFields._make(name, this, this._isTemporary);
    if (child) this._children.push(child);
    return child;
  }

  /** The child of that name, made if it is missing. */
  fetchChild(name: string): PersistentFields | null {
    return this._findChild(name) ?? this.createChild(name);
  }

  /** Lets go of the child; what it has stored stays. */
  removeChild(child: PersistentFields): void {
    this._children = this._children.filter(({ name }) => name !== child.name);
  }

  isChildDataExist(name: string): boolean {
    return notNull(StorageEntry.remote.getValue(this.path + separator + name));
  }

  /** Calls for each child until the function answers true. */
  forEachChild(func: (child: PersistentFields) => unknown): void {
    this._children.some((child) => func(child) === true);
  }

  /** Empties the node and all below it. It can be used on, but without `removeFromParent` only is it still found. */
  clear(removeFromParent = true): void {
    this._data = {};
    this._local = {};
    if (!this._isTemporary) {
      StorageEntry.remote.setValue(this.path, null);
      for (const child of this._children) child.clear(false);
      delete PersistentFields._locals[this.path];
      PersistentFields._localDirty = true;
    }
    this._children = [];
    if (removeFromParent) this._parent?.removeChild(this);
  }

  private _findChild(name: string): PersistentFields | undefined {
    return this._children.find((child) => child.name === name);
  }

  // Fields.

  setValue(key: string, value: unknown, strategy?: SaveStrategy): void {
    if (!PersistentFields._storeEnabled) return;
    if (key === listKey) {
      console.error('key的名字别取#');
      return;
    }
    const index = this._keyMap?.getIndex(key);
    if (index === undefined) this._data[key] = value;
    else this._list[index] = value;
    this._store(strategy);
  }

  /** The field itself, not a copy. */
  // biome-ignore lint/suspicious/noExplicitAny: readers know the shape of what they stored under their key.
  getValue<T = any>(key: string, def?: T): T {
    const index = this._keyMap?.getIndex(key);
    const value = index !== undefined && this._data[listKey] ? this._data[listKey][index] : this._data[key];
    return isLike(value, def) ? value : (def as T);
  }

  /** Calls for each stored field, the list of a key map included. */
  forEach(func: (key: string, value: unknown) => void): void {
    for (const [key, value] of Object.entries(this._data)) func(key, value);
  }

  setLocalValue(key: string, value: unknown): void {
    if (!PersistentFields._storeEnabled) return;
    this._local[key] = value;
    if (this._isTemporary) return;
    PersistentFields._locals[this.path] = this._local;
    PersistentFields._localDirty = true;
  }

  // biome-ignore lint/suspicious/noExplicitAny: readers know the shape of what they stored under their key.
  getLocalValue<T = any>(key: string, def?: T): T {
    const value = this._local[key];
    return isLike(value, def) ? value : (def as T);
  }

  private _store(strategy?: SaveStrategy): void {
    if (!this._isTemporary) StorageEntry.remote.setValue(this.path, this._data, strategy);
  }

  // Fields in a list.

  setKeyMap(map: PFKeyMap | null): void {
    this._keyMap = map;
    if (map) this._data[listKey] ??= [];
  }

  /** Moves the fields of the map from their names into the list. */
  migrateOriginToArray(newMap: PFKeyMap): void {
    const list = this._list;
    newMap.keys.forEach((key, index) => {
      if (notNull(this._data[key])) list[index] = this._data[key];
      delete this._data[key];
    });
    this._store();
  }

  /** Moves what the list holds back to the names of the map. */
  migrateArrayToOrigin(oldMap: PFKeyMap): void {
    const list = this._data[listKey];
    if (!isArray(list)) return;
    oldMap.keys.forEach((key, index) => {
      if (notNull(list[index])) this._data[key] = list[index];
    });
    delete this._data[listKey];
    this._store();
  }

  migrateArrayToArray(oldMap: PFKeyMap, newMap: PFKeyMap): void {
    this.migrateArrayToOrigin(oldMap);
    this.migrateOriginToArray(newMap);
  }

  private get _list(): unknown[] {
    if (isNull(this._data[listKey])) this._data[listKey] = [];
    return this._data[listKey];
  }
}
