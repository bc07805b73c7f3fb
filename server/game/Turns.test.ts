import { once } from 'node:events';
import { type AddressInfo, connect, createServer, type Socket } from 'node:net';
import { setTimeout } from 'node:timers/promises';
import { expect, it, onTestFinished, vi } from 'vitest';
import { Turns } from './Turns';

/** Works for some milliseconds when its turn comes. */
async function work(turns: Turns, address: string, connection = {} as Socket): Promise<void> {
  await turns.wait(address, connection);
  for (const end = performance.now() + 5; performance.now() < end; );
}

it('who asks without a pause keeps up neither other addresses nor others at the same one', async () => {
  const turns = new Turns();
  const served: string[] = [];
  const ask = async (name: string, address: string, connection = {} as Socket) => {
    await work(turns, address, connection);
    served.push(name);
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

it('nobody waits for good, though there is always somebody new', async () => {
  const turns = new Turns();
  const player = {} as Socket;
  await work(turns, 'a', player);
  let isServed = false;
  const comeAnew = async () => {
    while (!isServed) await work(turns, 'a');
  };
  const crowd = Array.from({ length: 5 }, comeAnew);
  await work(turns, 'a', player);
  isServed = true;
  await Promise.all(crowd);
});

it('who asks for what takes long gets no more time than many players at one address', async () => {
  let now = 0;
  const clock = vi.spyOn(performance, 'now').mockImplementation(() => now);
  onTestFinished(() => clock.mockRestore());
  const turns = new Turns();
  const spent = { stranger: 0, school: 0 };
  const ask = async (address: keyof typeof spent, milliseconds: number) => {
    for (const connection = {} as Socket; now < 2000; spent[address] += milliseconds) {
      await turns.wait(address, connection);
      now += milliseconds;
    }
  };
  await Promise.all(Array.from({ length: 20 }, (_, i) => (i % 2 ? ask('stranger', 20) : ask('school', 1))));
  expect(spent.school / spent.stranger).toBeGreaterThan(0.7);
});

it('who stands outside comes in between two turns, not one a turn', async () => {
  const turns = new Turns();
  const guests: Socket[] = [];
  const server = createServer((guest) => {
    guests.push(guest);
    turns.welcome();
  });
  server.listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  let isOpen = true;
  let served = 0;
  const asking = Array.from({ length: 5 }, async () => {
    for (; isOpen; served += 1) await work(turns, 'a');
  });
  const crowd = Array.from({ length: 60 }, () => connect(port, '127.0.0.1'));
  while (guests.length < crowd.length) await setTimeout(1);
  expect(served).toBeLessThan(20);
  isOpen = false;
  for (const guest of [...guests, ...crowd]) guest.destroy();
  await Promise.all(asking);
  server.close();
});

it('what a connection has asked that was cut off is forgotten, and others go on', async () => {
  const turns = new Turns();
  const [gone, player] = [{} as Socket, {} as Socket];
  const served: string[] = [];
  void work(turns, 'a', gone).then(() => served.push('gone'));
  turns.forget(gone);
  await work(turns, 'b', player);
  await work(turns, 'b', player);
  expect(served).toEqual([]);
});

it('who asks a slow database much keeps nobody from it, also when it breaks down', async () => {
  const turns = new Turns();
  let last = Promise.resolve();
  const question = () => {
    last = last.then(() => setTimeout(2));
    return last;
  };
  const served: string[] = [];
  const ask = async (name: string, what: () => Promise<void>) => {
    const connection = {} as Socket;
    await turns.wait(name, connection);
    await turns.ask(what, name, connection);
    served.push(name);
  };
  const broken = Array.from({ length: 20 }, () => ask('stranger', () => Promise.reject(new Error('no database'))));
  expect((await Promise.allSettled(broken)).every(({ status }) => status === 'rejected')).toBe(true);
  await setTimeout(1);
  const next = turns.wait('others', {} as Socket);
  const askers = Array.from({ length: 8 }, () =>
    turns.ask(async () => void (await setTimeout(20)), 'others', {} as Socket),
  );
  await Promise.all([next, ...askers]);
  const crowd = Array.from({ length: 100 }, () => ask('stranger', question));
  await setTimeout(10);
  await ask('player', question);
  expect(served.indexOf('player')).toBeLessThan(30);
  await Promise.all(crowd);
});
