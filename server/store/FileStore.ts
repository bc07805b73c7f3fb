import { existsSync, readdirSync } from 'node:fs';
import { join, relative, sep } from 'node:path';
import { readText, writeWhole } from './files';
import type { Store } from './Store';

/** Each text is a file. Right for one server: a second one on the same folder would not see in time what this one writes. */
export class FileStore implements Store {
  private _listener: (message: string) => void = () => {};

  constructor(private readonly _folder: string) {}

  read(names: string[]): (string | undefined)[] {
    return names.map((name) => readText(join(this._folder, name)));
  }

  replace(name: string, before: string | undefined, after: string): boolean {
    const path = join(this._folder, name);
    if (readText(path) !== before) return false;
    writeWhole(path, after);
    return true;
  }

  tell(message: string): void {
    this._listener(message);
  }

  hear(listener: (message: string) => void): void {
    this._listener = listener;
  }

  /** Of all texts that lie here. */
  names(): string[] {
    if (!existsSync(this._folder)) return [];
    return readdirSync(this._folder, { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile() && !entry.name.endsWith('.draft'))
      .map(({ parentPath, name }) => relative(this._folder, join(parentPath, name)).replaceAll(sep, '/'));
  }

  close(): void {}
}
