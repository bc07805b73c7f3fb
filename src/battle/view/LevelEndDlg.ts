import { ItemBag } from '../../data/items/ItemBag';
import { Reward } from '../../data/Reward';
import { RewardType, RewardVO } from '../../data/rewards';
import { TableServer } from '../../data/tables/TableServer';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import type { GObject } from '../../kit/GObject';
import { countOf, grantReward, isCoins } from '../../park/home/grantReward';
import { FlyItemType, ItemFly } from '../../park/home/ItemFly';
import { middleOf } from '../../park/home/middleOf';
import { TopDlg } from '../../park/home/TopDlg';
import { SoundMgr } from '../../platform/SoundMgr';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { UIDocker } from '../../ui/UIDocker';
import { BattleMgr } from '../BattleMgr';
import { BattleDlg } from './BattleDlg';
import { drawFossil } from './drawFossil';

/** How a fight has ended. Once this is closed, the result counts, and the field is made ready for the next fight. */
export class LevelEndDlg extends DlgBase {
  private _rewards: RewardVO[] = [];
  /** What is to be done when this has been closed. */
  private _steps: (() => void)[] = [];

  constructor() {
    super('LevelEndDlg');
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this.GetButton('backBtn')?.onClick(this, this.Close);
    this.GetButton('getBtn')?.onClick(this, this._take);
  }

  override OnBgClickClose(): boolean {
    return false;
  }

  override OnClose(): void {
    const steps = this._steps;
    this._steps = [];
    for (const step of steps) step();
  }

  /** While the progress still points at the level that was fought. */
  setBattleResult(isWin: boolean, save: () => void, close: () => void): void {
    this._steps = [save, close];
    SoundMgr.playSound(isWin ? Cfg.SoundCfg.battleWin : Cfg.SoundCfg.battleLose);
    this.rootComponent.getController('state')!.page = isWin ? 1 : 0;
    if (isWin) this._showRewards();
  }

  private _showRewards(): void {
    const { chapter, levelProgress, firstRewardProgress } = BattleMgr.me;
    const level = TableServer.battleTable.getLevelByID(chapter.levels[levelProgress]);
    const isFirst = levelProgress >= firstRewardProgress;
    const items = isFirst ? level.firstRewards : level.rewards;
    this._rewards = items.map(({ id, num }) => new RewardVO(id, num, RewardType.Item));
    const fossil = isFirst ? undefined : drawFossil(level.fossilProbArr);
    if (fossil) this._rewards.push(new RewardVO(fossil, 1, RewardType.Fossil));
    const list = this.GetList('rewardList')!;
    list.removeChildren(true);
    for (const reward of this._rewards) {
      const row = list.takeCell();
      this.SetIcon('n0', Reward.icon(reward), row);
      this.SetText('n1', describe(reward), row);
    }
  }

  private _take(): void {
    // The icons fly over everything else.
    const sky = DlgMgr.getDlg(TopDlg);
    if (!sky) return;
    const rewards = this._rewards;
    this._rewards = [];
    for (const [i, reward] of rewards.entries()) {
      const row = this.GetUIChildAt(i, 'rewardList')!;
      const target = this._counterOf(reward);
      if (target) this._fly(reward, row, target, sky);
      else if (reward.type === RewardType.Fossil) grantReward(reward, row);
      else ItemBag.me.addItem(reward.id, reward.number);
    }
    this.Close();
  }

  /** Where the battle screen counts it, if it does. */
  private _counterOf(reward: RewardVO): GObject | undefined {
    const field = DlgMgr.getDlg(BattleDlg);
    if (isCoins(reward)) return field?.moneyItem;
    const isDiamond = reward.type === RewardType.Item && reward.id === ItemBag.DiamondId;
    return isDiamond ? field?.diamondItem : undefined;
  }

  private _fly(reward: RewardVO, row: GObject, target: GObject, { rootComponent: sky }: TopDlg): void {
    const item = isCoins(reward) ? ItemBag.MoneyId : ItemBag.DiamondId;
    const [from, to] = [row, this.GetUIChild('icon', target) ?? target].map((object) => {
      const { x, y } = middleOf(object);
      return sky.globalToLocal(x, y);
    });
    ItemFly.createFly(FlyItemType.item, sky, item, countOf(reward), from, to);
  }
}

function describe(reward: RewardVO): string {
  const { id, number: num, type } = reward;
  if (type === RewardType.Fossil) return ttt('{0}化石', TableServer.vornTable.getVornByFossilID(id)?.name ?? '');
  if (isCoins(reward) || id === ItemBag.DiamondId) return String(countOf(reward));
  return `${ItemBag.me.fetchItemBase(id).name}X${num}`;
}
