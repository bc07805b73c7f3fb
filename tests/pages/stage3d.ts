import { Vector3 } from 'three';
import { engine } from '../../src/engine/Engine';
import { Graphics, ImageSource, Texture } from '../../src/engine/pixi';
import { Figure } from '../../src/engine/rig/Figure';
import { effectTree } from '../../src/engine/three/effectTree';
import { Node3D } from '../../src/engine/three/Node3D';
import { ParticleSystem } from '../../src/engine/three/ParticleSystem';
import { Scene3D } from '../../src/engine/three/Scene3D';
import { Trail3D } from '../../src/engine/three/Trail3D';
import { Sprite } from '../../src/engine/tree/Sprite';
import { stage } from '../../src/engine/tree/Stage';
import { frameClock } from '../../src/foundation/FrameClock';
import { Rectangle } from '../../src/foundation/geometry';
import { seededDice, setRandomSource } from '../../src/foundation/random';
import type { EffectFile, ParticleDef, TrailDef } from '../../world/format/effect';
import { walker, walkerColours } from '../fixtures/walker';
import { showLayer } from './layer3d';

/**
 * What figures and effects look like among 2D nodes, stepped by hand, so that every run shows the same picture. From left to
 * right and top to bottom: an effect between two boxes, a clipped and a filtered one; an upright letter, a turned, a
 * faded and a stretched one, a fountain; walking figures (large, mirrored, small, tinted); a trail; what the game's own 3D layer
 * shows.
 */
const page = window as unknown as { ready: boolean };
page.ready = false;

function drawAtlas(width: number, height: number, draw: (context: CanvasRenderingContext2D) => void): Texture {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width, height });
  draw(canvas.getContext('2d')!);
  return new Texture({ source: new ImageSource({ resource: canvas }) });
}

function drawWalker(): Texture {
  return drawAtlas(256, 128, (context) => {
    for (const [name, [x, y, width, height]] of Object.entries(walker().frames)) {
      context.fillStyle = walkerColours[name];
      context.beginPath();
      context.roundRect(x, y, width, height, Math.min(width, height) * 0.45);
      context.fill();
    }
  });
}

const particlePictures = drawAtlas(128, 64, (context) => {
  const light = context.createRadialGradient(32, 32, 0, 32, 32, 32);
  light.addColorStop(0, 'white');
  light.addColorStop(1, 'rgba(255, 255, 255, 0)');
  context.fillStyle = light;
  context.fillRect(0, 0, 64, 64);
  context.fillStyle = 'white';
  context.font = 'bold 60px sans-serif';
  context.fillText('F', 76, 54);
});

function effect(particles: Partial<ParticleDef>): Node3D {
  const file: EffectFile = {
    name: 'test',
    density: 1,
    frames: { glow: [0, 0, 64, 64], letter: [64, 0, 64, 64] },
    root: {
      name: 'top',
      particles: {
        picture: 'glow',
        duration: 5,
        looping: false,
        rate: 40,
        max: 80,
        life: 1.5,
        speed: [60, 120],
        size: [20, 50],
        colours: ['#ffd34d', '#ff7a3c'],
        alphaOverLife: [0, 1, 0],
        ...particles,
      },
    },
  };
  return effectTree({ file, texture: particlePictures });
}

/** Shows an effect at a place of the stage, in a scene that hangs on the given node. */
function show(node: Node3D, parent: Sprite, x: number, y: number): Node3D {
  const scene = parent.addChild(new Scene3D());
  scene.root.addChild(node);
  node.object.position.set(x - stage.width / 2, stage.height / 2 - y, 0);
  node.getPart(ParticleSystem)?.play();
  node.getPart(Trail3D)?.reset();
  return node;
}

function box(x: number, y: number, width: number, height: number, colour: string, parent: Sprite = stage): Sprite {
  const sprite = parent.addChild(new Sprite()).pos(x, y);
  sprite.view.addChild(new Graphics().roundRect(0, 0, width, height, 16).fill(colour));
  return sprite;
}

function showEffects(): void {
  const under = box(40, 40, 200, 160, '#4a7fd0');
  show(effect({}), under, 140, 120);
  // Drawn after the effect above, so it hides a part of it.
  box(150, 60, 60, 120, '#23406e');

  const clipped = box(280, 40, 160, 160, '#3f8f5b');
  clipped.clip = new Rectangle(0, 0, 160, 160);
  show(effect({ colours: ['#ffffff'], blend: 'add' }), clipped, 360, 120);
  box(100, 60, 120, 40, '#9adfb0', clipped);

  const filtered = box(480, 40, 200, 160, '#a04ac0');
  show(effect({}), filtered, 580, 120);
  const grey = [0.3, 0.6, 0.1, 0, 0];
  filtered.colourFilters = [[...grey, ...grey, ...grey, 0, 0, 0, 1, 0]];

  const letter = { picture: 'letter', rate: 0, bursts: [{ at: 0, count: 1 }], speed: 0, life: 9, alphaOverLife: [1] };
  const upright = { ...letter, size: 120, colours: ['#ffffff'] };
  show(effect(upright), stage, 100, 320);
  show(effect({ ...upright, angle: 90 }), stage, 240, 320);
  const faded = stage.addChild(new Sprite());
  faded.alpha = 0.5;
  show(effect({ ...upright, size: 60 }), faded, 300, 420);
  // Scaled as the game scales effects: the height's factor on the z axis.
  const scaled = new Node3D();
  scaled.addChild(effect(upright)).getPart(ParticleSystem)!.play();
  scaled.transform.localScale = new Vector3(0.5, 1, 2);
  show(scaled, stage, 380, 320);

  const fountain = effect({
    shape: { kind: 'cone', angle: 40, direction: 90 },
    speed: [300, 400],
    gravity: 500,
    sizeOverLife: [1, 0.2],
    colours: ['#4ab0ff', '#ffffff'],
  });
  show(fountain, stage, 560, 400);
}

/** A comet on its way round a circle. */
function showTrail(): void {
  const trail: TrailDef = { seconds: 0.7, width: 30, colours: ['#ff5c5c', '#ffd34dcc', '#ffd34d00'] };
  const node = new Node3D();
  node.addPart(new Trail3D(trail, null));
  show(node, stage, 360, 800);
  frameClock.loop(null, () => {
    const angle = frameClock.frame / 12;
    node.transform.localPosition = new Vector3(Math.cos(angle) * 200, -260 + Math.sin(angle) * 80, 0);
  });
}

function showFigures(): void {
  const rig = { file: walker(), texture: drawWalker() };
  const place = (x: number, scaleX: number, scaleY = Math.abs(scaleX)) => {
    const figure = stage.addChild(new Figure(rig)).pos(x, 620).scale(scaleX, scaleY);
    figure.play('walk', true);
    return figure;
  };
  place(120, 1.3);
  place(320, -1.3);
  place(470, 0.6);
  place(600, 1).colourFilters = [[1, 0, 0, 0, 120, 0, 0.5, 0, 0, 0, 0, 0, 0.5, 0, 0, 0, 0, 0, 1, 0]];
}

await engine.start({ canvas: document.querySelector('canvas'), background: '#f4e3c1', running: false });
setRandomSource(seededDice(7));
showEffects();
showFigures();
showTrail();
await showLayer(() => engine.step(1000 / 60));
for (let frame = 0; frame < 70; frame += 1) frameClock.step(1000 / 60);
// Each of the two renderers must find its state as it left it in the frame before.
for (let frame = 0; frame < 3; frame += 1) engine.step(1000 / 60);
page.ready = true;
