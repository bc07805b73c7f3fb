import { mkdirSync, readdirSync, readFileSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { digest } from './sources';

type Bytes = string | Uint8Array;

/** Writes a file so that nobody ever reads half of it. */
export function writeWhole(path: string, bytes: Bytes): void {
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(`${path}.part`, bytes);
  renameSync(`${path}.part`, path);
}

export function readJson<T>(path: string, otherwise: T): T {
  try {
    return JSON.parse(readFileSync(path, 'utf8'));
  } catch {
    return otherwise;
  }
}

/**
 * The folder that the game loads from. A file is made anew only when its key has changed since the last build, or when it is
 * younger than that: then it comes from one that was broken off.
 */
export class Output {
  /** Address to key of every file of this build. */
  readonly keys = new Map<string, string>();
  /** Those that were made anew. */
  readonly written: string[] = [];

  constructor(
    private readonly _folder: string,
    private readonly _before: Record<string, string>,
    /** When the last build ended. */
    private readonly _ended = Number.POSITIVE_INFINITY,
    /** For players, not for whoever develops the game. */
    readonly published = false,
  ) {}

  async put(address: string, key: string, make: () => Bytes | Promise<Bytes>): Promise<void> {
    this.keys.set(address, key);
    const path = join(this._folder, address);
    const file = statSync(path, { throwIfNoEntry: false });
    if (this._before[address] === key && file && file.mtimeMs <= this._ended) return;
    writeWhole(path, await make());
    this.written.push(address);
  }

  putBytes(address: string, bytes: Bytes): Promise<void> {
    return this.put(address, digest(bytes), () => bytes);
  }

  has(address: string): boolean {
    return this.keys.has(address);
  }

  /** Removes what earlier builds left and this one no longer makes. */
  tidy(): void {
    for (const entry of readdirSync(this._folder, { recursive: true, withFileTypes: true })) {
      const path = join(entry.parentPath, entry.name);
      const address = path.slice(this._folder.length + 1).replaceAll('\\', '/');
      if (entry.isFile() && !this.keys.has(address)) rmSync(path);
    }
  }
}
