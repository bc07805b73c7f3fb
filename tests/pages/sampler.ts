// One of everything that engine and kit can do, on one screen: whoever changes them sees at once what still works.
import { engine } from '../../src/engine/Engine';
import { loader } from '../../src/engine/load/Loader';
import { SoundManager } from '../../src/engine/sound/SoundManager';
import { Input } from '../../src/engine/text/Input';
import { loadFonts } from '../../src/engine/text/loadFonts';
import { effectTree } from '../../src/engine/three/effectTree';
import type { Node3D } from '../../src/engine/three/Node3D';
import { ParticleSystem } from '../../src/engine/three/ParticleSystem';
import { Scene3D } from '../../src/engine/three/Scene3D';
import { ease } from '../../src/engine/time/ease';
import { Tween } from '../../src/engine/time/Tween';
import { stage } from '../../src/engine/tree/Stage';
import { Handler } from '../../src/foundation/Handler';
import type { GComponent } from '../../src/kit/GComponent';
import { UIPackage } from '../../src/kit/UIPackage';
import { UiRoot } from '../../src/kit/UiRoot';
import { itemPicture, soundFile, ui, visitorRig, vornRig } from '../../world/names';
import { packages, samples } from '../../world/screens/index';
import { relics } from '../../world/tables/items';
import { loadPackages } from './loadPackages';
import { fill } from './typical';

/** Mist that never ends. */
const effectFile = 'effect/30';

function play(node: Node3D): void {
  node.getPart(ParticleSystem)?.play();
  for (const child of node.children) play(child);
}

/** Over what lies below its place in the tree, and under what lies above. */
function showEffect(place: GComponent): void {
  const scene = new Scene3D();
  const effect = scene.root.addChild(effectTree(loader.getRes(effectFile)));
  const { x, y } = place.localToGlobal(0, 0);
  effect.object.position.set(x - stage.width / 2, stage.height / 2 - y, 0);
  place.container.addChild(scene);
  play(effect);
}

function open(): void {
  const screen = UIPackage.createObject('Sampler', 'Showcase')!.asCom!;
  UiRoot.inst.addChild(screen);
  stage.addChild(UiRoot.inst.displayObject);
  screen.followSize(UiRoot.inst);
  fill(screen, {
    back: { rig: vornRig(4, 3), scale: 0.86 },
    middle: { rig: vornRig(2, 1), action: 'walk' },
    front: { rig: visitorRig('child'), action: 'cheer', scale: [-1, 1] },
  });

  const list = screen.getChild('list')!.asList!;
  list.setVirtual();
  list.setRenderer(null, (index, cell) => {
    cell.icon = ui(itemPicture(relics[index % relics.length]));
    cell.text = String(index + 1);
  });
  list.count = 1000;

  const told = screen.getChild('told')!;
  let taps = 0;
  screen.getChild('sound')!.onClick(null, () => {
    SoundManager.playSound(soundFile('coin'));
    taps += 1;
    told.text = `听了 ${taps} 次`;
  });
  const wheel = screen.getChild('wheel')!;
  const bar = screen.getChild('bar')!.asProgress!;
  bar.titleMode = 'valueOfMax';
  screen.getChild('go')!.onClick(null, () => {
    Tween.to(wheel, { rotation: wheel.rotation + 360 }, 1500, { ease: ease.backOut });
    bar.glide((bar.value + 12) % 100, 0.4);
  });
  const input = screen.getChild('input')!.asTextInput!;
  input.displayObject.on(Input.INPUT, null, () => (told.text = input.text));

  showEffect(screen.getChild('effect')!.asCom!);
  // The picture is taken while all of it moves.
  setTimeout(() => Object.assign(window, { ready: true }), 700);
}

Object.assign(window, { ready: false });
await engine.start({ canvas: document.querySelector('canvas'), background: '#8FB8A8' });
loader.basePath = `${location.origin}/`;
const loadEffect = () => loader.load(effectFile, Handler.create(null, open), 'effect');
loadFonts(Handler.create(null, () => loadPackages([...packages, ...samples], loadEffect)));
