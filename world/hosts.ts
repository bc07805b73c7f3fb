/** What a mini-game host's console gives out for a game. Left empty, the host shows none of these ads. */
interface Entry {
  /** The game's number. */
  app: string;
  /** Units of its ads. */
  video: string;
  banner: string;
  interstitial: string;
}

/**
 * Whoever publishes the game at mini-game hosts enters it here; `npm run build` does the rest. An entry looks like this:
 *
 *     wx: { app: 'wx0123456789abcdef', video: 'adunit-0123456789abcdef', banner: 'adunit-…', interstitial: 'adunit-…' }
 */
export const hosts: Record<'wx' | 'qq' | 'tt', Entry> = {
  wx: { app: '', video: '', banner: '', interstitial: '' },
  qq: { app: '', video: '', banner: '', interstitial: '' },
  tt: { app: '', video: '', banner: '', interstitial: '' },
};

/** The game's server for them, such as "https://vorn.example.com/": the hosts take no address without a certificate. */
export const server = '';
