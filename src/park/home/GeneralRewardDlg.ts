import { ItemBag } from '../../data/items/ItemBag';
import { Reward } from '../../data/Reward';
import { RewardType, type RewardVO } from '../../data/rewards';
import { TableServer } from '../../data/tables/TableServer';
import { ttt } from '../../foundation/text';
import type { GObject } from '../../kit/GObject';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { UIDocker } from '../../ui/UIDocker';
import { BigIntegerVorn } from '../../ui/widgets/BigIntegerVorn';
import { countOf, grantReward, isCoins } from './grantReward';
import { PendingCredits } from './PendingCredits';

type RewardEnded = (() => void) | null;
/** How a row shows its reward; nothing where no table knows it. */
type Look = { icon: string; desc: string } | null;

const secondsToRead = 2;
/** They would hide the vorn that has just come. */
const overThePark = ['KnockEggDlg', 'SevenDayLoginDlg'];

/** Shows rewards and gives them to the player: after a tap or two seconds, and in any case before it goes. */
export class GeneralRewardDlg extends DlgBase {
  /** What is still to be given, with its note and the row that shows it. */
  private _rwds: { reward: RewardVO; note: string; row: GObject }[] = [];
  private _callback: RewardEnded = null;
  private _timer: number | null = null;

  constructor() {
    super('GeneralRewardDlg');
  }

  /** With `justShow` the player has them already. `callback` runs when the popup has closed. */
  static show(rewards: readonly RewardVO[], title?: string | null, callback?: RewardEnded, justShow = false): void {
    const notes = justShow ? [] : rewards.map((reward) => PendingCredits.noteReward(reward));
    DlgMgr.fetchDlg(GeneralRewardDlg, (dlg) => {
      const rows = dlg._fill(title, callback, rewards.map(lookOf));
      dlg._rwds = notes.map((note, i) => ({ reward: rewards[i], note, row: rows[i] }));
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
    this.GetUIChild('mask')?.onClick(this, this.Close);
  }

  override Close(): void {
    this._timer = this.clearTimer(this._timer);
    this._grant();
    super.Close();
  }

  override OnClose(): void {
    this._tellEnd();
  }

  private _fill(title: string | null | undefined, callback: RewardEnded | undefined, looks: Look[]): GObject[] {
    // What is still shown here is given first. Its callback may have shown something else.
    while (this._rwds.length || this._callback) {
      this._grant();
      this._tellEnd();
    }
    this._callback = callback ?? null;
    this.SetText('title', title || ttt('恭喜获得'));
    this.clearTimer(this._timer);
    this._timer = this.addDelayTimer(secondsToRead, this.Close);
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

  private _grant(): void {
    const rwds = this._rwds;
    this._rwds = [];
    for (const { reward, note, row } of rwds) {
      PendingCredits.take(note);
      grantReward(reward, row);
      if (reward.type === RewardType.Vorn) closeAll(overThePark);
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

function lookOf(reward: RewardVO): Look {
  const { id, number: num, type } = reward;
  const icon = Reward.icon(reward);
  if (type === RewardType.Item) {
    const { name, cfg } = ItemBag.me.fetchItemBase(id);
    let desc = timesName(name, num);
    if (isCoins(reward)) desc = `X${BigIntegerVorn.formatCoin(countOf(reward))}`;
    else if (id === ItemBag.DiamondId) desc = `X${num}`;
    return { icon: cfg.icon2 ?? icon, desc };
  }
  if (!icon) return null;
  const { vornTable } = TableServer;
  const vorn = type === RewardType.Fossil ? vornTable.getVornByFossilID(id) : vornTable.getVorn(id);
  const name = `${vorn?.name ?? ''}${type === RewardType.Fossil ? ttt('化石') : ''}`;
  return { icon, desc: timesName(name, num) };
}

function timesName(name: string, num: number): string {
  return num > 1 ? `${name}X${num}` : name;
}
