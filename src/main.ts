import { engine } from './engine/Engine';
import { loader } from './engine/load/Loader';
import { loadFonts } from './engine/text/loadFonts';
import { stage } from './engine/tree/Stage';
import { Handler } from './foundation/Handler';
import { UIPackage } from './kit/UIPackage';
import { UiRoot } from './kit/UiRoot';

const files = [
  { url: 'local/Loader/Loader.obj', type: 'buffer' },
  { url: 'local/Loader/Loader_atlas0.png', type: 'image' },
  { url: 'local/Loader/Loader_atlas_ji4i2.jpg', type: 'image' },
] as const;

/** Tells whoever photographs the page whether there is something to see. */
const tellReady = (ready: boolean) => Object.assign(window, { ready });

function showLoadingScreen(): void {
  UIPackage.addPackage('local/Loader/Loader');
  const screen = UIPackage.createObject('Loader', 'LoadDlg');
  if (!screen) return;
  stage.addChild(UiRoot.inst.displayObject);
  UiRoot.inst.addChild(screen);
  screen.setSize(stage.width, stage.height);
  engine.render();
  tellReady(true);
}

async function enter(): Promise<void> {
  tellReady(false);
  await engine.start({ canvas: document.querySelector('canvas'), background: '#2A1426' });
  loadFonts(Handler.create(null, () => loader.load([...files], Handler.create(null, showLoadingScreen))));
}

void enter();
