import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Content } from './Content';

let folder: string;
let content: Content;
const write = (name: string, value: unknown) =>
  writeFileSync(join(folder, 'content', `${name}.json`), JSON.stringify(value));

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  folder = mkdtempSync(join(tmpdir(), 'park-'));
  mkdirSync(join(folder, 'content'));
  content = new Content(folder, { now: Date.parse('2026-06-01') });
});

afterEach(() => {
  vi.restoreAllMocks();
  rmSync(folder, { recursive: true });
});

const told = () => vi.mocked(console.error).mock.calls.map(([, why]) => why);

it('tells of mails that nobody will get, or not whole', () => {
  write('mails', [
    { ID: 1, Title: 'begun', StartTime: '2026-05-01' },
    { ID: 2, Title: 'later', StartTime: '2026-07-01' },
    { ID: 3, Title: 'odd', StartTime: '1.6.2026 at noon' },
    { ID: 1, Title: 'copied', StartTime: '2026-07-01' },
    { ID: 4, Title: 'empty', StartTime: '2026-07-01', Items: { 2: 1, 222: 1 } },
  ]);
  expect(content.mails.map(({ Title }) => Title)).toEqual(['begun']);
  expect(told()).toEqual([
    'content/mails.json: the StartTime of "odd" is no date',
    'content/mails.json: "copied" needs an ID of its own',
    'content/mails.json: "empty" brings 222, which is no item',
  ]);
});

it.each([
  ['2:100,5:2-thanks', true],
  ['2: 100, 5: 2', true],
  ['2：100，5：2-谢谢', false],
  ['100 diamonds', false],
  ['2:100,222:2-thanks', false],
])('a code for "%s" is good: %s', (gift, isGood) => {
  write('gifts', { CODE: gift });
  expect([content.gift('CODE'), content.gift('constructor'), told().length]).toEqual([
    isGood ? gift : '',
    '',
    isGood ? 0 : 1,
  ]);
});

it('knows a code in other letters, if only one can be meant', () => {
  write('gifts', { Park2026: '2:1', DIG: '2:1', dig: '2:2' });
  const typed = ['Park2026', 'park2026 ', 'PARK', 'dig', 'Dig'];
  expect(typed.map((code) => content.codeFor(code))).toEqual(['Park2026', 'Park2026', undefined, 'dig', undefined]);
  expect(told()).toEqual([expect.stringContaining('DIG and dig differ only by capitals')]);
});
