/*
 * Compares chains of `Apc` steps with a plain loop that predicts the turn and the arguments of
 * each step, then pins late, repeated and remote completions by hand. Turns are a local counter
 * that the test advances itself. The frame clock is stepped only to send released nodes back to
 * the pool, which all chains share.
 */
import fc from 'fast-check';
import { describe, expect, it } from 'vitest';
import { frameClock } from '../FrameClock';
import { Apc, type ApcBase, Rpc } from './Apc';

/** What a step answers: nothing, a value, or a chain of its own that completes after so many turns. */
type Answer = { value?: number; turns?: number };

const answer: fc.Arbitrary<Answer> = fc.oneof(
  fc.constant({}),
  fc.record({ value: fc.nat(99) }),
  fc.record({ value: fc.nat(99), turns: fc.nat(3) }),
);

describe('Apc', () => {
  it('runs a chain like a list of statements that wait for each other', () => {
    const property = fc.property(
      fc.array(answer, { maxLength: 8 }),
      fc.integer({ min: 1, max: 3 }),
      (answers, wait) => {
        // Sends released nodes back to the pool, so that the next chain is made of used ones.
        frameClock.step(100);
        const expected: string[] = [];
        // The turn in which the next step runs. With a wait of 2 and answers of 4 after 3 turns,
        // then nothing, step 0 runs in turn 2 with 7 and step 1 in turn 5 with 4.
        let end = wait;
        let args: unknown[] = [7];
        for (const [step, { value, turns = 0 }] of answers.entries()) {
          expected.push(`turn ${end}: step ${step} (${args})`);
          args = value === undefined ? [] : [value];
          end += turns;
        }

        const called: string[] = [];
        const pending: { turn: number; complete: () => void }[] = [];
        let now = 0;
        const later = (value: number, turns: number): ApcBase =>
          Apc.process((complete) => {
            // With zero turns the chain is complete before `process` returns, so whatever is
            // appended to it runs at once.
            if (turns) pending.push({ turn: now + turns, complete: () => complete(value) });
            else complete(value);
          });
        let chain = later(7, wait);
        for (const [step, { value, turns }] of answers.entries()) {
          chain = chain.then((...got: unknown[]) => {
            called.push(`turn ${now}: step ${step} (${got})`);
            return turns === undefined ? value : later(value!, turns);
          });
        }
        for (now = 1; now <= end; now += 1) {
          // `filter` makes a copy, so steps may add to `pending` meanwhile; what they add is due
          // in a later turn.
          for (const due of pending.filter((each) => each.turn === now)) due.complete();
        }
        expect(called).toEqual(expected);
      },
    );
    fc.assert(property, { numRuns: 500 });
  });

  it('chains a second then on one step behind the first, and runs one that comes late at once', () => {
    const log: unknown[][] = [];
    let complete!: (...results: unknown[]) => void;
    const head = Apc.process((done) => {
      complete = done;
    });
    head.then((...got) => {
      log.push(['first', ...got]);
      return 5;
    });
    head.then((...got) => log.push(['second', ...got]));
    complete(1, 2);
    // The head has completed and has no next step left, so this one gets the head's own results,
    // not the 5.
    head.then((...got) => log.push(['late', ...got]));
    expect(log).toEqual([
      ['first', 1, 2],
      ['second', 5],
      ['late', 1, 2],
    ]);
  });

  it('ignores a completion that comes again when its node serves another chain', () => {
    const log: unknown[] = [];
    let completeFirst!: (value: string) => void;
    Apc.process((done) => {
      completeFirst = done;
    });
    completeFirst('first');
    frameClock.step(100);
    // One of these chains can take the released node from the pool. None completes by itself, so
    // an entry in the log could only come from the old completion.
    for (let i = 0; i < 50; i += 1) Apc.process(() => {}).then((value) => log.push(value));
    completeFirst('again');
    expect(log).toEqual([]);
  });

  it('hands the answer of a remote call on', () => {
    const log: unknown[] = [];
    // Answers before `process` returns, so the step runs inside `then`.
    const proxy = { process: (api: unknown, pars: unknown, done: Function) => done([api, pars], false, 'detail') };
    Rpc.processT(proxy, 'dig', { level: 1 }).then((...got) => log.push(...got));
    expect(log).toEqual([['dig', { level: 1 }], false, 'detail']);
  });
});
