import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { toMail } from './Content';
import { Post } from './Post';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('brings each mail that begins while somebody plays once, also after one that could not be read', () => {
  let begun: number[] | null = [1, 2];
  const brought: unknown[] = [];
  const read = () => {
    if (!begun) throw new Error('no list');
    return begun.map((ID) => toMail({ ID }));
  };
  const post = new Post(read, ({ ID }) => brought.push(ID));
  vi.spyOn(console, 'error').mockImplementation(() => {});
  post.open();
  for (begun of [[1, 2], [1, 2, 3], null, [1, 2, 3, 4], [1, 2, 3, 4]]) vi.advanceTimersByTime(60_000);
  expect(brought).toEqual([3, 4]);
  post.close();
  begun = [5];
  vi.advanceTimersByTime(60_000);
  expect(brought).toEqual([3, 4]);
});
