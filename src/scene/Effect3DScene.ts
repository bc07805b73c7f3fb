import { SceneNodeComponent } from './SceneNodeComponent';

/** The kind of a 3D effect on a node. The game shows its effects by `playParticle`, which any component has. */
export class Effect3DScene extends SceneNodeComponent {}
