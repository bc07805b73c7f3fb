import { availableParallelism } from 'node:os';
import { Worker } from 'node:worker_threads';

interface Task {
  call: { module: string; name: string; args: unknown[] };
  done: (answer: never) => void;
  failed: (error: unknown) => void;
}

/** The pictures take their share of the cores, and so does this thread. */
const most = Math.max(1, Math.min(6, availableParallelism() - 2));
const waiting: Task[] = [];
let running = 0;

/**
 * Calls an exported function of a module in another thread. Arguments and answer are copied, and the module is loaded anew
 * there: for long work that needs little else.
 */
export function elsewhere<Answer>(module: string, name: string, ...args: unknown[]): Promise<Answer> {
  return new Promise((done, failed) => {
    waiting.push({ call: { module, name, args }, done, failed });
    if (running < most) startThread();
  });
}

/** It takes one task after the other, and ends when there are no more. */
function startThread(): void {
  const thread = new Worker(new URL('./thread.mjs', import.meta.url));
  let task: Task | undefined;
  const next = () => {
    task = waiting.shift();
    if (task) thread.postMessage(task.call);
    else void thread.terminate();
  };
  thread.on('message', ({ answer, error }) => {
    if (error) task?.failed(error);
    else task?.done(answer as never);
    next();
  });
  thread.on('error', (error) => task?.failed(error));
  thread.on('exit', () => {
    running -= 1;
    if (waiting.length) startThread();
  });
  running += 1;
  next();
}
