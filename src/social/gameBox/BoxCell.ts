/*
 * Draws one game as a cell that can be given a new look at any time. `onInit` prepares the
 * pictures and hides the name of an entry; subclasses then hand a `BoxLook` to `_show`. Badges are
 * kept from look to look, and a motion is exchanged only when another one is due.
 */
import type { GameBoxFlag } from '../../../world/tables/types/system';
import type { Transition } from '../../kit/Transition';
import { UiLoader } from '../../kit/UiLoader';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { FrameAnimWrapper } from '../../ui/widgets/FrameAnimWrapper';

/** No badge, but a motion of the whole cell. */
const motionFlag = 'anim';

export interface BoxLook {
  name: string;
  fontSize?: number;
  /** Pictures that take turns, for so many seconds each. */
  frames: string[];
  seconds?: number;
  /**
   * By name; those with `close` set are left out.
   */
  flags: Record<string, GameBoxFlag>;
}

/** How another game is shown: its pictures, its name, and badges for what is new about it. */
export class BoxCell extends UIWrapperBase {
  /** An entry to the box is a picture without name and badges. */
  protected _isEntry = false;
  private _frames: FrameAnimWrapper | null = null;
  private _badges: UiLoader[] = [];
  private _motion: Transition | null = null;

  override onInit(isEntry = false): void {
    this._isEntry = isEntry;
    this._frames = this.wrapUI(FrameAnimWrapper, 'iconRoot');
    const name = this.GetUIChild('name');
    if (name) name.visible = !isEntry;
  }

  override onDestroy(): void {
    // The motion repeats without end, so it has to be stopped here.
    this._move(null);
  }

  protected _show({ name, fontSize, frames, seconds, flags }: BoxLook): void {
    this.SetText('name', name);
    const field = this.GetTextField('name');
    if (field && fontSize) field.fontSize = fontSize;
    this._frames?.play(frames, seconds);
    const open = Object.entries(flags).filter(([, { close }]) => !close);
    this._showBadges(open.filter(([key]) => key !== motionFlag).map(([, badge]) => badge));
    // Here `name` is that of a transition in the cell.
    const motion = open.find(([key]) => key === motionFlag)?.[1].name;
    this._move(motion ? this.GetTransition(motion) : null);
  }

  private _showBadges(badges: GameBoxFlag[]): void {
    const root = this.GetUIComp('iconRoot');
    if (!root || this._isEntry) return;
    badges.forEach(({ url = '', pos = {} }, i) => {
      // Made when first needed and then kept; a look with fewer badges hides the rest below.
      this._badges[i] ??= root.addChild(makeBadge());
      const { x = 0, y = 0, rx = 0, ry = 0 } = pos;
      this._badges[i].url = url;
      // A fixed offset plus a part of the root's size: x = 5 and rx = 0.5 at a width of 100 give
      // 55.
      this._badges[i].setXY(x + root.width * rx, y + root.height * ry);
    });
    this._badges.forEach((badge, i) => {
      badge.visible = i < badges.length;
    });
  }

  private _move(motion: Transition | null): void {
    // The same motion runs on instead of starting afresh with each look.
    if (motion === this._motion) return;
    this._motion?.stop();
    this._motion = motion;
    motion?.play({ times: -1 });
  }
}

function makeBadge(): UiLoader {
  const badge = new UiLoader();
  badge.fit = 'size';
  // The pivot is the anchor as well, so a position means the badge's centre, whatever the size of
  // its picture.
  badge.setPivot(0.5, 0.5, true);
  return badge;
}
