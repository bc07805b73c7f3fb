import { availableParallelism } from 'node:os';

/** Enough that no core waits. */
const most = availableParallelism() * 2;
const waiting: (() => void)[] = [];
let running = 0;

/** Works on a few pictures at a time, in the order of the calls: the pixels of all at once would fill the memory. */
export async function inTurn<Result>(task: () => Promise<Result>): Promise<Result> {
  if (running < most) running += 1;
  else await new Promise<void>((start) => waiting.push(start));
  try {
    return await task();
  } finally {
    const start = waiting.shift();
    if (start) start();
    else running -= 1;
  }
}
