// What runs in each thread of threads.ts. Plain JavaScript, since nothing else runs before tsx is there.
import { parentPort } from 'node:worker_threads';
import { register } from 'tsx/esm/api';

register();
parentPort.on('message', async ({ module, name, args }) => {
  try {
    parentPort.postMessage({ answer: await (await import(module))[name](...args) });
  } catch (error) {
    parentPort.postMessage({ error });
  }
});
