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
  /** What the server calls this build, whoever plays it. */
  isTestBuild(): boolean;
  isReleaseBuild(): boolean;
  /** The host has a newer version of the game ready; the manager puts it in place. */
  offerUpdate(manager: { applyUpdate(): void }): void;
  /** The player has left the game. */
  reportHide(): void;
  /** A line for the server's log. */
  log(line: string): void;
}

export const gameServerSlot = new Slot<GameServer>('game server', {
  getValue: (_, fallback) => fallback,
  setValue: () => {},
  isTestBuild: () => false,
  isReleaseBuild: () => true,
  offerUpdate: () => {},
  reportHide: () => {},
  log: () => {},
});

export interface PlayerIdentity {
  /** The server's id of the player; null until the server has told it. */
  mid(): unknown;
  /** Empty before the login. */
  openID(): string;
  parkLevel(): number;
}

export const playerSlot = new Slot<PlayerIdentity>('player', { mid: () => null, openID: () => '', parkLevel: () => 0 });

/** Who shows the host's banners, one at a time. */
export interface BannerOwner {
  /** The present banner has failed: let go of it. */
  dropBanner(): void;
}

export const bannerOwnerSlot = new Slot<BannerOwner>('banner owner', { dropBanner: () => {} });

/** Films of the game's own, for hosts that have no videos. */
export interface Cinema {
  /** Calls back once, with whether the player has watched it to its end. */
  play(ended: (watched: boolean) => void): void;
}

export const cinemaSlot = new Slot<Cinema>('cinema');
