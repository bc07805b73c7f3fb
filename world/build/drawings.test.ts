import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Picture } from '../format/picture';
import { Drawings } from './drawings';

let folder = '';
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'drawings-'));
});
afterEach(() => rmSync(folder, { recursive: true }));

const square = (name: string, x: number, more: Partial<Picture> = {}): Picture => ({
  name,
  width: 20,
  height: 20,
  draw: () => `<path d="M${x} 4h12v12h-12z"/>`,
  ...more,
});

it('a picture that its box would cut off is a fault, also when it was drawn by an earlier build', async () => {
  for (let build = 0; build < 2; build += 1) {
    const drawings = new Drawings(folder);
    const inside = await drawings.draw(square('inside', 4), 1.5, true);
    await drawings.draw(square('over', 14), 1.5, true);
    await drawings.draw(square('shore', 15, { goesOn: true }), 1.5, true);
    await drawings.save();
    expect(inside).toMatchObject({ left: 5, top: 5, width: 20, height: 20 });
    expect(drawings.faults).toEqual(['picture "over" is larger than its box: right']);
  }
});
