import { closeSync, fsyncSync, mkdirSync, openSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';

/** Puts a text in the place of a file. Whatever happens meanwhile, the file holds the old text or the new one. */
export function writeWhole(path: string, text: string): void {
  const folder = dirname(path);
  mkdirSync(folder, { recursive: true });
  const draft = `${path}.${process.pid}.draft`;
  try {
    writeDraft(draft, text);
    renameSync(draft, path);
  } catch (error) {
    // On a full disk it would keep the last room.
    rmSync(draft, { force: true });
    throw error;
  }
  keepFolder(folder);
}

function writeDraft(path: string, text: string): void {
  const file = openSync(path, 'w', 0o600);
  try {
    writeFileSync(file, text);
    fsyncSync(file);
  } finally {
    closeSync(file);
  }
}

/** The new name must outlast a power cut, too. Windows has no way to say so, and needs none. */
function keepFolder(path: string): void {
  if (process.platform === 'win32') return;
  const folder = openSync(path, 'r');
  fsyncSync(folder);
  closeSync(folder);
}

/** The file's text; undefined when there is none. */
export function readText(path: string): string | undefined {
  try {
    return readFileSync(path, 'utf8');
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return undefined;
    throw error;
  }
}

/** What the file holds; undefined when there is none. */
// biome-ignore lint/suspicious/noExplicitAny: each file has its own shape
export function readJson(path: string): any {
  return parseJson(path, readText(path));
}

/** What a text says, if there is one. One that can't be read is an error, lest it be written over. */
// biome-ignore lint/suspicious/noExplicitAny: as above
export function parseJson(name: string, text: string | undefined): any {
  try {
    return text === undefined ? undefined : JSON.parse(text);
  } catch (error) {
    throw new Error(`${name} is no JSON: ${(error as Error).message}`);
  }
}
