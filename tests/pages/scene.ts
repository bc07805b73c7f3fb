// A strip of pages to drag and flick, with walking figures sorted by depth; for the eye and for a test with real fingers.
import { engine } from '../../src/engine/Engine';
import { loader } from '../../src/engine/load/Loader';
import { stage } from '../../src/engine/tree/Stage';
import { _Math } from '../../src/foundation/_Math';
import { Handler } from '../../src/foundation/Handler';
import { GComponent } from '../../src/kit/GComponent';
import { UIPackage } from '../../src/kit/UIPackage';
import { CameraGlue } from '../../src/scene/CameraGlue';
import { CameraSlider } from '../../src/scene/CameraSlider';
import { Scene } from '../../src/scene/Scene';
import { SceneDisplayComponent } from '../../src/scene/SceneDisplayComponent';
import type { SceneNode } from '../../src/scene/SceneNode';
import type { ScenePlaceholder } from '../../src/scene/ScenePlaceholder';
import { SceneScion } from '../../src/scene/SceneScion';
import { SceneStock } from '../../src/scene/SceneStock';
import { SkeletonAnimScene } from '../../src/scene/SkeletonAnimScene';
import { Touchable } from '../../src/scene/Touchable';
import { TouchInput } from '../../src/scene/TouchInput';
import { ZOrder } from '../../src/scene/ZOrder';
import { ZOrderLayout } from '../../src/scene/ZOrderLayout';
import type { ChildDef, ComponentDef } from '../../world/format/screen';
import { speciesIds, visitorRig, vornRig } from '../../world/names';

const pageCount = 18;
const pageWidth = 720;
const pageHeight = 1600;
const visitorCount = 60;
const people = ['man', 'woman', 'guest', 'child', 'man2', 'woman2', 'child2', 'onlooker'];
/** Where creatures live and where visitors walk, seen from the top of a page. */
const meadow = { left: 90, right: 630, top: 880, bottom: 1180 };
const road = { left: 0, right: pageWidth, top: 1260, bottom: 1370 };

/** Like all that the park's pages show, it leaves touches to whoever stands behind it. */
const box = (fill: string, x: number, y: number, width: number, height: number, more = {}): ChildDef => {
  return { type: 'graph', shape: 'rect', fill, x, y, width, height, touchable: false, ...more };
};

const fence = [
  ...Array.from({ length: 9 }, (_, i) => box('#DFA365', 15 + i * 80, 1180, 26, 80, { corner: 10 })),
  box('#DFA365', 0, 1200, pageWidth, 18),
];

/** A page in a colour of its own. Its bushes stand among the creatures, its fence before them; the first is open to visitors. */
function pageDef(index: number): ComponentDef {
  const land = ['#B4D668', '#F2CFA4', '#C3EBD3', '#F7CD62', '#9FD0E0', '#E7B7C8'][index % 6];
  const bush = (x: number, y: number) => {
    return box('#6DB063', x, y, 110, 90, { shape: 'ellipse', line: '#4A2A38', lineSize: 4 });
  };
  const dots = Array.from({ length: index + 1 }, (_, i) => {
    return box('#4A2A38', 60 + (i % 6) * 50, 480 + Math.floor(i / 6) * 50, 30, 30, { shape: 'ellipse' });
  });
  return {
    name: `page${index}`,
    width: pageWidth,
    height: pageHeight,
    children: [
      box('#7FCFD6', 0, 0, pageWidth, 800),
      box(land, 0, 800, pageWidth, 450),
      box('#F8DFB0', 0, 1250, pageWidth, 170),
      box('#C58355', 0, 1420, pageWidth, 180),
      ...dots,
      box('#00000000', 0, 0, 1, 1, { name: 'sys_split_z0' }),
      bush(140, 900),
      bush(420, 1000),
      box('#00000000', 0, 0, 1, 1, { name: 'sys_split_z1' }),
      ...(index ? fence : []),
    ],
  };
}

/** Walks about in a rectangle of the scene, on and on. */
class Walker extends SceneDisplayComponent {
  private _area = meadow;
  private _anim!: SkeletonAnimScene;

  override onInit(rig: string, scale: number, area: typeof meadow): void {
    this._area = area;
    this.setSize(10, 10);
    const model = this.node.createChild('model');
    this._anim = model.addComponent(SkeletonAnimScene, rig, 'idle');
    this._anim.setScale(scale, scale);
    this._anim.setOffset(5, 10);
    this.walk();
  }

  walk(): void {
    const { left, right, top, bottom } = this._area;
    const x = _Math.random_range(left, right);
    const y = _Math.random_range(top, bottom) - this.height;
    const seconds = Math.hypot(x - this.x, y - this.y) / 70;
    this.clearAllTweens();
    this.node.localScaleX = x < this.x ? -1 : 1;
    this._anim.play('walk', true);
    this.tweenTo(this, { x, y }, seconds, null, null, this._rest);
  }

  /** Stands where it is until it is tapped. */
  wait(): void {
    this.clearAllTweens();
    this.clearAllTimers();
  }

  /** Shows that it was tapped. */
  cheer(): void {
    this.clearAllTweens();
    this._anim.play('cheer', false, null, this.walk, this);
  }

  private _rest(): void {
    this._anim.stop();
    this.addDelayTimer(_Math.random_range(0.5, 3), this.walk);
  }
}

const gestures: string[] = [];

