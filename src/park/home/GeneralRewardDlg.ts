import type { Gain, Receipt } from '../../data/booking';
import { Reward } from '../../data/Reward';
import { RewardType } from '../../data/rewards';
import { ttt } from '../../foundation/text';
import type { GObject } from '../../kit/GObject';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { UIDocker } from '../../ui/UIDocker';
import { flies, showGain } from './showGain';

type RewardEnded = (() => void) | null;
/** How a row shows its reward; nothing where no table knows it. */
type Look = { icon: string; desc: string } | null;

const secondsToRead = 2;
/** They would hide the vorn that has just come. */
const overThePark = ['KnockEggDlg', 'SevenDayLoginDlg'];

/** Shows what was booked for the player. It counts after a tap or two seconds, and in any case before the popup goes. */
export class GeneralRewardDlg extends DlgBase {
  /** What has yet to count, with the row that shows it. */
  private _due: { gain: Gain; row: GObject }[] = [];
  private _callback: RewardEnded = null;
  private _timer: number | null = null;

  constructor() {
    super('GeneralRewardDlg');
  }

  /** `callback` runs when the popup has closed. */
  static show(receipt: Receipt, title?: string | null, callback?: RewardEnded): void {
    DlgMgr.fetchDlg(GeneralRewardDlg, (dlg) => {
      const rows = dlg._fill(title, callback, receipt.map(lookOf));
      dlg._due = receipt.map((gain, i) => ({ gain, row: rows[i] }));
    });
  }

  /** Shows pictures and numbers only. */
  static showRewardNotItem(
    rewards: readonly { id?: number; num: number; icon: string }[],
    title?: string | null,
    callback?: RewardEnded,
  ): void {
    DlgMgr.fetchDlg(GeneralRewardDlg, (dlg) => {
      dlg._fill(
        title,
        callback,
        rewards.map(({ icon, num }) => ({ icon, desc: ttt('x{0}', num) })),
      );
    });
  }

  override OnGetBGAlpha(): number {
    return 0.8;
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this.leaveBy(this.GetUIChild('mask'), this.Close);
  }

  override Close(): void {
    this._timer = this.clearTimer(this._timer);
    this._credit();
    super.Close();
  }

  override OnClose(): void {
    this._tellEnd();
  }

  private _fill(title: string | null | undefined, callback: RewardEnded | undefined, looks: Look[]): GObject[] {
    // What is still shown here counts first. Its callback may have shown something else.
    while (this._due.length || this._callback) {
      this._credit();
      this._tellEnd();
    }
    this._callback = callback ?? null;
    this.SetText('title', title || ttt('恭喜获得'));
    this.whenSeen(() => {
      this.clearTimer(this._timer);
      this._timer = this.addDelayTimer(secondsToRead, this.Close);
    });
    const list = this.GetList('list')!;
    list.returnAll();
    return looks.map((look) => {
      const row = list.takeCell();
      if (look) {
        this.SetIcon('icon', look.icon, row);
        this.SetText('desc', look.desc, row);
      }
      return row;
    });
  }

  private _credit(): void {
    const due = this._due;
    this._due = [];
    for (const { gain, row } of due) {
      showGain(gain, row);
      if (gain.type === RewardType.Vorn && !gain.isFromPack) closeAll(overThePark);
    }
  }

  private _tellEnd(): void {
    const callback = this._callback;
    this._callback = null;
    callback?.();
  }
}

function closeAll(names: string[]): void {
  DlgMgr.traverse((dlg) => {
    if (names.includes(dlg.dlgName)) dlg.Close();
  });
}

function lookOf(gain: Gain): Look {
  const icon = Reward.largeIcon(gain);
  if (!icon) return null;
  if (flies(gain)) return { icon, desc: `X${Reward.amount(gain)}` };
  const name = Reward.name(gain);
  return { icon, desc: gain.number > 1 ? `${name}X${gain.number}` : name };
}
