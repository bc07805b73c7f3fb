/*
 * Fills one row of the daily rewards and handles its claim button. The constructor writes the
 * threshold and the item, then `_refresh` derives the button's state from today's count and the
 * stored claims. The row keeps no progress of its own, so a claim has to redraw it.
 */
import type { InviteFriendsCfg } from '../../../world/tables/types';
import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { RewardVO } from '../../data/rewards';
import { ttt } from '../../foundation/text';
import type { GComponent } from '../../kit/GComponent';
import { showGains } from '../../park/home/showGain';
import { showClaimable } from './claims';
import { InviteFriendsMgr } from './InviteFriendsMgr';

/**
 * Follows the pages 0 and 1 that `showClaimable` sets.
 */
const claimedPage = 2;

type DailyReward = InviteFriendsCfg['rewards'][number];

/** What so many followed invitations pay today. */
export class InviteCell {
  constructor(
    private readonly _index: number,
    private readonly _cell: GComponent,
    private readonly _reward: DailyReward,
  ) {
    const { num, items } = _reward;
    _cell.getChild('desc')!.asTextField!.setVar('num', String(num)).flushVars();
    const base = ItemBag.me.getItemBase(items.id);
    if (base) {
      _cell.getChild('itemIcon')!.icon = base.icon;
      _cell.getChild('numTxt')!.text = ttt('X{0}', items.num);
    }
    // The list gives its cells out again and again.
    _cell.getChild('getBtn')!.clearClick().onClick(this, this._claim);
    this._refresh();
  }

  private get _isReached(): boolean {
    return this._reward.num <= InviteFriendsMgr.me.todayReapShareCount;
  }

  private _refresh(): void {
    const state = this._cell.getController('state')!;
    showClaimable(this._cell.getChild('getBtn')!.asButton!, state, this._isReached);
    // Must come after `showClaimable`, which would overwrite the page.
    if (InviteFriendsMgr.me.checkGeted(this._index)) state.page = claimedPage;
  }

  private _claim(): void {
    // Checked again at the click: after midnight the count falls to 0, while the row may still
    // show yesterday's state.
    if (!this._isReached || InviteFriendsMgr.me.checkGeted(this._index)) return;
    const { id, num } = this._reward.items;
    const receipt = book({ gain: [RewardVO.item(id, num)], mark: () => InviteFriendsMgr.me.setGeted(this._index) });
    showGains(receipt, [this._cell.getChild('itemIcon')!]);
    this._refresh();
  }
}
