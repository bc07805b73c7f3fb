import { SceneNodeComponent } from './SceneNodeComponent';

/** What all components that play animations have in common: their kind. */
export class AnimSceneBase extends SceneNodeComponent {}
