import globals from 'globals';

/** There everywhere. */
const shared = ['console', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'];

/** What a script finds in a browser's global scope and not on every phone, except for the language's oldest parts. */
export const browserNames = [...Object.keys(globals.browser), 'WeakRef', 'FinalizationRegistry'].filter(
  (name) => !shared.includes(name),
);
