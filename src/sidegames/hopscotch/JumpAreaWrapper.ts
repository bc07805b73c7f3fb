import { Reward } from '../../data/Reward';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { ttt } from '../../foundation/text';
import type { GComponent } from '../../kit/GComponent';
import { middleOf } from '../../park/home/middleOf';
import { flies } from '../../park/home/showGain';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import {
  type BlockReward,
  HopscotchBlockEffectType,
  HopscotchMgr,
  HopscotchRewardType,
  type Landing,
  type SpecialBlock,
} from './HopscotchMgr';

interface Block {
  ui: GComponent;
  reward: BlockReward;
}
/** How high the chess stands over the place of its block. */
const chessHeight = 28;
/** What a block without anything special pays. */
const plainRow = 3;
/** Before a block that moves the chess on does so. */
const secondsToRead = 1;

/** The ring of blocks, and the chess that hops around it. */
export class JumpAreaWrapper extends UIWrapperBase {
  private _lv = 0;
  private readonly _blocks: Block[] = [];
  private _chess!: GComponent;
  private _current = 0;
  /** Below 0 for a walk back. */
  private _hops = 0;
  private _isJumping = false;
  private _walked: () => void = () => {};
  /** What the next landing brings. */
  private _landing: Landing | null = null;

  override onInit(lv: number): void {
    this._lv = lv;
    const level = Cfg.HopscotchLevelCfg[`lv${lv}`];
    if (!level) {
      console.error('不存在的跳格子关卡:{0}', lv);
      return;
    }
    const count = this.rootComponent.children.filter(({ name }) => /^block\d+$/.test(name)).length;
    for (let i = 0; i < count; i += 1) {
      this._blocks.push({ ui: this.GetUIComp(`block${i}`)!, reward: this._drawPlain() });
    }
    this._fillSpecials(level.spBlock);
    this._chess = this.GetUIComp('chess')!;
    this._current = HopscotchMgr.me.place % this._blocks.length;
    const { ui } = this._blocks[this._current];
    this._chess.setXY(ui.x, ui.y - chessHeight);
    this._turnChess();
    this._rest();
  }

  get hasBlocks(): boolean {
    return this._blocks.length > 0;
  }

  /** From the first hop to the last, and the pauses between. */
  get isJumping(): boolean {
    return this._isJumping;
  }

  // What lies on the blocks.

  private _drawPlain(): BlockReward {
    const { minBlankNum, maxBlankNum } = Cfg.HopscotchLevelCfg[`lv${this._lv}`];
    return { id: plainRow, stayNum: _Math.random_range(minBlankNum, maxBlankNum) };
  }

  /** As they were left today; drawn, where nobody has seen them yet. */
  private _fillSpecials(specials: readonly SpecialBlock[]): void {
    const mgr = HopscotchMgr.me;
    const held = mgr.spHopscotchBlock;
    const missing = specials.filter(({ block }) => !mgr.tryGetSpHopscotchBlock(block));
    if (missing.length) {
      mgr.spHopscotchBlock = [...held, ...missing.map((special) => ({ id: special.block, cfg: drawOption(special) }))];
    }
    for (const special of specials) this._showSpecial(special, mgr.tryGetSpHopscotchBlock(special.block)!);
  }

  private _showSpecial({ block, type }: SpecialBlock, reward: BlockReward): void {
    const entry = this._blocks[block];
    entry.reward = reward;
    const { ui } = entry;
    const row = HopscotchMgr.me.getRewardCfg(reward.id)!;
    const { moveForword, moveBack } = HopscotchBlockEffectType;
    const isMove = type === HopscotchRewardType.block && (row.itemId === moveForword || row.itemId === moveBack);
    const icon = this.GetLoader('icon', ui)!;
    icon.visible = !isMove;
    if (!isMove) icon.url = row.icon;
    const words = this.GetTextField('jumpEffect', ui)!;
    words.visible = isMove;
    let page = type === HopscotchRewardType.startBlock ? 'blue' : 'gray';
    if (isMove) {
      const isForward = row.itemId === moveForword;
      words.text = ttt(isForward ? '+{0}' : '-{0}', reward.stayNum);
      page = isForward ? 'green' : 'red';
    }
    ui.getController('bg')!.pageName = page;
  }

