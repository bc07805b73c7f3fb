import { IdleVornGame } from './boot/IdleVornGame';
import { laya_entry } from './boot/laya_entry';

// For tests, and for whoever develops the game; a published one has no hand in it.
if (import.meta.env.DEV) {
  // Before anything else: the game looks for its host when it starts.
  const { chooseHost } = await import('./platform/standins/chooseHost');
  chooseHost();
  void import('./hand/hand').then(({ offerHand }) => offerHand());
}

laya_entry.enter(IdleVornGame);
