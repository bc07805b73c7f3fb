import type { Promise5T } from '../foundation/Promise5';
import { Slot } from '../foundation/Slot';
import type { WebParams, WebReqItem } from './WebReqItem';

export { type Notices, noticeSlot } from '../foundation/notices';

/** The game's server, and the player's data there. */
export interface GameServer {
  /** Answers once with the request, whether it succeeded or not. */
  rpc(path: { api: string; post: boolean }, pars: WebParams): Promise5T<WebReqItem>;
  getValue(key: string, fallback: unknown): unknown;
  setValue(key: string, value: unknown): void;
}

export const gameServerSlot = new Slot<GameServer>('game server', {
  getValue: (_, fallback) => fallback,
  setValue: () => {},
});

export interface PlayerIdentity {
  /** The server's id of the player; null until the server has told it. */
  mid(): unknown;
}

export const playerSlot = new Slot<PlayerIdentity>('player', { mid: () => null });
