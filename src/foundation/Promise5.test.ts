import { describe, expect, it } from 'vitest';
import { Promise5, Promise5T2 } from './Promise5';

describe('Promise5', () => {
  it('hands a result over inside the call that delivers, or inside then, and again with each delivery', () => {
    const log: string[] = [];
    let resolve!: (a: string, b: number) => void;
    const promise = new Promise5T2<string, number>((deliver) => {
      resolve = deliver;
      deliver('early', 1);
    });
    promise.then((a, b) => log.push(`first ${a} ${b}`));
    log.push('after then');
    promise.then((a, b) => log.push(`second ${a} ${b}`));
    resolve('late', 2);
    log.push('after delivery');
    promise.then(null);
    resolve('unheard', 3);
    promise.then((a, b) => log.push(`third ${a} ${b}`));
    expect(log).toEqual([
      'first early 1',
      'after then',
      'second early 1',
      'second late 2',
      'after delivery',
      'third unheard 3',
    ]);
  });

  it('keeps both sides apart, and an empty delivery is one', () => {
    const log: unknown[][] = [];
    const both = new Promise5((resolve, reject) => {
      reject('no');
      resolve();
    });
    both.then(
      (...values) => log.push(['resolved', ...values]),
      (...values) => log.push(['rejected', ...values]),
    );
    new Promise5().then(() => log.push(['never']));
    expect(log).toEqual([['resolved'], ['rejected', 'no']]);
  });
});
