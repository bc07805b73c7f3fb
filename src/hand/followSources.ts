import { type NewValue, worldNews } from '../../world/format/newValues';
import { takeValues } from './takeValues';
import { goTo, watchPlayer, whereabouts } from './whereabouts';

/** Where the player was when the page loaded anew. */
const key = 'whereabouts';
const keepPlace = () => sessionStorage.setItem(key, JSON.stringify(whereabouts()));

/** The running game shows what is saved in its sources, and whoever looks at it stays where he is. */
export function followSources(): void {
  const hot = import.meta.hot;
  if (!hot) return;
  let shown = Promise.resolve(true);
  hot.on(worldNews.values, (values: NewValue[]) => {
    shown = shown.then(async (before) => {
      try {
        return (await takeValues(values)) && before;
      } catch (error) {
        console.error(error);
        return false;
      }
    });
  });
  hot.on(worldNews.made, async () => {
    document.querySelector('vite-error-overlay')?.remove();
    if (await shown) return;
    keepPlace();
    location.reload();
  });
  hot.on('vite:beforeFullReload', keepPlace);
  const place = sessionStorage.getItem(key);
  sessionStorage.setItem(key, '');
  watchPlayer();
  if (place) void goTo(JSON.parse(place));
}
