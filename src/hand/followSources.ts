import { newValuesEvent } from '../../world/tables/newValues';
import { takeValues } from './takeValues';
import { goTo, watchPlayer, whereabouts } from './whereabouts';

/** Where the player was when the page loaded anew. */
const key = 'whereabouts';

/** While the sources of the game change, it shows what is saved, and whoever looks at it stays where he is. */
export function followSources(): void {
  const hot = import.meta.hot;
  if (!hot) return;
  hot.on(newValuesEvent, takeValues);
  hot.on('vite:beforeFullReload', () => sessionStorage.setItem(key, JSON.stringify(whereabouts())));
  const left = sessionStorage.getItem(key);
  sessionStorage.setItem(key, '');
  watchPlayer();
  if (left) void goTo(JSON.parse(left));
}
