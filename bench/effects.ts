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

function run(): void {
  for (let frame = 0; frame < frames; frame += 1) engine.step(1000 / 60);
}

/** Script time of a frame with ten effects that follow their UI objects, and of one without any. */
export async function measure(): Promise<Record<string, number>> {
  const owner = (screen ??= await open());
  const idle = timeOf(run) / frames;
  const cells = played.map((_, i) => {
    const cell = owner.b_root_com!.addChild(new GComponent());
    cell.setXY(360, 300 + 60 * i);
    return cell;
  });
  const adding = timeOf(() => {
    for (const [i, name] of played.entries()) owner.playParticle(name, cells[i], null, undefined, null, 'track');
  });
  const busy = timeOf(run) / frames;
  const removing = timeOf(() => owner.clearAllObj3dBinds());
  for (const cell of cells) cell.dispose();
  return {
    'ms a frame with ten effects': busy,
    'ms a frame without': idle,
    'ms to add ten': adding,
    'ms to remove ten': removing,
  };
}
