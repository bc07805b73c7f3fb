import { sha1 } from '../foundation/ferrun/sha1';
import { SysDataKey } from '../foundation/storageKeys';
import { isNull } from '../foundation/values';
import { Platform } from '../platform/Platform';

const storageKeys = {
  loginCode: SysDataKey.LoginCode,
  userKey: SysDataKey.UserKey,
  uniqueID: SysDataKey.UniqueID,
  openID: SysDataKey.OpenID,
  crc: SysDataKey.LoginCRC,
} as const;

type Field = keyof typeof storageKeys;
type Text = string | null | undefined;
export type LoginFields = { [field in Field]?: Text };

const identity = ['loginCode', 'userKey', 'uniqueID', 'openID'] as const;

/** One login at the game's server: who the player is, and the key that signs the player's requests. */
export class BGLoginData {
  private _fields: LoginFields = {};
  private _valid = false;

  constructor(source?: LoginFields | null) {
    this.Read(source);
  }

  /** The check value of a login; null for one that isn't whole. */
  static GenCRC(loginCode: Text, userKey: Text, uniqueID: Text, openID: Text): string | null {
    const parts = [loginCode, userKey, uniqueID, openID];
    return parts.some((part) => isNull(part) || part === '') ? null : sha1.hash(parts.join('|'));
  }

  static Compare(left: BGLoginData | null | undefined, right: BGLoginData | null | undefined): boolean {
    if (!left || !right) return isNull(left) && isNull(right);
    return identity.every((field) => left._fields[field] === right._fields[field]);
  }

  get loginCode(): Text {
    return this._fields.loginCode;
  }

  get userKey(): Text {
    return this._fields.userKey;
  }

  get uniqueID(): Text {
    return this._fields.uniqueID;
  }

  get openID(): Text {
    return this._fields.openID;
  }

  /** Whole, and unchanged since it was made. */
  get valid(): boolean {
    return this._valid;
  }

  /** What may travel with the player's data: it tells one login from another, without key and code. */
  get stamp(): Pick<LoginFields, 'uniqueID' | 'openID' | 'crc'> {
    const { uniqueID, openID, crc } = this._fields;
    return { uniqueID, openID, crc };
  }

  Read(source?: LoginFields | null): boolean {
    return this._take((field) => source?.[field]);
  }

  Write(target: LoginFields = {}): LoginFields {
    return Object.assign(target, this._fields);
  }

  Set(loginCode: Text, userKey: Text, uniqueID: Text, openID: Text): boolean {
    const crc = BGLoginData.GenCRC(loginCode, userKey, uniqueID, openID);
    return this.Read({ loginCode, userKey, uniqueID, openID, crc });
  }

  /** Forgets the login here; what the device has stored stays until `SyncToStorage`. */
  Clear(): void {
    this.Read(null);
  }

  SyncToStorage(): void {
    for (const [field, key] of Object.entries(storageKeys)) {
      const value = this._fields[field as Field];
      if (value) Platform.inst.setLocalStorage(key, value);
      else Platform.inst.removeLocalStorage(key);
    }
  }

  SyncFromStorage(): boolean {
    return this._take((field) => Platform.inst.getLocalStorage(storageKeys[field]));
  }

  /** For logs: names the player and no secrets. */
  toString(): string {
    return `[${this.uniqueID} ${this.openID} ${this.valid}]`;
  }

  private _take(read: (field: Field) => Text): boolean {
    const fields = Object.keys(storageKeys) as Field[];
    this._fields = Object.fromEntries(fields.map((field) => [field, read(field) ?? null]));
    const { loginCode, userKey, uniqueID, openID, crc } = this._fields;
    const expected = BGLoginData.GenCRC(loginCode, userKey, uniqueID, openID);
    this._valid = expected !== null && expected === crc;
    return this._valid;
  }
}
