import { Sprite } from './Sprite';

/** Holds what is built and waits for its appearance. Letters are drawn there, too, as frames have time. */
export const backstage = new Sprite();
backstage.visible = false;
