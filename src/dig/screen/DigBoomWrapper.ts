import { ItemBag } from '../../data/items/ItemBag';
import type { Tween } from '../../engine/time/Tween';
import { Event } from '../../engine/tree/Event';
import { stage } from '../../engine/tree/Stage';
import { Cfg } from '../../foundation/Cfg';
import { Handler } from '../../foundation/Handler';
import { ttt } from '../../foundation/text';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import type { UiButton } from '../../kit/UiButton';
import { homeDoorSlot } from '../../park/home/services';
import { functionSlot } from '../../park/services';
import { SoundMgr } from '../../platform/SoundMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { ColorUtil } from '../../ui/widgets/ColorUtil';
import type { BoardPos } from '../board';
import { blockSize } from '../board';
import { DigFragmentMgr } from '../DigFragmentMgr';
import type { DigFragmentDlg } from './DigFragmentDlg';
import { cellUnder, type DigEntry, isOnBoard } from './grid';

const refused = '#FF0000';
const moveTime = 0.2;

/** Above, left, below, right: the order of the red blocks. */
const sides: readonly BoardPos[] = [
  { x: -1, y: 0 },
  { x: 0, y: -1 },
  { x: 1, y: 0 },
  { x: 0, y: 1 },
];

/** The one bomb of a dig: the player drags it onto a cell without a stone, and it breaks the stones around. */
export class DigBoomWrapper extends UIWrapperBase {
  private _dlg!: DigFragmentDlg;
  private _boom!: GComponent;
  private _boomImg!: GObject;
  private _boomNum!: UiButton;
  /** The bomb's place among the tools. */
  private _button!: GObject;
  /** Where the bomb rests, seen from the button. */
  private _boomPos = { x: 0, y: 0 };
  /** Shown while the bomb is held. */
  private _blockShow!: GObject;
  private _redBlock: GObject[] = [];
  /** The one that holds the bomb. */
  private _finger: number | null = null;
  private _boomTween: Tween | null = null;
  /** From each release until the bomb is back; after a blast for good. */
  private _isBooming = false;

  override onInit(dlg: DigFragmentDlg): void {
    this._dlg = dlg;
    this._boom = this.GetUIComp('boom')!;
    this._boomImg = this._boom.getChild('boom')!;
    this._boomNum = this.GetButton('boomNum')!;
    this._button = this.GetUIChild('boomB')!;
    this._boomPos = { x: this._boom.x - this._button.x, y: this._boom.y - this._button.y };
    this._blockShow = this.GetUIChild('blockShow')!;
    this._blockShow.visible = false;
    this._redBlock = sides.map((_, i) => this.GetUIChild(`redBlock${i}`)!);
    this._hideBlocks();
    this.addEvent(this._boom, Event.MOUSE_DOWN, this._handleBoomDown);
    this.addEvent(this._boom, Event.MOUSE_OUT, this._handleBoomMove);
    this.addEvent(stage, Event.MOUSE_MOVE, this._handleBoomMove);
    // The hand that points at fragments may lie between the finger and the bomb.
    this.addEvent(stage, Event.MOUSE_UP, this._handleBoomDragEnd);
    this.addEvent(stage, Event.MOUSE_OUT, this._handleBoomDragEnd);
    this.addEvent(stage, Event.RESIZE, this._handleResize);
    this.addEvent(ItemBag.me, ItemBag.Event_Num, this._freshBoomNum);
    this._button.onClick(this, this._handleBoomShop);
    this._freshBoomNum();
  }

  private _freshBoomNum(): void {
    const num = DigFragmentMgr.me.boomNum;
    const isOpen = functionSlot.use.isFuncOpen(Cfg.FuncList.boom);
    this._boomNum.title = String(num);
    this._boomNum.getController('hasNum')!.pageName = num > 0 ? 'yes' : 'no';
    this._boom.visible = num > 0 && !this._dlg.dig.hasBlasted && isOpen;
    this._boomNum.visible = isOpen;
    this._button.visible = isOpen;
  }

  private _handleBoomShop(): void {
    if (this._dlg.dig.hasBlasted) MessageTip.popLittleTip(ttt('每局只能使用1个炸药'));
    else if (DigFragmentMgr.me.boomNum <= 0) homeDoorSlot.use.shop();
  }

  private _handleBoomDown({ touchId }: Event): void {
    if (this._isBooming || this._finger !== null) return;
    this._finger = touchId;
    this._liftTo(this._boomImg.y + DigFragmentMgr.handleOffsetY);
    this._blockShow.visible = true;
  }

