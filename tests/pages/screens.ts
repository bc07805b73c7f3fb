// Shows any screen of the game with a typical state, over a still park: `show` and `draw` are called by whoever takes pictures.
import { engine } from '../../src/engine/Engine';
import { loader } from '../../src/engine/load/Loader';
import { hitTest } from '../../src/engine/pointer/hitTest';
import { loadFonts } from '../../src/engine/text/loadFonts';
import type { Node } from '../../src/engine/tree/Node';
import { Stage, stage } from '../../src/engine/tree/Stage';
import { Handler } from '../../src/foundation/Handler';
import type { GComponent } from '../../src/kit/GComponent';
import type { GObject } from '../../src/kit/GObject';
import { UIPackage } from '../../src/kit/UIPackage';
import { Platform } from '../../src/platform/Platform';
import { DlgBase } from '../../src/ui/DlgBase';
import { DlgLayer } from '../../src/ui/DlgLayer';
import { DlgMgr } from '../../src/ui/DlgMgr';
import { UIWrapperUtil } from '../../src/ui/UIWrapperUtil';
import { vornRig } from '../../world/names';
import { packages } from '../../world/screens/index';
import { type ScreenState, screenStates } from '../../world/screens/states';
import { loadPackages } from './loadPackages';
import { figure, fill } from './typical';

/** Who stands on the meadow, from back to front. */
const herd: [species: number, growth: 1 | 2 | 3, x: number, y: number, scale: number, action?: string][] = [
  [4, 2, 400, 664, -1.05, 'eat'],
  [4, 1, 640, 660, -1.15],
  [4, 3, 206, 712, 1.05],
  [4, 3, 560, 812, -1.1, 'cheer'],
  [4, 1, 350, 850, 1.15, 'walk'],
];

function showPark(name: string): void {
  const page = UIPackage.createObject('GameUI', name)!.asCom!;
  DlgMgr.getLayerRoot(DlgLayer.Scene).addChild(page);
  const stand = () => page.setXY(0, stage.height - page.height);
  stand();
  stage.on('resize', null, stand);
  if (name !== 'MeadowPage') return;
  for (const [species, growth, x, y, scale, action] of herd) {
    const animal = figure({
      rig: vornRig(species, growth),
      action,
      scale: [scale, Math.abs(scale)],
    });
    animal.pos(x, y + 320);
    page.container.addChild(animal);
  }
}

export interface Scene {
  /** "GameUI/MainDlg", back to front. A dimmer lies under those that have one. */
  screens: { address: string; also?: ScreenState; dimmer?: number; layer?: DlgLayer; play?: string[] }[];
  park?: string;
}

/** Opens the screens, in place of those that are open. */
function show({ screens, park = 'MeadowPage' }: Scene): void {
  DlgMgr.traverse((dlg) => void dlg.Close());
  DlgMgr.getLayerRoot(DlgLayer.Scene).removeChildren(true);
  showPark(park);
  for (const { address, also = {}, dimmer = 0, layer, play = [] } of screens) {
    const [pack, name] = address.split('/');
    class Shown extends DlgBase {
      constructor() {
        super(name, layer, pack);
      }
      override OnGetBGAlpha(): number {
        return dimmer;
      }
    }
    DlgMgr.createDlg(Shown, (dlg: DlgBase) => {
      fill(dlg.window, { ...screenStates[name], ...also });
      for (const one of play) dlg.GetTransition(one)?.play();
    });
  }
}

/** Tells of texts that are larger than the box they have to keep. */
function tellOfWideTexts(root: GComponent, path: string): void {
  for (const child of root.children) {
    const at = `${path}/${child.name}`;
    if (child.asCom) tellOfWideTexts(child.asCom, at);
    const text = child.asTextField;
    if (!text?.shown || text.fit !== 'none') continue;
    const [width, height] = [Math.ceil(text.textWidth), Math.ceil(text.textHeight)];
    if (width > text.width + 1 || height > text.height + 4) {
      console.warn(`${at}: "${text.text}" needs ${width} x ${height} and has ${text.width} x ${text.height}`);
    }
  }
}

/** Draws one component alone, a screen or a part of one. Answers where it lies on the page. */
function draw(address: string, also: ScreenState = {}): { x: number; y: number; width: number; height: number } {
  const [pack, name] = address.split('/');
  const shown = UIPackage.createObject(pack, name)!.asCom!;
  show({ screens: [] });
  DlgMgr.getLayerRoot(DlgLayer.Normal).addChild(shown);
  // Screens are as high as the phone, parts of them keep their size.
  if (shown.height === Stage.DESIGN_HEIGHT) shown.setSize(stage.width, stage.height);
  fill(shown, { ...screenStates[name], ...also });
  tellOfWideTexts(shown, name);
  const { screenScale: scale } = stage;
  return { x: 0, y: 0, width: shown.width * scale, height: shown.height * scale };
}

function* buttonsIn(root: GComponent, path: string): Generator<[path: string, button: GObject]> {
  for (const child of root.children) {
    if (!child.shown || !child.touchable) continue;
    const at = `${path}/${child.name}`;
    if (child.asButton) yield [at, child];
    else if (child.asCom) yield* buttonsIn(child.asCom, at);
  }
}

/** Whether a list has to be scrolled before that point of it can be seen. */
function isScrolledAway(object: GObject, x: number, y: number): boolean {
  for (let at = object.parent; at; at = at.parent) {
    const point = at.globalToLocal(x, y);
    if (at.scroll && (point.x < 0 || point.y < 0 || point.x > at.width || point.y > at.height)) return true;
  }
  return false;
}

/** Buttons of the open screens whose middle something else covers. */
function blocked(screen: string): string[] {
  const found: string[] = [];
  DlgMgr.traverse((dlg) => {
    if (dlg.dlgName !== screen) return;
    for (const [path, button] of buttonsIn(dlg.window, screen)) {
      const { x, y } = button.localToGlobal(button.width / 2, button.height / 2);
      if (x < 0 || y < 0 || x > stage.width || y > stage.height || isScrolledAway(button, x, y)) continue;
      let node: Node | null = hitTest(stage, x, y);
      const hit = node;
      while (node && node !== button.displayObject) node = node.parent;
      if (!node) found.push(`${path} is covered by ${hit?.name || hit?.constructor.name}`);
    }
  });
  return found;
}

Object.assign(window, { ready: false, show, draw, blocked });
await engine.start({ canvas: document.querySelector('canvas'), background: '#8FB8A8' });
loader.basePath = `${location.origin}/`;
Platform.init({ createRankPolicy: () => null });
DlgMgr.init();
UIWrapperUtil.init();
loadFonts(Handler.create(null, () => loadPackages(packages, () => Object.assign(window, { ready: true }))));