function openScene() {
  const ground = new GComponent();
  ground.setSize(stage.width, stage.height);
  ground.opaque = true;
  stage.addChild(ground.displayObject);
  const scene = new Scene(ground);
  const slider = scene.camera.addComponent(CameraSlider);
  const input = scene.root.addComponent(TouchInput);
  input.on(TouchInput.Event.Drag, null, (_: TouchInput, dx: number, dy: number) => slider.drag(-dx, -dy));
  input.on(TouchInput.Event.EndDrag, null, () => slider.endDrag(640));
  input.on(TouchInput.Event.Slide, null, (_: TouchInput, dx: number) => {
    if (dx > 0) slider.slidePrev();
    else if (dx < 0) slider.slideNext();
  });
  for (const type of [TouchInput.Event.Touch, TouchInput.Event.EndDrag, TouchInput.Event.Slide]) {
    input.on(type, null, () => gestures.push(type));
  }
  return { scene, slider };
}

/** A rectangle of a page, in the scene. */
const inScene = ({ left, right, top, bottom }: typeof meadow, { x, y }: { x: number; y: number }) => {
  return { left: left + x, right: right + x, top: top + y, bottom: bottom + y };
};

function addCreature(page: SceneNode, index: number, at: number): void {
  const node = page.createChild('creature', undefined, at);
  const area = inScene(meadow, page);
  node.setPosition(_Math.random_range(area.left, area.right), _Math.random_range(area.top, area.bottom));
  node.addComponent(ZOrder);
  const species = speciesIds[index % speciesIds.length];
  const walker = node.addComponent(Walker, vornRig(species, ((index % 3) + 1) as 1 | 2 | 3), 0.7, area);
  const touchable = node.addComponent(Touchable, null, 160, 160, -80, -140);
  touchable.on(TouchInput.Event.Touch, null, () => {
    gestures.push('creature');
    walker.cheer();
  });
}

function mountPage(buildings: SceneNode, visitors: SceneNode, index: number, { x, y }: ScenePlaceholder): SceneNode {
  const page = buildings.createChild(UIPackage.createObject('Strip', `page${index}`));
  page.setPosition(x, y);
  page.addComponent(ZOrder, -x);
  page.addComponent(ZOrderLayout);
  const names = page.container!.children.map((child) => child.name);
  const [from, to] = ['sys_split_z0', 'sys_split_z1'].map((name) => names.indexOf(name));
  const bushes = page.container!.children.slice(from + 1, to);
  for (const bush of bushes) page.wrapChild(bush)!.addComponent(ZOrder);
  // Whoever is put before the marker stays below the fence.
  page.wrapChild('sys_split_z1');
  for (let i = 0; i < 3; i += 1) addCreature(page, index * 3 + i, bushes.length);
  // The first page takes in who walks over it.
  if (index === 0) page.addComponent(SceneStock, visitors, ({ node }: SceneScion) => node.x < pageWidth);
  return page;
}

function fill({ scene, slider }: ReturnType<typeof openScene>): void {
  const buildings = scene.root.createChild('buildings');
  buildings.addComponent(ZOrderLayout);
  const visitors = scene.root.createChild('visitors');
  visitors.addComponent(ZOrderLayout);
  const top = stage.height - pageHeight;
  for (let i = 0; i < pageCount; i += 1) {
    scene.projector
      .addPlaceholder(i * pageWidth, top, pageWidth, pageHeight)
      .setCallback((placeholder) => mountPage(buildings, visitors, i, placeholder));
    slider.addComponent(CameraGlue, (i + 0.5) * pageWidth, stage.height / 2);
  }
  for (let i = 0; i < visitorCount; i += 1) {
    const node = visitors.createChild('visitor');
    const area = inScene(road, { x: (i % pageCount) * pageWidth, y: top });
    node.setPosition(_Math.random_range(area.left, area.right), _Math.random_range(area.top, area.bottom));
    node.addComponent(SceneScion);
    node.addComponent(ZOrder);
    node.addComponent(Walker, visitorRig(people[i % people.length]), 0.9, area);
  }
}

Object.assign(window, { ready: false });
loader.basePath = new URL('/', location.href).href;
await engine.start({ canvas: document.querySelector('canvas'), background: '#7FCFD6' });
const components = Array.from({ length: pageCount }, (_, i) => pageDef(i));
UIPackage.addFile({ name: 'Strip', components, clips: [], atlases: [], pictures: {} });
const strip = openScene();
const rigs = [
  ...people.map(visitorRig),
  ...speciesIds.flatMap((id) => [vornRig(id, 1), vornRig(id, 2), vornRig(id, 3)]),
];
const entries = rigs.map((url) => ({ url, type: 'rig' as const }));
loader.load(
  entries,
  Handler.create(null, () => {
    fill(strip);
    setTimeout(() => Object.assign(window, { ready: true }), 700);
  }),
);
const distance = () => strip.slider.camera.centerX - (strip.slider.curIndex + 0.5) * pageWidth;

// What a test reads.
Object.assign(window, {
  TouchInput,
  strip: () => ({ page: strip.slider.curIndex, off: distance(), gestures: gestures.splice(0) }),
  /** Whether a gesture has come and been answered to its end. */
  atRest: () => gestures.length > 0 && distance() === 0,
  /** Where on the page the body of a creature of the first page is. It waits there: a busy machine may tap much later. */
  creature: () => {
    const { root } = strip.scene;
    let place: number[] = [];
    root.traverse(
      (node) => {
        if (node.name !== 'creature' || node.x > pageWidth) return true;
        node.getComponent(Walker)!.wait();
        place = [strip.scene.scene2stageX(node.x), node.y - 30].map((length) => length * stage.screenScale);
        return false;
      },
      null,
      true,
    );
    return place;
  },
});
