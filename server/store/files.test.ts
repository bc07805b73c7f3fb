import { mkdirSync, mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { writeWhole } from './files';

it('what could not be written takes no room', () => {
  const folder = mkdtempSync(join(tmpdir(), 'park-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  // No file can take its place.
  mkdirSync(join(folder, 'player.json/inside'), { recursive: true });
  expect(() => writeWhole(join(folder, 'player.json'), '{}')).toThrow();
  expect(readdirSync(folder)).toEqual(['player.json']);
});
