import pg from 'pg';
import { openStore } from './openStore';
import type { Store } from './Store';

/** A database in which tests may do what they like. Without it, only files are tested. */
const database = process.env.TEST_DATABASE_URL;

interface Kind {
  where: string;
  /** For whoever opens the store in a process of its own. */
  DATABASE_URL?: string;
  /** Makes it empty. */
  prepare?(): Promise<void>;
  open(folder: string): Store;
}

/** Every place where players may lie. Tests that run at the same time need names of their own. */
export function storeKinds(name: string): Kind[] {
  const files: Kind = { where: 'files', open: openStore };
  if (!database) return [files];
  const url = new URL(database);
  url.searchParams.set('options', `-c search_path=${name}`);
  const DATABASE_URL = url.href;
  return [
    files,
    {
      where: 'a database',
      DATABASE_URL,
      async prepare() {
        const client = new pg.Client(database);
        await client.connect();
        await client.query(`drop schema if exists ${name} cascade; create schema ${name}`);
        await client.end();
      },
      open: (folder) => openStore(folder, DATABASE_URL),
    },
  ];
}
