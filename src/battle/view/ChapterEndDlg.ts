import { book } from '../../data/booking';
import { Reward } from '../../data/Reward';
import { RewardVO } from '../../data/rewards';
import type { ChapterBase } from '../../data/tables/BattleTable';
import { flies, showGains } from '../../park/home/showGain';
import { DlgBase } from '../../ui/DlgBase';
import { DlgLayer } from '../../ui/DlgLayer';
import { DlgMgr } from '../../ui/DlgMgr';
import { UIDocker } from '../../ui/UIDocker';
import { BattleMgr } from '../BattleMgr';
import { ChapterChooseDlg } from '../chapters/ChapterChooseDlg';

const secondsOfConfetti = 5;

/** A chapter is won. Its reward can only be taken, so that it is never lost. */
export class ChapterEndDlg extends DlgBase {
  private _chapterId = 0;
  private _rewards: RewardVO[] = [];

  constructor() {
    super('ChapterEndDlg', DlgLayer.Top);
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this.playParticle('12', 'effectNode', null, secondsOfConfetti);
    this.GetButton('getBtn')?.onClick(this, this._take);
  }

  override OnBgClickClose(): boolean {
    return false;
  }

  override OnClose(): void {
    BattleMgr.me.endBattle();
    if (!BattleMgr.me.openTalents()) DlgMgr.fetchDlg(ChapterChooseDlg);
  }

  setChapter({ id: chapterId, rewards }: ChapterBase): void {
    this._chapterId = chapterId;
    this._rewards = rewards.map(({ id, num }) => RewardVO.item(id, num));
    const list = this.GetList('rewardList')!;
    list.removeChildren(true);
    for (const reward of this._rewards) {
      const row = list.takeCell();
      this.SetIcon('n0', Reward.icon(reward), row);
      this.SetText('n1', describe(reward), row);
    }
  }

  private _take(): void {
    if (BattleMgr.me.chapterRewardProgress < this._chapterId) {
      const mark = () => {
        BattleMgr.me.chapterRewardProgress = this._chapterId;
      };
      showGains(book({ gain: this._rewards, mark }), this.GetList('rewardList')!.children);
    }
    this.Close();
  }
}

function describe(reward: RewardVO): string {
  return flies(reward) ? Reward.amount(reward) : `${Reward.name(reward)}X${reward.number}`;
}
