import { SceneNodeComponent } from './SceneNodeComponent';

/** The kind of a 2D effect on a node. The game shows its clips by `FrameAnimScene`. */
export class EffectAnimScene extends SceneNodeComponent {}
