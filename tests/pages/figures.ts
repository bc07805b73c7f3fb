import { engine } from '../../src/engine/Engine';
import { loader } from '../../src/engine/load/Loader';
import { Figure } from '../../src/engine/rig/Figure';
import { stage } from '../../src/engine/tree/Stage';
import { Handler } from '../../src/foundation/Handler';
import { speciesIds, topLevel, visitorRig, vornRig } from '../../world/names';

const page = window as { ready?: boolean };
page.ready = false;

const waiting = new Set<string>();

/** Every grown creature and some people as the game shows them, each busy with something else. */
function show(url: string, action: string, x: number, y: number, scale = 0.8): void {
  const [rig, outfit] = url.split('#');
  waiting.add(rig);
  const placed = () => {
    const figure = stage.addChild(new Figure(loader.getRes(rig), outfit));
    figure.pos(x, y).scale(scale, scale);
    figure.showSkin('shadow', 'on');
    figure.play(action, true);
    waiting.delete(rig);
    if (waiting.size === 0) setTimeout(() => (page.ready = true), 300);
  };
  loader.load(rig, Handler.create(null, placed), 'rig');
}

loader.basePath = new URL('/', location.href).href;
await engine.start({ canvas: document.querySelector('canvas'), background: '#C9DE8C' });
const actions = ['idle', 'walk', 'cheer', 'eat', 'sleep'];
speciesIds.forEach((species, i) => {
  const row = Math.floor(i / 3);
  show(vornRig(species, topLevel(species)), actions[i % actions.length], 130 + (i % 3) * 230, 210 + row * 200);
});
['man', 'woman', 'guest', 'onlooker', 'child'].forEach((name, i) => {
  show(visitorRig(name), i % 2 ? 'walk' : 'idle_b', 70 + i * 72, 1200);
});
show('rig/guide', 'talk', 600, 1265, 0.5);
