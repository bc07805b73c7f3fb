/*
 * Measures what one frame costs when nearly every registered timer merely waits.
 */
import { bench } from 'vitest';
import { frameClock } from './FrameClock';
import { TimerServer } from './TimerServer';

// Endless loops keep the zero-interval timers due in every measured pass.
for (let i = 0; i < 10_000; i += 1) TimerServer.me.timer(i % 1000 ? 1e9 : 0, -1, null, () => {});

bench('one pass over 10,000 waiting timers, 10 of them due', () => frameClock.step(16));
