import { readdirSync, readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { expect, it } from 'vitest';

const src = resolve(import.meta.dirname, '..');
const list = readFileSync(join(import.meta.dirname, 'slots.ts'), 'utf8');

it('says of every slot who answers there', () => {
  const files = readdirSync(src, { recursive: true, encoding: 'utf8' }).filter((file) => /(?<!\.test)\.ts$/.test(file));
  const slots = files.flatMap((file) => [
    ...readFileSync(join(src, file), 'utf8').matchAll(/^export const (\w+) = new Slot\b/gm),
  ]);
  expect(slots.length).toBeGreaterThan(30);
  expect(slots.map(([, name]) => name).filter((name) => !list.includes(`  ${name}.fill(`))).toEqual([]);
});
