import type { ActivityCfg } from '../../../world/tables/types';
import { Slot } from '../../foundation/Slot';
import type { GObject } from '../../kit/GObject';
import type { MainDlg } from './MainDlg';

/** Opens the screens to which the home screen and the money bar lead. */
export type HomeDoors = Record<
  | 'collections'
  | 'contact'
  | 'dailyPlay'
  | 'developerPanel'
  | 'digLevels'
  | 'invite'
  | 'mail'
  | 'miniGame'
  | 'missions'
  | 'newYear'
  | 'redPacket'
  | 'revive'
  | 'settings'
  | 'sevenDays'
  | 'shop'
  | 'talents'
  | 'targets',
  () => void
>;

export const homeDoorSlot = new Slot<HomeDoors>('home doors');

export interface RedPackets {
  /** Whether there are any in this build. */
  readonly open: boolean;
  /** Missing until the server has told it. */
  readonly ticketNum: number | null | undefined;
  /** The vorns of the illustration book that have one to give. */
  readonly canGetRedPacketIds: readonly number[];
  /** Calls back when the server has answered, and not at all when it hasn't. */
  getTicketNumFromServer(callback: () => void): void;
}

export const redPacketSlot = new Slot<RedPackets>('red packets', { open: false, canGetRedPacketIds: [] });

/** The bubble with a random reward, which comes and goes by itself. */
export interface RandomRwdBubble {
  show(): void;
  hide(isInit: boolean): void;
}

/** What the player can have now and then. */
export interface Gifts {
  hasDayToClaim(): boolean;
  /** Whether the activity lets players in now. */
  checkEntryInTime(activity: ActivityCfg['newYear']): boolean;
  /** Whether the activity's items can be earned now. */
  checkActivityIntime(activity: ActivityCfg['newYear']): boolean;
  wrapRandomRwd(home: MainDlg, bubble: GObject): RandomRwdBubble;
}

export const giftSlot = new Slot<Gifts>('gifts', {
  hasDayToClaim: () => false,
  checkEntryInTime: () => false,
  checkActivityIntime: () => false,
  wrapRandomRwd: (_, bubble) => ({
    show: () => {},
    hide: () => {
      bubble.visible = false;
    },
  }),
});

/** The illustration book. */
export interface IllustrationBook {
  isLit(vornID: number): boolean;
  /** Calls with the stage point of each picture that is lit. */
  onLighten(caller: unknown, listener: (point: { x: number; y: number }) => void): void;
}

export const illustrationSlot = new Slot<IllustrationBook>('illustration book', {
  isLit: () => false,
  onLighten: () => {},
});
