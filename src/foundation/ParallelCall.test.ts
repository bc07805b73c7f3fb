import { afterEach, describe, expect, it, vi } from 'vitest';
import { Framework } from './Framework';
import { Apc } from './ferrun/Apc';
import { ParallelCall } from './ParallelCall';

describe('ParallelCall', () => {
  afterEach(() => vi.restoreAllMocks());

  it('starts every step, tells of each end and once of the last', () => {
    vi.spyOn(console, 'log').mockImplementation(() => {});
    const log: string[] = [];
    let finish!: () => void;
    const call = new ParallelCall()
      .add('at once', (done) => done())
      .add('later', (done) => {
        finish = done;
      })
      .add('too', (done) => done());
    call.do(
      (item) => log.push(item.name),
      () => log.push('all'),
    );
    expect([log, call.randomRunningName]).toEqual([['at once', 'too'], 'later']);
    finish();
    finish();
    expect([log, call.randomRunningName]).toEqual([['at once', 'too', 'later', 'all'], '']);
  });
});

describe('Framework', () => {
  it('lets each stage wait for the one before', () => {
    const log: string[] = [];
    let finish!: () => void;
    const framework = new Framework();
    for (const name of ['a', 'b', 'c', 'd']) {
      framework.addLogic({
        onInit: () => {
          log.push(name);
          return name === 'b' ? Apc.process((done) => (finish = done)) : undefined;
        },
        onDestroy: () => undefined,
        onSwitchStage: () => {},
      });
    }
    framework.init().then(() => log.push('ready'));
    expect(log).toEqual(['a', 'b']);
    finish();
    expect(log).toEqual(['a', 'b', 'c', 'd', 'ready']);
  });
});
