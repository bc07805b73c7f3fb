import { book, credit, type Gain, type Receipt } from '../../data/booking';
import { Reward } from '../../data/Reward';
import { RewardType, RewardVO } from '../../data/rewards';
import { TableServer } from '../../data/tables/TableServer';
import { Cfg } from '../../foundation/Cfg';
import type { GObject } from '../../kit/GObject';
import { ItemFly } from '../../park/home/ItemFly';
import { middleOf } from '../../park/home/middleOf';
import { flies } from '../../park/home/showGain';
import { TopDlg } from '../../park/home/TopDlg';
import { SoundMgr } from '../../platform/SoundMgr';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { UIDocker } from '../../ui/UIDocker';
import { BattleMgr } from '../BattleMgr';
import { BattleDlg } from './BattleDlg';
import { drawFossil } from './drawFossil';

/** The result counts at once, but would hide how the winners cheer. */
const cheer = { out_delay: 0.5 };

/** How a fight has ended. Once this is closed, the field is made ready for the next fight. */
export class LevelEndDlg extends DlgBase {
  private _receipt: Receipt = [];
  private _goOn: (() => void) | null = null;

  constructor() {
    super('LevelEndDlg');
  }

  override OnInit(): void {
    this.GetButton('backBtn')?.onClick(this, this.Close);
    this.GetButton('getBtn')?.onClick(this, this._take);
  }

  override OnBgClickClose(): boolean {
    return false;
  }

  override OnClose(): void {
    credit(this._receipt);
    const goOn = this._goOn;
    this._goOn = null;
    goOn?.();
  }

  /** The result counts now, with its prize, while the progress still points at the level that was fought. */
  setBattleResult(isWin: boolean, save: () => void, close: () => void): void {
    this._goOn = close;
    const { Bubble, Fade } = UIDocker.Dock;
    if (isWin) this.dock({ ...Bubble, ...cheer }, { ...Fade, ...cheer });
    else this.dock(Bubble);
    SoundMgr.playSound(isWin ? Cfg.SoundCfg.battleWin : Cfg.SoundCfg.battleLose);
    this.rootComponent.getController('state')!.page = isWin ? 1 : 0;
    const gain = isWin ? drawRewards() : [];
    this._showRewards(gain);
    this._receipt = book({ gain, mark: save });
  }

  private _showRewards(rewards: readonly RewardVO[]): void {
    const list = this.GetList('rewardList')!;
    list.removeChildren(true);
    for (const reward of rewards) {
      const row = list.takeCell();
      this.SetIcon('n0', Reward.icon(reward), row);
      this.SetText('n1', describe(reward), row);
    }
  }

  private _take(): void {
    // The icons fly over everything else.
    const sky = DlgMgr.getDlg(TopDlg);
    if (!sky) return;
    const receipt = this._receipt;
    this._receipt = [];
    for (const gain of receipt) {
      const row = this.GetUIChildAt(gain.place, 'rewardList')!;
      const target = this._counterOf(gain);
      if (target) this._fly(gain, row, target, sky);
      else gain.credit();
    }
    this.Close();
  }

  /** Where the battle screen counts it, if it does. */
  private _counterOf(reward: RewardVO): GObject | undefined {
    const field = DlgMgr.getDlg(BattleDlg);
    if (Reward.isCoins(reward)) return field?.moneyItem;
    return Reward.isDiamonds(reward) ? field?.diamondItem : undefined;
  }

  private _fly(gain: Gain, row: GObject, target: GObject, { rootComponent: sky }: TopDlg): void {
    const [from, to] = [row, this.GetUIChild('icon', target) ?? target].map((object) => {
      const { x, y } = middleOf(object);
      return sky.globalToLocal(x, y);
    });
    ItemFly.flyGain(gain, from, { parent: sky, to });
  }
}

function drawRewards(): RewardVO[] {
  const { chapter, levelProgress, firstRewardProgress } = BattleMgr.me;
  const level = TableServer.battleTable.getLevelByID(chapter.levels[levelProgress]);
  const isFirst = levelProgress >= firstRewardProgress;
  const rewards = (isFirst ? level.firstRewards : level.rewards).map(({ id, num }) => RewardVO.item(id, num));
  const fossil = isFirst ? undefined : drawFossil(level.fossilProbArr);
  return fossil ? [...rewards, new RewardVO(fossil, 1, RewardType.Fossil)] : rewards;
}

function describe(reward: RewardVO): string {
  if (reward.type === RewardType.Fossil) return Reward.name(reward);
  if (flies(reward)) return String(Reward.count(reward));
  return `${Reward.name(reward)}X${reward.number}`;
}
