/** Numbers the fields of a node, so that they can be stored as a list instead of by name. */
export class PFKeyMap {
  private readonly _indexes = new Map<string, number>();

  constructor(
    readonly name: string,
    keys?: readonly string[] | null,
  ) {
    this.setKeys(keys);
  }

  /** In the order of their numbers. */
  get keys(): string[] {
    return [...this._indexes.keys()];
  }

  /** Numbers these names from 0, in place of those before. */
  setKeys(keys?: readonly string[] | null): void {
    if (!keys) return;
    this._indexes.clear();
    for (const key of keys) {
      if (this._indexes.has(key)) console.warn(`PFMap.setKeys : duplicated key ${key}`);
      else this._indexes.set(key, this._indexes.size);
    }
  }

  containsKey(key: string): boolean {
    return this._indexes.has(key);
  }

  getIndex(key: string): number | undefined {
    return this._indexes.get(key);
  }
}

/** What every record has comes first, so that the lists of most records end early. */
const foreman = [
  'hire',
  'name',
  'quality',
  'male',
  'skillID',
  'type',
  'skillExpiredTime',
  'depart',
  'lastCastSkillTime',
  'masterCuisine',
  'curCuisine',
];

/** The maps that have a name. */
export class PFKeyMapMgr {
  private static _me: PFKeyMapMgr | null = null;

  private readonly _maps = new Map([['foreman', new PFKeyMap('foreman', foreman)]]);

  static get me(): PFKeyMapMgr {
    PFKeyMapMgr._me ??= new PFKeyMapMgr();
    return PFKeyMapMgr._me;
  }

  getMapByName(name: string): PFKeyMap | undefined {
    return this._maps.get(name);
  }

  /** One that only its maker knows. */
  createTempMap(name: string, keys: readonly string[]): PFKeyMap {
    return new PFKeyMap(name, keys);
  }
}
