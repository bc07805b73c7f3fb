import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, statSync } from 'node:fs';
import { dirname, join, relative, resolve } from 'node:path';

export const root = resolve(import.meta.dirname, '../..');

/** A short name for a content: equal contents have equal names. */
export function digest(...parts: (string | Uint8Array)[]): string {
  const hash = createHash('sha1');
  for (const part of parts) hash.update(part).update('\0');
  return hash.digest('hex').slice(0, 20);
}

const isFile = (path: string) => statSync(path, { throwIfNoEntry: false })?.isFile() ?? false;

function importsOf(file: string, text: string): string[] {
  const found = text.matchAll(/(?:\bfrom|\bimport)\s*\(?\s*['"](\.[^'"]+)['"]/g);
  return Array.from(found, ([, path]) => {
    const full = join(dirname(file), path);
    return [full, `${full}.ts`, join(full, 'index.ts')].find(isFile);
  }).filter((path) => path !== undefined);
}

/** The texts of these modules and of all that they import from this project, by path. */
export function modulesBehind(...modules: string[]): Map<string, string> {
  const texts = new Map<string, string>();
  const open = modules.map((path) => resolve(root, path));
  for (let file = open.pop(); file; file = open.pop()) {
    const path = relative(root, file);
    if (texts.has(path)) continue;
    const text = readFileSync(file, 'utf8');
    texts.set(path, text);
    open.push(...importsOf(file, text));
  }
  return texts;
}

/** Changes when one of the modules, or anything that they import from this project, changes. */
export function fingerprint(...modules: string[]): string {
  const files = [...modulesBehind(...modules)].map(([path, text]) => `${path}\n${text}`);
  return digest(...files.sort());
}

/** The texts of all TypeScript files below a folder, tests and what only they use left out. */
export function* sourcesBelow(folder: string): Generator<{ file: string; text: string }> {
  const entries = readdirSync(resolve(root, folder), { recursive: true, encoding: 'utf8' }).sort();
  for (const entry of entries) {
    if (!entry.endsWith('.ts') || /(\.test|\bfixture)\.ts$/.test(entry)) continue;
    const file = join(folder, entry);
    yield { file, text: readFileSync(resolve(root, file), 'utf8') };
  }
}
