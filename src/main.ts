import { IdleVornGame } from './boot/IdleVornGame';
import { laya_entry } from './boot/laya_entry';

// For tests, and for whoever develops the game; a published one has no hand in it.
if (import.meta.env.DEV) void import('./hand/hand').then(({ offerHand }) => offerHand());

laya_entry.enter(IdleVornGame);
