/*
 * Shows a battle as a strip on top, buttons below and three places for each side. After opening,
 * setBattleground must come before anything else, since it wraps these parts and listens to the
 * battleground; from then on units are put into places as they are added. The bars move away
 * before a fight and come back when it is over, and closing the screen undoes what OnInit did to
 * the music and the money bar.
 */
import { AppSetting } from '../../foundation/AppSetting';
import { Cfg } from '../../foundation/Cfg';
import { Handler } from '../../foundation/Handler';
import { ttt } from '../../foundation/text';
import type { GObject } from '../../kit/GObject';
import { MainDlg } from '../../park/home/MainDlg';
import { MoneyBarDlg } from '../../park/home/MoneyBarDlg';
import { ParkVisibleLevel } from '../../park/ParkVisibleLevel';
import { SoundMgr } from '../../platform/SoundMgr';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { BattleMgr } from '../BattleMgr';
import { Battleground } from '../fight/Battleground';
import type { BattleVorn } from '../fight/BattleVorn';
import { SoldierCamp } from '../fight/kinds';
import { fightSwitchSlot } from '../services';
import { BattleBottomWrapper } from './BattleBottomWrapper';
import { BattleTopWrapper } from './BattleTopWrapper';
import { BattleVornWrapper } from './BattleVornWrapper';

const placesOfASide = [0, 1, 2];
const placeNames: Record<SoldierCamp, string> = { [SoldierCamp.friend]: 'f_', [SoldierCamp.enemy]: 'e_' };

/** The field of a battle with its two bars. The battleground opens and closes it. */
export class BattleDlg extends DlgBase {
  private _top!: BattleTopWrapper;
  private _bottom!: BattleBottomWrapper;
  private readonly _places: Record<SoldierCamp, BattleVornWrapper[]> = {
    [SoldierCamp.friend]: [],
    [SoldierCamp.enemy]: [],
  };
  /**
   * True from the start button until the last opening animation is done, so that a second press
   * cannot begin the fight twice.
   */
  private _isStarting = false;
  /** Where the top bar stands, below the notch of some phones. */
  private _topY = 0;

  constructor() {
    super('BattleDlg');
  }

  override OnInit(): void {
    SoundMgr.pushMusic(Cfg.SoundCfg.battleBg);
    DlgMgr.hideDlg(MoneyBarDlg);
  }

  override OnClose(): void {
    // Whoever closes the screen: nobody strikes on a field that has gone.
    BattleMgr.me.endBattle();
    // Takes off the one track that OnInit pushed; the two calls have to stay paired.
    SoundMgr.popMusic();
    DlgMgr.showDlg(MoneyBarDlg);
    fightSwitchSlot.use.hide();
  }

  override onSceneState(): number {
    return ParkVisibleLevel.allHide;
  }

  override OnBgClickClose(): boolean {
    return false;
  }

  get battleBottomComp(): BattleBottomWrapper {
    return this._bottom;
  }

  // Where coins and diamonds fly to.

  get moneyItem(): GObject {
    return this.GetUIChild('money', this.GetUIChild('topPart'))!;
  }

  get diamondItem(): GObject {
    return this.GetUIChild('diamond', this.GetUIChild('topPart'))!;
  }

  setBattleground(battleground: Battleground): void {
    this._top = this.wrapUI(BattleTopWrapper, 'topPart', battleground)!;
    for (const name of ['topPart', 'n24']) {
      const part = this.GetUIChild(name);
      if (part) this.adaptFringe(part);
    }
    // Read only after adaptFringe has dealt with the strip, because _moveTopPart later writes this
    // height into the motion.
    this._topY = this._top.y;
    this._bottom = this.wrapUI(BattleBottomWrapper, 'bottomPart', battleground)!;
    // Places are pushed in rising order, so the index in the list is the position on the field
    // that _addSoldier looks up.
    for (const index of placesOfASide) {
      for (const camp of [SoldierCamp.friend, SoldierCamp.enemy]) {
        // Names count from 1: the first friend stands in 'f_1', the third enemy in 'e_3'.
        const name = `${placeNames[camp]}${index + 1}`;
        this._places[camp].push(this.wrapUI(BattleVornWrapper, name, camp, battleground, index)!);
      }
    }
    this.addEvent(battleground, Battleground.Events.soldierAdd, this._addSoldier);
    this.addEvent(battleground, Battleground.Events.battleOver, this._bringBack);
    this.addEvent(battleground, Battleground.Events.battleClear, (isWin: boolean) => this._top.setBattleResult(isWin));
    if (AppSetting.isTest && DlgMgr.getDlg(MainDlg)?.getGMBtnVis()) fightSwitchSlot.use.show(battleground);
  }

  /** Announces the fight, and calls back when it may begin. */
  playStartAnim(callback: () => void): void {
    // The callback of a refused call is dropped, not kept for later.
    if (this._isStarting) return;
    this._isStarting = true;
    const { chapterId, levelProgress } = BattleMgr.me;
    this.SetText('chapterText', ttt('第{0}-{1}关', chapterId, levelProgress + 1));
    // The team stands from now on.
    this._letChoose(false);
    this._moveTopPart(false);
    // The callback comes first, so the fight has been started before the places can be touched
    // again.
    const begin = () => {
      callback();
      this._isStarting = false;
      this._letChoose(true);
    };
    const announce = () => this.GetTransition('battleStartAnim')?.play({ done: Handler.create(this, begin) });
    // Written last but played first: the bottom bar's motion, then the announcement, then begin.
    // Each step waits for the one before to be done.
    this.GetTransition('t0', 'bottomPart')?.play({ done: Handler.create(this, announce) });
  }

  private _bringBack(): void {
    this._moveTopPart(true);
    this.GetTransition('t0', 'bottomPart')?.playReverse();
  }

  private _moveTopPart(isBack: boolean): void {
    const motion = this.GetTransition('topPart');
    if (isBack) motion?.playReverse();
    else motion?.play();
    // The motion takes the measured height instead of a fixed one, so the strip keeps its place
    // below a notch in both directions.
    motion?.setValue('y', this._topY);
  }

  private _letChoose(touchable: boolean): void {
    for (const { root } of this._places[SoldierCamp.friend]) root.touchable = touchable;
  }

  private _addSoldier(unit: BattleVorn, position?: number): void {
    const places = this._places[unit.camp];
    // Compared with undefined because position 0 is a real place. Without a position the first
    // empty place is taken; if all three are full, none is found and the unit is not shown.
    const place = position === undefined ? places.find(({ isEmpty }) => isEmpty) : places[position];
    place?.setBattleVorn(unit);
    // Whether the place took the unit is told by the unit's own sceneVorn; a mismatch is only
    // logged.
    if (place && unit.sceneVorn !== place) console.log('不为空的位置');
  }
}
