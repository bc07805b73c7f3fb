import type { IncomingMessage } from 'node:http';
import { expect, it, vi } from 'vitest';
import { FileStore } from '../store/FileStore';
import { Allowance } from './Allowance';

const aThird = 'x'.repeat(17 * 1024 * 1024);

it('lets the data of an address grow by so much an hour, whatever else they become', () => {
  vi.useFakeTimers();
  const told = vi.spyOn(console, 'error').mockImplementation(() => {});
  const store = new FileStore('');
  vi.spyOn(store, 'replace').mockReturnValue(true);
  const allowance = new Allowance(['10.0.0.5']);
  const write = (peer: string, forwarded = '', before?: string) => {
    const socket = { remoteAddress: peer };
    const request = { socket, connection: socket, headers: { 'x-forwarded-for': forwarded } };
    return () => allowance.limit(store, request as unknown as IncomingMessage).replace('a', before, aThird);
  };
  for (let i = 0; i < 2; i += 1) expect(write('192.0.2.1')()).toBe(true);
  // Whatever a stranger says of other addresses.
  expect(write('192.0.2.1', '192.0.2.2')).toThrow('tooMuch');
  expect(write('127.0.0.1', '192.0.2.2, 192.0.2.1')).toThrow('tooMuch');
  expect(write('::ffff:10.0.0.5', '192.0.2.1')).toThrow('tooMuch');
  expect(told.mock.calls.flat().filter((text) => text.includes('192.0.2.1 has added all'))).toHaveLength(1);
  expect(write('192.0.2.1', '', aThird)()).toBe(true);
  expect(write('127.0.0.1', '192.0.2.2')()).toBe(true);
  for (const host of ['1', 'ab']) expect(write(`2001:db8:1:2::${host}`)()).toBe(true);
  expect(write('2001:db8:1:2:3:4:5:6')).toThrow('tooMuch');
  // It was known when it came.
  const socket = { remoteAddress: '192.0.2.1' as string | undefined };
  const leaving = { socket, connection: socket, headers: {} } as unknown as IncomingMessage;
  allowance.addressOf(leaving);
  socket.remoteAddress = undefined;
  expect(() => allowance.limit(store, leaving).replace('a', undefined, aThird)).toThrow('tooMuch');
  const log = vi.fn();
  const stranger = { socket: { remoteAddress: '192.0.2.1' }, headers: {} } as unknown as IncomingMessage;
  expect(() => allowance.limitLog(log, stranger)(aThird)).toThrow('tooMuch');
  vi.advanceTimersByTime(3_600_000);
  allowance.limitLog(log, stranger)('a line');
  expect(log).toHaveBeenCalledExactlyOnceWith('a line');
  expect(write('192.0.2.1')()).toBe(true);
  vi.useRealTimers();
});
