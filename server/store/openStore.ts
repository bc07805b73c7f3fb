import { DatabaseStore } from './DatabaseStore';
import { FileStore } from './FileStore';
import type { Store } from './Store';

/** The players' store: a folder, or a database, which takes over the folder's when it is empty. */
export function openStore(folder: string, database?: string): Store {
  const files = new FileStore(folder);
  return database ? new DatabaseStore(database, files) : files;
}
