import { ItemBag } from '../../data/items/ItemBag';
import { Reward } from '../../data/Reward';
import { RewardType, type RewardVO } from '../../data/rewards';
import { TableServer } from '../../data/tables/TableServer';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import type { GObject } from '../../kit/GObject';
import { DlgBase } from '../../ui/DlgBase';
import { UIDocker } from '../../ui/UIDocker';
import { BigIntegerVorn } from '../../ui/widgets/BigIntegerVorn';
import { countOf, grantReward, isCoins } from './grantReward';

/**
 * Shows many rewards. The player takes them with a button; whoever closes the popup without it leaves them where they come
 * from.
 */
export class GeneralRewardMuchDlg extends DlgBase {
  /** What the button gives, with the row that shows it; nothing once it was pressed. */
  private _rwds: { reward: RewardVO; row: GObject }[] | null = null;
  private _rewardGotCallback: (() => void) | null = null;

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

  /** With `showOnly` the player has them already, and there is no button. `callback` runs before they are given. */
  fillData(rewards: readonly RewardVO[], title: string, showOnly: boolean, callback?: (() => void) | null): void {
    // What is still shown here is given first. Its callback may have shown something else.
    while (this._rwds) this._take();
    this._rewardGotCallback = callback ?? null;
    this.SetText('title', title);
    const pages = this.rootComponent.getController('ctrl');
    if (pages) pages.pageName = showOnly ? 'showOnly' : 'notShow';
    const list = this.GetList('list')!;
    list.removeChildren(true);
    const rwds = rewards.map((reward) => {
      const row = list.takeCell();
      this.SetIcon('icon', Reward.icon(reward), row);
      this.SetText('title', textOf(reward), row);
      return { reward, row };
    });
    this._rwds = showOnly ? null : rwds;
  }

  private _take(): void {
    const rwds = this._rwds;
    if (!rwds) return;
    this._rwds = null;
    this._rewardGotCallback?.();
    for (const { reward, row } of rwds) {
      grantReward(reward, row, Cfg.ItemFlyCfg.Fly.effect1);
      if (!flies(reward)) this._fade(row);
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

function flies(reward: RewardVO): boolean {
  return isCoins(reward) || (reward.type === RewardType.Item && reward.id === ItemBag.DiamondId);
}

function textOf(reward: RewardVO): string {
  const { id, type } = reward;
  const num = countOf(reward);
  if (isCoins(reward)) return BigIntegerVorn.formatCoin(num);
  if (type === RewardType.Vorn) return ttt('{0}X{1}', TableServer.vornTable.getVorn(id)?.name ?? '', num);
  const isRelic = type === RewardType.Item && ItemBag.IsCollection(id);
  return isRelic ? ttt('{0}X{1}', ItemBag.me.fetchItemBase(id).name, num) : String(num);
}
