import { Slot } from './Slot';

/** The game's own boxes and tips, for floors that draw none. */
export interface Notices {
  /** Anything but the confirm button is a no. Without texts the box has its usual ones. */
  askYesNo(
    message: string,
    title: string | null,
    confirmText: string | null,
    done: (confirmed: boolean) => void,
    cancelText?: string | null,
  ): void;
  /** A box with one button; `done` comes when that is pressed. */
  askOK(message: string, done: () => void): void;
  infoTip(text: string): void;
  errorTip(text: string): void;
  /** A line without frame and icon. */
  littleTip(text: string): void;
}

export const noticeSlot = new Slot<Notices>('notices', {
  askYesNo: (_message, _title, _confirmText, done) => done(false),
  askOK: () => {},
  infoTip: () => {},
  errorTip: () => {},
  littleTip: () => {},
});
