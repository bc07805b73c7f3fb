import { stage } from '../src/engine/tree/Stage';
import { GComponent } from '../src/kit/GComponent';
import { Scene } from '../src/scene/Scene';
import type { SceneNode } from '../src/scene/SceneNode';
import { SceneScion } from '../src/scene/SceneScion';
import { SceneStock } from '../src/scene/SceneStock';
import { ZOrder } from '../src/scene/ZOrder';
import { ZOrderLayout } from '../src/scene/ZOrderLayout';

const pages = 18;
const pageWidth = 720;
const walkers = 300;
const frames = 100;

interface Walker {
  node: SceneNode;
  speedX: number;
  speedY: number;
}

/** Pages side by side, the first of which takes in who walks over it, and visitors everywhere on them. */
function makePark(): Walker[] {
  const scene = new Scene(new GComponent());
  stage.addChild(scene.root.sprite.displayObject);
  const buildings = scene.root.createChild('buildings');
  buildings.addComponent(ZOrderLayout);
  const layer = scene.root.createChild('visitors');
  layer.addComponent(ZOrderLayout);
  for (let i = 0; i < pages; i += 1) {
    const page = buildings.createChild(`page${i}`);
    page.setLocalPosition(i * pageWidth, 0);
    page.addComponent(ZOrder, -i * pageWidth);
    page.addComponent(ZOrderLayout);
    if (i === 0) page.addComponent(SceneStock, layer, ({ node }) => node.x < pageWidth);
  }
  return Array.from({ length: walkers }, (_, i) => {
    const node = layer.createChild(`visitor${i}`);
    node.createChild('shadow');
    node.createChild('model');
    node.setSize(100, 100);
    node.setPosition((i * pages * pageWidth) / walkers, 900 + ((i * 37) % 110));
    node.addComponent(SceneScion);
    node.addComponent(ZOrder);
    return { node, speedX: i % 2 ? 2 : -2, speedY: ((i % 7) - 3) / 3 };
  });
}

function walk(all: Walker[]): void {
  for (const one of all) {
    const { node } = one;
    const x = node.x + one.speedX;
    const y = node.y + one.speedY;
    if (x < 0 || x > pages * pageWidth) one.speedX = -one.speedX;
    if (y < 900 || y > 1010) one.speedY = -one.speedY;
    node.setPosition(x, y);
  }
}

let park: Walker[] | null = null;

/** Script time of a frame in which everybody walks, is sorted by depth and may enter or leave the first page. */
export async function measure(): Promise<Record<string, number>> {
  park ??= makePark();
  const start = performance.now();
  for (let frame = 0; frame < frames; frame += 1) walk(park);
  return { 'ms a frame': (performance.now() - start) / frames };
}
