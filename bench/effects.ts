import { engine } from '../src/engine/Engine';
import { loader } from '../src/engine/load/Loader';
import { stage } from '../src/engine/tree/Stage';
import { replaceCfg } from '../src/foundation/Cfg';
import { GComponent } from '../src/kit/GComponent';
import { EffectResourceMgr } from '../src/scene/three/EffectResourceMgr';
import { layer3D } from '../src/scene/three/layer3D';
import { _UIBase } from '../src/ui/_UIBase';
import { layer3DSlot } from '../src/ui/services';
import { makeConfig } from '../world/tables/index';

/** As many as a fight or a shower of rewards shows together; each lasts for all frames of a round. */
const played = ['07', '12', '13', '28', 'digPartical', '26-1', '07', '12', '13', '28'];
const frames = 20;
export const rounds = 5;

let screen: _UIBase | null = null;

async function open(): Promise<_UIBase> {
  await engine.start({ canvas: document.querySelector('canvas') });
  loader.basePath = '/';
  replaceCfg(makeConfig());
  layer3DSlot.fill(layer3D);
  const root = new GComponent();
  stage.addChild(root.displayObject);
  const owner = new _UIBase();
  owner._b_init(root);
  for (const name of new Set(played)) {
    const { me } = EffectResourceMgr;
    await new Promise((come) => me.fetch(me.effectName2Path(name), come));
  }
  // From here on only the rounds make frames.
  engine.stop();
  return owner;
}

function timeOf(work: () => void): number {
  const start = performance.now();
  work();
  return performance.now() - start;
}

/** Script time of the middle one of the frames. Each picture is waited for beside it, so that none holds up the next. */
function run(): number {
  const { gl } = engine.renderer!;
  const times: number[] = [];
  for (let frame = 0; frame < frames; frame += 1) {
    times.push(timeOf(() => engine.step(1000 / 60)));
    gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4));
  }
  return times.sort((a, b) => a - b)[frames >> 1];
}

/** Script time of a frame with ten effects that follow their UI objects, and of one without any. */
export async function measure(): Promise<Record<string, number>> {
  const owner = (screen ??= await open());
  const idle = run();
  const cells = played.map((_, i) => {
    const cell = owner.b_root_com!.addChild(new GComponent());
    cell.setXY(360, 300 + 60 * i);
    return cell;
  });
  const adding = timeOf(() => {
    for (const [i, name] of played.entries()) owner.playParticle(name, cells[i], null, undefined, null, 'track');
  });
  const busy = run();
  const removing = timeOf(() => owner.clearAllObj3dBinds());
  for (const cell of cells) cell.dispose();
  return {
    'ms a frame with ten effects': busy,
    'ms a frame without': idle,
    'ms to add ten': adding,
    'ms to remove ten': removing,
  };
}
