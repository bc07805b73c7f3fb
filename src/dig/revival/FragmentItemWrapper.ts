import type { UiLoader } from '../../kit/UiLoader';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { PointingHand } from '../../ui/widgets/PointingHand';
import type { FragmentItemData } from '../VornPuzzleMgr';

/** One kind of fossil, and how many of it the player holds. */
export class FragmentItemWrapper extends UIWrapperBase {
  /** Points at the fossil. */
  hand!: PointingHand;
  private _icon!: UiLoader;
  private _fossilId = 0;

  override onInit(): void {
    this.hand = this.wrapUI(PointingHand, 'hand')!;
    this._icon = this.GetLoader('icon')!;
  }

  fillData({ id, icon, num }: FragmentItemData): void {
    this._fossilId = id;
    this._icon.url = icon;
    this.SetText('num', String(num));
  }

  get fossilId(): number {
    return this._fossilId;
  }

  get url(): string {
    return this._icon.url;
  }

  get iconX(): number {
    return this._icon.x;
  }

  get iconY(): number {
    return this._icon.y;
  }
}
