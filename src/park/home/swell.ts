import { ease } from '../../engine/time/ease';
import { Tween } from '../../engine/time/Tween';
import type { GObject } from '../../kit/GObject';

/** Lets an icon jump, because something has landed on it. */
export function swell(icon: GObject | null): void {
  if (!icon) return;
  Tween.clearAll(icon);
  icon.setPivot(0.5, 0.5, icon.pivotAsAnchor);
  icon.setScale(1.2, 1.2);
  Tween.to(icon, { scaleX: 1, scaleY: 1 }, 180, { ease: ease.quadOut });
}
