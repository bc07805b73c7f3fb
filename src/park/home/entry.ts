import type { GuideTarget } from '../../../world/tables/types';
import { Cfg } from '../../foundation/Cfg';
import type { GObject } from '../../kit/GObject';
import { Stat } from '../../link/Stat';
import type { _UIBase } from '../../ui/_UIBase';

/** What a button of the home screen leads to. */
export interface Entry {
  /** Called on the button's owner. */
  open(): void;
  /** Its node in the tree of red dots. */
  dot?: number;
  /** The name under which guides point at it. */
  guide?: GuideTarget;
  /** What the statistics call a tap on it. */
  track?: string;
}

export function bindEntry(owner: _UIBase, button: GObject | null, { open, dot, guide, track }: Entry): void {
  if (!button) return;
  button.onClick(owner, () => {
    if (track) Stat.track(track);
    open.call(owner);
  });
  if (dot) owner.bindNode(dot, button);
  if (guide) owner.bindGuide(Cfg.GuideUIID[guide], button);
}
