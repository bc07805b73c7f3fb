import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { GroundHost } from './GroundHost';
import { SubPackage } from './SubPackage';

type Question = Parameters<GroundHost['loadSubpackage']>[0];

let asked: Question[];
let tellProgress: () => void;
let part: SubPackage;
let ends: string[];

const host = {
  loadSubpackage(question: Question) {
    asked.push(question);
    return { onProgressUpdate: (listener: () => void) => (tellProgress = listener) };
  },
} as unknown as GroundHost;

const load = (name: string) => part.load((isHere) => ends.push(`${name} ${isHere}`));
const pass = (seconds: number) => vi.advanceTimersByTime(seconds * 1000);

beforeEach(() => {
  vi.useFakeTimers();
  asked = [];
  ends = [];
  part = new SubPackage(host, 'rig');
});

afterEach(() => void vi.useRealTimers());

it('is fetched once, however slowly it comes', () => {
  load('a');
  for (let minute = 0; minute < 5; minute += 1) {
    pass(60);
    tellProgress();
    load('b');
  }
  asked[0].success();
  load('c');
  expect([asked.length, ends.length, ends.at(-1)]).toEqual([1, 7, 'c true']);
});

it('is asked for again after a failure, and where the host has forgotten it', () => {
  load('a');
  asked[0].fail();
  load('b');
  pass(121);
  load('c');
  expect(asked.length).toBe(3);
  // It had not.
  asked[1].success();
  asked[2].fail();
  load('d');
  expect([asked.length, ends]).toEqual([3, ['a false', 'b true', 'c true', 'd true']]);
});

it('is asked for again where the host broke instead of answering', () => {
  const { loadSubpackage } = host;
  host.loadSubpackage = () => {
    throw new Error('system busy');
  };
  load('a');
  host.loadSubpackage = loadSubpackage;
  load('b');
  asked[0].success();
  expect(ends).toEqual(['a false', 'b true']);
});
