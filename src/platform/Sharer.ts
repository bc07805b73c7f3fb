import { Promise5T2 } from '../foundation/Promise5';
import { format_string } from '../foundation/text';

/** A card that the player sends to friends. */
export interface ShareInfo {
  msg: string;
  imgUrl: string;
  /** Travels with the card and comes back with whoever taps it. */
  userData?: Record<string, unknown> | null;
  /** Pays whatever becomes of the card. */
  reward?: boolean;
}

export interface ShareResult {
  /** Groups that got the card; `Sharer.simulateShareTicket` when the game itself decided. */
  shareTickets?: string[];
  /** Seconds that the player was away. */
  shareDur?: number;
  simulate?: boolean;
  /** The player has watched a video in place of sharing. */
  isAdv?: boolean;
}

/** Sends share cards. Without a host that can, every share succeeds at once. */
export class Sharer {
  static readonly simulateShareTicket = 'simulate';

  /** The text that carries a record through a link. */
  static obj2url(param: Record<string, unknown>): string {
    return Object.entries(param)
      .map(([name, value]) => format_string('{0}={1}', name, value))
      .join('&');
  }

  /** Answers with success and what is known of it. */
  do(_info: ShareInfo): Promise5T2<boolean, ShareResult | undefined> {
    console.log('平台未实现分享接口');
    return new Promise5T2((resolve) => resolve(true, undefined));
  }

  /** The card for players who share from the host's own menu. */
  setInfoGetter(_getter: () => ShareInfo): void {
    console.log('平台未实现setInfoGetter接口');
  }
}
