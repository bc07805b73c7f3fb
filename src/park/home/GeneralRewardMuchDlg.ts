import type { Receipt } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { Reward } from '../../data/Reward';
import { RewardType, type RewardVO } from '../../data/rewards';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import type { GObject } from '../../kit/GObject';
import { DlgBase } from '../../ui/DlgBase';
import { UIDocker } from '../../ui/UIDocker';
import { flies, showGain } from './showGain';

/** Books what is shown, and answers what came of it. */
type Claim = () => Receipt;

/**
 * Shows many rewards. The player takes them with a button; whoever closes the popup without it leaves them where they come
 * from.
 */
export class GeneralRewardMuchDlg extends DlgBase {
  private _rows: GObject[] = [];
  /** What the button does; nothing once it was pressed. */
  private _claim: Claim | null = null;

  constructor() {
    super('GeneralRewardMuchDlg');
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this.GetButton('btn')?.onClick(this, () => {
      this._take();
      this.Close();
    });
  }

  /** Without a `claim` the player has them already, and there is no button. */
  fillData(rewards: readonly RewardVO[], title: string, claim: Claim | null = null): void {
    // What is still shown here is given first. That may have shown something else.
    while (this._claim) this._take();
    this.SetText('title', title);
    const pages = this.rootComponent.getController('ctrl');
    if (pages) pages.pageName = claim ? 'notShow' : 'showOnly';
    const list = this.GetList('list')!;
    list.removeChildren(true);
    this._rows = rewards.map((reward) => {
      const row = list.takeCell();
      this.SetIcon('icon', Reward.icon(reward), row);
      this.SetText('title', textOf(reward), row);
      return row;
    });
    this._claim = claim;
  }

  private _take(): void {
    const claim = this._claim;
    this._claim = null;
    const rows = this._rows;
    for (const gain of claim?.() ?? []) {
      const row = rows[gain.place];
      showGain(gain, row, Cfg.ItemFlyCfg.Fly.effect1);
      if (!flies(gain)) this._fade(row);
    }
  }

  /** What doesn't fly rises out of its cell. */
  private _fade(row: GObject): void {
    const icon = this.GetUIChild('icon', row);
    const title = this.GetUIChild('title', row);
    if (icon) this.tweenTo(icon, { y: -50, alpha: 0 }, 0.5);
    if (title) this.tweenTo(title, { alpha: 0 }, 0.2);
  }
}

function textOf(reward: RewardVO): string {
  const isRelic = reward.type === RewardType.Item && ItemBag.IsCollection(reward.id);
  const amount = Reward.amount(reward);
  return isRelic || reward.type === RewardType.Vorn ? ttt('{0}X{1}', Reward.name(reward), amount) : amount;
}
