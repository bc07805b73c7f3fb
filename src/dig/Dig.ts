import type { ItemCount, PresetDig } from '../../world/tables/types';
import { book, type Receipt } from '../data/booking';
import { RpcServer } from '../data/records/RpcServer';
import { pileUp, RewardType, RewardVO } from '../data/rewards';
import { deepClone } from '../foundation/values';
import type { Board, BoardPos } from './board';
import { DigFragmentMgr } from './DigFragmentMgr';
import { presetOf, type UnfinishedDig } from './presets';

/** With these a dig begins, and so many a refill brings. */
export const fullChisels = 3;

/**
 * The dig that is being played. It is saved with its price and changes with every find, in the same call: whoever leaves the game
 * finds the rest of it when it starts again, and nothing twice.
 */
export class Dig {
  private readonly _left: Required<UnfinishedDig>;
  private _isOver = false;

  /** `board` is how it was drawn; one that is taken up again has only what is left. */
  constructor(
    saved: UnfinishedDig,
    readonly board: Board | null = null,
  ) {
    const whole = { chisels: fullChisels, hasRefilled: false, hasBlasted: false, isDrawn: false, found: [] };
    // The tables keep their boards as they are.
    this._left = deepClone({ ...whole, cards: saved.cfg.fossils.map(() => []), ...saved });
  }

  /** Nothing without a `price` that can be paid, or where there is nothing to dig. Without a preset, the board is drawn. */
  static begin(level: number, preset?: PresetDig, price: readonly ItemCount[] = []): Dig | null {
    let dig = preset ? new Dig({ level, cfg: preset }) : null;
    if (!preset) {
      DigFragmentMgr.me.randomEveryPos(level).then((board: Board | null) => {
        if (board) dig = new Dig({ level, cfg: presetOf(board), isDrawn: true }, board);
      });
    }
    const mark = () => {
      dig!._save();
      if (dig!._left.isDrawn) RpcServer.digData.addOnceDigCount(level);
    };
    return dig && book({ pay: price, mark }) && dig;
  }

  get level(): number {
    return this._left.level;
  }

  /** What still lies in the ground. */
  get ground(): PresetDig {
    return this._left.cfg;
  }

  /** The fragments that lie on the card of each fossil. */
  get cards(): readonly (readonly number[])[] {
    return this._left.cards;
  }

  /** What was found beside fossils and money. */
  get found(): readonly RewardVO[] {
    return this._left.found;
  }

  get chisels(): number {
    return this._left.chisels;
  }

  /** There is one refill in a dig. */
  get hasRefilled(): boolean {
    return this._left.hasRefilled;
  }

  /** There is one bomb in a dig. */
  get hasBlasted(): boolean {
    return this._left.hasBlasted;
  }

  /** How many the player has had before. Drawn digs are counted when they begin, others when they end. */
  get digsBefore(): number {
    return RpcServer.digData.allDigCount - (this._left.isDrawn ? 1 : 0);
  }

  // What the player does.

  strike(pos: BoardPos): void {
    this._left.chisels -= 1;
    this._uncover(pos);
    this._save();
  }

  /** Answers false where there can be none any more. */
  refill(): boolean {
    if (this._isOver || this._left.hasRefilled) return false;
    this._left.chisels = fullChisels;
    this._left.hasRefilled = true;
    this._save();
    return true;
  }

  /** Breaks the stones in these cells with a bomb. */
  blast(cells: readonly BoardPos[]): void {
    this._left.hasBlasted = true;
    for (const pos of cells) this._uncover(pos);
    DigFragmentMgr.me.useBoom(1);
    this._save();
  }

  /** Takes an item out of the ground. */
  take(pos: BoardPos, gain: RewardVO): Receipt {
    return book({ gain: [gain], mark: () => this._empty([pos]) });
  }

  /** Things that the end of the dig tells of. */
  remember(receipt: Receipt): void {
    this._left.found = pileUp([...this._left.found, ...receipt]);
    this._save();
  }

  /** Takes a fragment to the card with that number. The last one brings the fossil. */
  place(card: number, fragment: number, cells: readonly BoardPos[], isWhole: boolean): Receipt {
    const fossil = this.ground.fossils[card];
    const mark = () => {
      this._left.cards[card].push(fragment);
      this._empty(cells);
      if (isWhole && this._left.isDrawn) this._report(card);
    };
    return book({ gain: isWhole ? [new RewardVO(fossil, 1, RewardType.Fossil)] : [], mark });
  }

  /** What still lies in the ground stays there. `wholeCards` is how many fossils were completed. */
  end(wholeCards: number): void {
    this._isOver = true;
    DigFragmentMgr.me.endCfgLevel();
    if (!this._left.isDrawn) RpcServer.digData.addOnceDigCount(this.level);
    else if (!wholeCards) this._report();
  }

  /** Takes the fossil of that card out of its pool. Without one, the next dig has better chances. */
  private _report(card?: number): void {
    const { fossils } = this.ground;
    DigFragmentMgr.me.resume(this.level, fossils);
    RpcServer.digData.digReward(
      fossils.map((fossil, i) => (i === card ? fossil : undefined)),
      [],
    );
  }

  private _uncover({ x, y }: BoardPos): void {
    const cell = this.ground.distribution[x][y];
    if (cell) delete cell.stone;
  }

  private _empty(cells: readonly BoardPos[]): void {
    for (const { x, y } of cells) this.ground.distribution[x][y] = null;
    this._save();
  }

  private _save(): void {
    // A bomb may go off after the end.
    if (this._isOver) return;
    const { level, cfg, ...state } = this._left;
    DigFragmentMgr.me.startCfgLevel(level, cfg, state);
  }
}
