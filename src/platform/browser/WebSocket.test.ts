/*
 * Puts a fake native socket under `WebSocket` and raises its handlers by hand, to see what reaches
 * the listeners and in which order.
 */
import { afterEach, describe, expect, it } from 'vitest';
import { type NativeSocket, network } from '../../engine/host/network';
import { WebSocket } from './WebSocket';

describe('WebSocket', () => {
  const { openSocket } = network;
  afterEach(() => {
    network.openSocket = openSocket;
  });

  it('passes events on until it is closed, which it is at once', () => {
    // Closing reports back synchronously, so a 'close' passed on to the listeners would show up in
    // `heard` before 'complete'.
    const native = { send: () => {}, close: () => native.onclose?.({} as never) } as unknown as NativeSocket;
    network.openSocket = () => native;
    const socket = new WebSocket('ws://localhost');
    const heard: unknown[] = [];
    for (const type of ['open', 'message', 'close']) socket.on(type, null, (data: unknown) => heard.push(type, data));
    native.onopen?.(1 as never);
    native.onmessage?.({ data: '{}' } as never);
    socket.close(() => heard.push('complete'));
    expect(heard).toEqual(['open', 1, 'message', '{}', 'complete']);
  });
});
