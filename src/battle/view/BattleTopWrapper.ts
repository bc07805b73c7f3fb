import { ease } from '../../engine/time/ease';
import type { Tween } from '../../engine/time/Tween';
import { TimerServer } from '../../foundation/TimerServer';
import { ttt } from '../../foundation/text';
import type { GComponent } from '../../kit/GComponent';
import { DiamondItemWrapper, MoneyItemWrapper } from '../../park/home/ItemCounter';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { BattleMgr } from '../BattleMgr';
import { ChapterChooseDlg } from '../chapters/ChapterChooseDlg';
import { Battleground } from '../fight/Battleground';
import { SoldierCamp } from '../fight/kinds';
import { BattleDlg } from './BattleDlg';
import { ChapterEndDlg } from './ChapterEndDlg';

const CupState = { won: 0, current: 1, ahead: 2 } as const;

const cupGap = 63;
const cupsMiddle = 388;
const secondsToCount = 0.5;
const secondsToChapterEnd = 0.5;
const timesACupSways = 3;
/** What shines around the cup that is fought for. */
const shine = ['n3', 'n4', 'n5'];

/** A number that a tween moves, written in whole steps. */
class Power {
  tween: Tween | null = null;
  private _shown = 0;

  constructor(private readonly _write: (text: string) => void) {}

  get shown(): number {
    return this._shown;
  }

  set shown(power: number) {
    this._shown = power;
    this._write(String(Math.ceil(power)));
  }
}

/** The strip over the field: the chapter, a cup for each of its levels, the power of both sides, coins and diamonds. */
export class BattleTopWrapper extends UIWrapperBase {
  // The chapter that began with the screen: winning its last level already leads to the next one.
  private readonly _chapter = BattleMgr.me.chapter;
  private _progress = BattleMgr.me.levelProgress;
  private readonly _powers: Record<SoldierCamp, Power> = {
    [SoldierCamp.friend]: new Power((text) => this.SetText('n10', text)),
    [SoldierCamp.enemy]: new Power((text) => this.SetText('n12', text)),
  };

  override onInit(battleground: Battleground): void {
    this.SetText('chapterId', String(this._chapter.id));
    this.addEvent(battleground, Battleground.Events.fightChange, this._countPower);
    this.wrapUI(MoneyItemWrapper, 'money');
    this.wrapUI(DiamondItemWrapper, 'diamond');
    this._buildCups();
    this._shine(true);
  }

  /** Shows how the fight has ended, and leads on from the last one. */
  setBattleResult(isWin: boolean): void {
    const cup = this._cup;
    if (isWin) {
      this._shine(false);
      this._setCup(CupState.won);
      this._progress += 1;
    }
    cup?.getTransition('lost')?.play({ times: timesACupSways });
    if (!isWin) return;
    if (this._progress < this._chapter.levelCount) {
      this._setCup(CupState.current);
      this._shine(true);
    } else {
      this._endChapter();
    }
  }

  private _endChapter(): void {
    const { id } = this._chapter;
    if (BattleMgr.me.chapterRewardProgress < id) {
      const bottom = DlgMgr.getDlg(BattleDlg)?.battleBottomComp;
      if (bottom) bottom.btnTouchable = false;
      // The reward is due even to those who leave at once.
      TimerServer.me.delay(secondsToChapterEnd, null, () => {
        DlgMgr.fetchDlg(ChapterEndDlg, (dlg) => dlg.setChapter(this._chapter));
      });
      return;
    }
    MessageTip.popLittleTip(ttt('已领取过此章节奖励'));
    BattleMgr.me.endBattle();
    if (BattleMgr.me.chapterId > id) DlgMgr.fetchDlg(ChapterChooseDlg);
  }

  private _countPower(power: number, camp: SoldierCamp): void {
    const count = this._powers[camp];
    count.tween = this.clearTween(count.tween);
    count.tween = this.tweenTo(count, { shown: power }, secondsToCount, ease.circOut);
  }

  // Cups.

  private _buildCups(): void {
    const { levelCount } = this._chapter;
    const list = this.GetList('list')!;
    list.removeChildren(true);
    for (let i = 0; i < levelCount; i += 1) {
      const cup = list.takeCell().asCom!;
      const state = i === this._progress ? CupState.current : CupState.ahead;
      cup.getController('state')!.page = i < this._progress ? CupState.won : state;
    }
    const line = this.GetUIChild('cupLine');
    if (!line) return;
    line.width = cupGap * (levelCount - 1);
    line.x = cupsMiddle - line.width / 2;
  }

  private get _cup(): GComponent | null {
    return this.GetUIChildAt(this._progress, 'list')?.asCom ?? null;
  }

  private _setCup(state: number): void {
    const pages = this._cup?.getController('state');
    if (pages) pages.page = state;
  }

  /** The cup that is fought for now. */
  private _shine(isOn: boolean): void {
    const cup = this._cup;
    const loop = cup?.getTransition('battle');
    if (isOn) {
      loop?.play({ times: -1 });
      return;
    }
    loop?.stop();
    for (const name of shine) {
      const part = cup?.getChild(name);
      if (part) part.visible = false;
    }
  }
}
