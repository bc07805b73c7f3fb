import { BubbleTween } from './BubbleTween';
import { type Target, UIOpTween } from './UIOpTween';

/** How much larger an object becomes that says nothing about it. */
const usualSwell = 1.2;

/** Swells now and then, in size or whatever numbers the package names. */
export class UIOpBubble extends UIOpTween<BubbleTween> {
  protected override _play(target: Target): BubbleTween {
    const { pars } = this;
    if (!pars) return BubbleTween.scaleBubble(target, target.scaleX, usualSwell * target.scaleX);
    const par = (name: string) => pars.singlePar(name);
    return BubbleTween.bubble(target, par('from') ?? {}, par('to') ?? {}, par('freq'), par('loop'), par('interval'));
  }

  protected override _end(tween: BubbleTween, rude: boolean): void {
    BubbleTween.destroy(tween, rude, false);
  }
}
