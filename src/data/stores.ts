import type { IStorage } from '../link/store/IStorage';

/** Where the records keep what they know. */
export const stores = {} as {
  remote: IStorage;
  today: IStorage;
};
