import { EventDispatcher } from '../foundation/EventDispatcher';

/** Names the actions that the figures know, and tells how rewards fly. */
export class AnimMgr extends EventDispatcher {
  static readonly idle = 'idle';
  static readonly walk = 'walk';
  /** Seen from behind, as the next ones. */
  static readonly walk_b = 'walk_b';
  static readonly idle_b = 'idle_b';
  static readonly cheer_b = 'cheer_b';
  static readonly catched = 'catch';
  static readonly action = 'action';
  static readonly cheer = 'cheer';
  /** Only vorns of a level at which they wear something. */
  static readonly adorn = 'adorn';

  /** All come with the kind of flight (`FlyItemType`) and the item's id; `ItemFlyOnce` also with the amount that has landed. */
  static readonly Event = {
    ItemFlyBegin: 'item_fly_begin',
    ItemFlyOnce: 'item_fly_once',
    ItemFlyEnd: 'item_fly_end',
  } as const;

  private static _me: AnimMgr | null = null;

  static get me(): AnimMgr {
    AnimMgr._me ??= new AnimMgr();
    return AnimMgr._me;
  }
}
