import type { EffectTween } from './EffectTween';
import { UIOpTween } from './UIOpTween';

/** Listens like the other effects, and moves nothing. */
export class UIOpBounce extends UIOpTween<EffectTween> {
  protected override _play(): null {
    return null;
  }

  protected override _end(): void {}
}