  private _handleBoomMove({ touchId, stageX, stageY }: Event): void {
    if (touchId !== this._finger) return;
    const { x, y } = this._dlg.toWindow({ x: stageX, y: stageY });
    this._boom.setXY(x - this._boom.width / 2, y - this._boom.height / 2);
    const target = this._findTarget();
    if (target) {
      ColorUtil.applyWidgetDefaultColor(this._boomImg);
      this._showBlocks(target);
    } else {
      ColorUtil.setWidgetColor(this._boomImg, refused);
      this._hideBlocks();
    }
  }

  private _handleBoomDragEnd({ touchId, type }: Event): void {
    // Only who lets go wants it there: a call or a notification takes the finger away.
    if (touchId === this._finger) this._letGo(type === Event.MOUSE_UP ? this._findTarget() : null);
  }

  /** The board has moved away under the finger. */
  private _handleResize(): void {
    if (this._finger !== null) this._letGo(null);
  }

  private _letGo(target: BoardPos | null): void {
    this._finger = null;
    this._blockShow.visible = false;
    this._hideBlocks();
    this._isBooming = true;
    if (target) this._blast(target);
    else this._boomReturn();
  }

  /** The cell under the picture, which floats above the finger; null where the bomb can't go. */
  private _findTarget(): BoardPos | null {
    const { x, y } = this._boom.localToGlobal(this._boomImg.x, this._boomImg.y);
    const pos = cellUnder(this._dlg.toBoard(x, y));
    return pos && !this._dlg.grid[pos.x][pos.y]?.stone ? pos : null;
  }

  private _showBlocks(target: BoardPos): void {
    sides.forEach((side, i) => {
      const block = this._redBlock[i];
      const pos = beside(target, side);
      const { x, y } = this._dlg.toWindow(this._dlg.effectArea.localToGlobal(...middleOf(pos)));
      block.setXY(x, y);
      block.visible = isOnBoard(pos);
    });
  }

  private _hideBlocks(): void {
    for (const block of this._redBlock) block.visible = false;
  }

  private _blast(target: BoardPos): void {
    const { effectArea, clips, grid } = this._dlg;
    const [x, y] = middleOf(target);
    const { width, height } = this._boom;
    const corner = effectArea.localToGlobal(x - width / 2, y - height / 2 - DigFragmentMgr.handleOffsetY);
    const place = this._dlg.toWindow(corner);
    this.tweenTo(this._boom, { x: place.x, y: place.y }, moveTime);
    const centre = clips.take('explosion1', x, y);
    const hit: [DigEntry, BoardPos][] = [];
    const bursts = sides
      .map((side) => beside(target, side))
      .filter(isOnBoard)
      .map((pos) => {
        const entry = grid[pos.x][pos.y];
        if (entry && !entry.isDigging) {
          entry.isDigging = true;
          hit.push([entry, pos]);
        }
        this._dlg.releaseGuide(pos);
        return clips.take('explosion2', ...middleOf(pos), entry?.stone);
      });
    const explode = () => {
      clips.play(centre, 'explosion1');
      SoundMgr.playSound(Cfg.SoundCfg.breakStone);
      for (const burst of bursts) clips.play(burst, 'explosion2');
      this._dlg.dig.blast(hit.map(([, pos]) => pos));
      for (const [entry, pos] of hit) {
        entry.isDigging = false;
        this._dlg.uncover(pos);
      }
      this._freshBoomNum();
    };
    this._boom.getTransition('scaleTrans')!.play({ done: Handler.create(this, explode) });
  }

  private _boomReturn(): void {
    ColorUtil.applyWidgetDefaultColor(this._boomImg);
    const home = { x: this._button.x + this._boomPos.x, y: this._button.y + this._boomPos.y };
    this.tweenTo(this._boom, home, moveTime, null, null, () => {
      this._isBooming = false;
    });
    this._liftTo(this._boom.height / 2);
  }

  private _liftTo(y: number): void {
    this.clearTween(this._boomTween);
    this._boomTween = this.tweenTo(this._boomImg, { y }, moveTime);
  }
}

const beside = (pos: BoardPos, side: BoardPos): BoardPos => ({ x: pos.x + side.x, y: pos.y + side.y });

function middleOf({ x: row, y: column }: BoardPos): [x: number, y: number] {
  return [(column + 0.5) * blockSize, (row + 0.5) * blockSize];
}