  /** The chess leaves: something else lies there from now on. */
  private _refill(index: number): void {
    const entry = this._blocks[index];
    const special = HopscotchMgr.me.getSpBlockCfgByIdx(this._lv, index);
    if (!special) {
      entry.reward = this._drawPlain();
      return;
    }
    const reward = drawOption(special);
    this._showSpecial(special, reward);
    entry.ui.getTransition('freshTrans')!.play();
    HopscotchMgr.me.freshSpHopscotchBlcok(index, reward);
  }

  // The walk.

  /** Walks so many blocks, back for numbers below 0. */
  jump(hops: number, callback?: (() => void) | null, caller?: unknown): void {
    this._isJumping = true;
    this._walked = callback?.bind(caller) ?? (() => {});
    this._chess.getTransition('idle')!.stop();
    this._hops = hops;
    this._refill(this._current);
    this._hop();
  }

  private _hop(): void {
    const step = Math.sign(this._hops);
    const count = this._blocks.length;
    this._current = (this._current + step + count) % count;
    this._hops -= step;
    this._landing = this._book(step > 0);
    this._turnChess();
    this._chess.getTransition('jump')!.play();
    const { x, y } = this._blocks[this._current].ui;
    const seconds = Cfg.HopscotchCfg.jumpTime || 1;
    this.tweenTo(this._chess, { x, y: y - chessHeight }, seconds, null, null, this._arrive);
  }

  /** What the block brings is the player's with the hop that leads there. */
  private _book(isForward: boolean): Landing | null {
    const mgr = HopscotchMgr.me;
    const { id, stayNum = 0, passNum = 0 } = this._blocks[this._current].reward;
    const mark = () => {
      mgr.place = this._current;
      mgr.hopsLeft = this._hops;
    };
    // Who walks back passes by for nothing. What is on the way neither moves the chess nor brings dice.
    const passed = isForward && mgr.getRewardCfg(id)?.type === HopscotchRewardType.item ? passNum : 0;
    const num = this._hops === 0 ? stayNum : passed;
    if (num) return mgr.tryGetReward(id, num, mark);
    mark();
    return null;
  }

  private _turnChess(): void {
    this._chess.scaleX = Number(this._blocks[this._current].ui.customData) || 1;
  }

  private _arrive(): void {
    this._blocks[this._current].ui.getTransition('sink')?.play();
    const landing = this._landing;
    if (landing) this._show(landing);
    if (this._hops !== 0) {
      this._hop();
      return;
    }
    this._rest();
    if (landing?.hops) {
      this.addDelayTimer(secondsToRead, () => this.jump(landing.hops, this._walked));
      return;
    }
    this._isJumping = false;
    this._walked();
  }

  /** The chess stands, and hides what lies under it. */
  private _rest(): void {
    this._chess.getTransition('idle')!.play({ times: -1 });
    this.GetLoader('icon', this._blocks[this._current].ui)!.visible = false;
  }

  /** Amounts of coins and diamonds rise from the block. */
  private _show(landing: Landing): void {
    const { ui } = this._blocks[this._current];
    const income = this.GetUIComp('incomeAnim', ui)!;
    for (const gain of landing.receipt.filter(flies)) {
      this.SetText('text', ttt('+{0}', gain.number), income);
      this.SetIcon('icon', Reward.icon(gain), income);
      income.getTransition('moneyFly')!.play();
    }
    HopscotchMgr.me.showReward(landing, middleOf(ui));
  }
}

const drawOption = ({ reward }: SpecialBlock): BlockReward => reward[_Math.random_range_int(0, reward.length)];
