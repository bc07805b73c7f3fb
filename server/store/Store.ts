import { andThen, type Later } from './later';

/** Where the server remembers things: texts by name. Several servers may share one. */
export interface Store {
  /** The texts of these names; undefined where there is none. */
  read(names: string[]): Later<(string | undefined)[]>;
  /** Puts a text in the place of the one that was read. False, and nothing changes, when another stands there by now. */
  replace(name: string, before: string | undefined, after: string): Later<boolean>;
  /** Sends a short text to all servers that share the store, this one too. Who can't be reached now never gets it. */
  tell(message: string): void;
  hear(listener: (message: string) => void): void;
  close(): Later<void>;
}

/** Changes a text, and begins anew when somebody else has changed it meanwhile. What stays the same isn't written. */
export function change(store: Store, name: string, work: (text: string | undefined) => string): Later<void> {
  return andThen(store.read([name]), ([before]) => {
    const after = work(before);
    if (after === before) return;
    return andThen(store.replace(name, before, after), (isDone) => (isDone ? undefined : change(store, name, work)));
  });
}
