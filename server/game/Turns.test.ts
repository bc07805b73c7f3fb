import type { Socket } from 'node:net';
import { setTimeout } from 'node:timers/promises';
import { expect, it } from 'vitest';
import { Turns } from './Turns';

it('who asks without a pause keeps up neither other addresses nor others at the same one', async () => {
  const turns = new Turns();
  const served: string[] = [];
  const ask = async (name: string, address: string, connection = {} as Socket) => {
    await turns.wait(address, connection);
    served.push(name);
    for (const end = performance.now() + 5; performance.now() < end; );
  };
  const crowd = Array.from({ length: 5 }, () => ({}) as Socket);
  const flood = () => crowd.map((connection) => ask('flood', 'a', connection));
  await Promise.all(flood());
  const before = served.length;
  const all = [...flood(), ...flood()];
  await setTimeout(1);
  await Promise.all([ask('neighbour', 'a'), ask('elsewhere', 'b')]);
  expect(served.slice(before).filter((name) => name !== 'flood')).toEqual(['elsewhere', 'neighbour']);
  expect(served.length - before, 'they wait for whoever has begun').toBeLessThan(6);
  await Promise.all(all);
});
