import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { xlaya } from './xlaya';

describe('xlaya', () => {
  let lines: string[];
  const toConsole = vi.spyOn(console, 'error');

  const fail = (): void => {
    throw Object.assign(new Error('x'), { stack: 'a\nb\r\nc' });
  };

  beforeEach(() => {
    lines = [];
    toConsole.mockReset().mockImplementation(() => {});
    xlaya.write_error = (line) => lines.push(line);
  });

  afterEach(() => {
    xlaya.isTest = false;
    xlaya.write_error = null;
    vi.useRealTimers();
  });

  it('reports an exception as one line and lets the caller go on', () => {
    xlaya.execute('Dlg._Init', fail);
    expect(lines).toEqual(['[0.0.0] [G_ERR] Dlg._Init a ->b -> ->c']);
    xlaya.error();
    expect([lines.length, toConsole.mock.calls.length]).toEqual([1, 0]);
  });

  it('lets exceptions through in test mode, and writes to the console only', () => {
    xlaya.isTest = true;
    expect(() => xlaya.execute('here', fail)).toThrow('x');
    xlaya.error('two', 2);
    expect([lines, toConsole.mock.calls]).toEqual([[], [['two', 2]]]);
  });

  it('survives a broken sink', () => {
    xlaya.write_error = fail;
    xlaya.execute('here', fail);
    expect(toConsole.mock.calls[0].slice(0, 2)).toEqual(['[G_ERR]', 'here']);
  });

  it('guards the timers of the host', () => {
    vi.useFakeTimers();
    const call = vi.fn(fail);
    const interval = xlaya.setInterval(call, 10, 'a');
    xlaya.setTimeout(null, 5);
    vi.advanceTimersByTime(25);
    xlaya.clearTimeout(interval);
    vi.advanceTimersByTime(25);
    expect(call.mock.calls).toEqual([['a'], ['a']]);
    expect(lines[0]).toMatch('[G_ERR] interval a');
  });
});
