import { resolve } from 'node:path';
import { DatabaseStore } from './DatabaseStore';
import { FileStore } from './FileStore';
import type { Store } from './Store';

/** Where the settings want the players: in the folder DATA, or in the database DATABASE_URL, which takes over the folder's. */
export function openStore({ DATA, DATABASE_URL } = process.env): Store {
  const files = new FileStore(DATA ?? resolve(import.meta.dirname, '../../.data'));
  return DATABASE_URL ? new DatabaseStore(DATABASE_URL, files) : files;
}
