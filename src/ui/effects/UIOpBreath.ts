import { BreathingTween } from './BreathingTween';
import { type Target, UIOpTween } from './UIOpTween';

/** Fades in and out. */
export class UIOpBreath extends UIOpTween<BreathingTween> {
  protected override _play(target: Target): BreathingTween {
    const par = (name: string) => this.pars?.singlePar(name);
    return BreathingTween.breathing(target, par('freq'), par('loop'), par('from'), par('to'));
  }

  protected override _end(tween: BreathingTween, rude: boolean): void {
    BreathingTween.destroy(tween, rude, false);
  }
}
