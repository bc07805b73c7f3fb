import { TimerServer } from '../../foundation/TimerServer';
import type { Layer3D } from '../../ui/services';
import { Effect3D } from './Effect3D';
import { EffectResourceMgr } from './EffectResourceMgr';
import type { ISceneRenderable } from './ISceneRenderable';
import { SceneRenderer } from './SceneRenderer';
import { UI3D } from './UI3D';

/** Whoever asks for an effect ahead is just opening a screen, which takes its frame long enough. */
const secondsToPreload = 0.3;

/** What the 3D side brings to the screens. */
export const layer3D: Layer3D = {
  createScene: (parent) => SceneRenderer.create(parent),
  bind: (target, object, track, hold) => UI3D.create(target, object as ISceneRenderable, track, hold),
  unbind: (binding) => void UI3D.destroy(binding as UI3D),
  createEffect: (name, duration, ended) => Effect3D.create(name, duration, ended),
  preloadEffect: (name) => {
    TimerServer.me.delay(secondsToPreload, null, () => EffectResourceMgr.me.preload(name));
  },
};
