import { FreeList } from '../foundation/ferrun/FreeList';
import { TimerServer } from '../foundation/TimerServer';
import { GComponent } from '../kit/GComponent';
import { UIPackage } from '../kit/UIPackage';
import { UiRoot } from '../kit/UiRoot';
import { Platform } from '../platform/Platform';
import type { DlgBase } from './DlgBase';
import { DlgLayer } from './DlgLayer';
import { UIComServer } from './effects/UIComServer';
import { StageLayer } from './StageLayer';

type DlgClass<D extends DlgBase> = new () => D;
type Ready<D extends DlgBase> = ((dlg: D) => unknown) | null;

/**
 * Opens, finds and closes the screens of the game by their classes. For a screen whose package is loaded, `callback` runs
 * before the call returns.
 */
export class DlgMgr {
  /** All that are loading or built, the oldest first. */
  private static _dlgs = new FreeList<DlgBase>();
  private static _layers: GComponent[] = [];
  private static _windowToDispose: GComponent[] = [];

  /** Once, before the first screen. */
  static init(): void {
    new UIComServer();
    DlgMgr._layers = Array.from({ length: DlgLayer.LayerCount }, () => UiRoot.inst.addChild(new GComponent()));
    UIPackage.fileExtension = 'obj';
    StageLayer.ui.addChild(UiRoot.inst.displayObject);
  }

  static getLayerRoot(layer: DlgLayer): GComponent {
    return DlgMgr._layers[layer];
  }

  /** Always a new one; message boxes and tips may be open several times. */
  static createDlg<D extends DlgBase>(type: DlgClass<D>, callback?: Ready<D>): void {
    const dlg = new type();
    DlgMgr._dlgs.push(dlg);
    dlg._init();
    DlgMgr._whenBuilt(dlg, callback);
  }

  /** The open one, docked out again, or a new one. A hidden one stays hidden. */
  static fetchDlg<D extends DlgBase>(type: DlgClass<D>, callback?: Ready<D>): void {
    const dlg = DlgMgr._getDlg(type);
    if (!dlg) {
      DlgMgr.createDlg(type, callback);
      return;
    }
    if (dlg.valid) dlg._dockOut();
    DlgMgr._whenBuilt(dlg, callback);
  }

  /** The open one, if it is built. */
  static getDlg<D extends DlgBase>(type: DlgClass<D>): D | null {
    return (DlgMgr._dlgs.findFirstIf((dlg) => dlg.valid && dlg instanceof type) as D | undefined) ?? null;
  }

  /** Calls back with the open one, once it is built; never when there is none. */
  static getDlgSafe<D extends DlgBase>(type: DlgClass<D>, callback: Ready<D>): void {
    const dlg = DlgMgr._getDlg(type);
    if (dlg) DlgMgr._whenBuilt(dlg, callback);
  }

  static closeDlg<D extends DlgBase>(type: DlgClass<D>): void {
    DlgMgr.getDlgSafe(type, (dlg) => dlg.Close());
  }

  static hideDlg<D extends DlgBase>(type: DlgClass<D>): void {
    DlgMgr.getDlgSafe(type, (dlg) => dlg.Hide());
  }

  static showDlg<D extends DlgBase>(type: DlgClass<D>): void {
    DlgMgr.getDlgSafe(type, (dlg) => dlg.Show());
  }

  static fetchShowDlg<D extends DlgBase>(type: DlgClass<D>, callback?: Ready<D>): void {
    DlgMgr.fetchDlg(type, (dlg) => {
      dlg.Show();
      callback?.(dlg);
    });
  }

  /** Shows a hidden one, hides a shown one, opens a missing one. */
  static toggleDlg<D extends DlgBase>(type: DlgClass<D>): void {
    const dlg = DlgMgr._getDlg(type);
    if (!dlg) DlgMgr.fetchShowDlg(type);
    else if (dlg.valid) dlg.visible = !dlg.visible;
    else DlgMgr.hideDlg(type);
  }

  /** Visits the built ones, with the letter "r" in `tag` also those that load; an answer of false ends it. */
  static traverse(callback: (dlg: DlgBase) => unknown, thisObj?: unknown, tag = ''): void {
    DlgMgr._dlgs.foreach_safe((dlg) => {
      const wanted = dlg.valid || (dlg.closed ? tag.includes('c') : tag.includes('r'));
      return wanted ? callback.call(thisObj, dlg) : true;
    });
  }

  static print(): void {
    DlgMgr.traverse(
      (dlg) => {
        const state = dlg.valid ? '正常' : dlg.closed ? '已关闭' : '准备中';
        console.log('dlg', dlg.dlgName, state, dlg.forbidWxUserBtn);
      },
      null,
      'cr',
    );
  }

  /** The host's profile button shows only while no screen that is to be seen forbids it. */
  static checkUserInfoBtn(_from: string): void {
    let allowed = true;
    DlgMgr.traverse((dlg) => {
      allowed = !(dlg.visible && dlg.forbidWxUserBtn);
      return allowed;
    });
    Platform.inst.piBtn.visible = allowed;
  }

  /** Ends the window of a closed screen in the next frame: whoever is just being called from it may finish. */
  static disposeWindow(win: GComponent): null {
    win.touchable = false;
    if (!DlgMgr._windowToDispose.length) TimerServer.me.nextFrame(DlgMgr, DlgMgr._disposeWindows);
    DlgMgr._windowToDispose.push(win);
    return null;
  }

  static _internal_removeDlg(dlg: DlgBase): void {
    DlgMgr._dlgs.remove(dlg);
  }

  private static _disposeWindows(): void {
    const windows = DlgMgr._windowToDispose;
    DlgMgr._windowToDispose = [];
    for (const win of windows) win.dispose();
  }

  private static _getDlg<D extends DlgBase>(type: DlgClass<D>): D | null {
    return (DlgMgr._dlgs.findFirstIf((dlg) => !dlg.closed && dlg instanceof type) as D | undefined) ?? null;
  }

  private static _whenBuilt<D extends DlgBase>(dlg: D, callback: Ready<D> | undefined): void {
    if (!callback || dlg.closed) return;
    if (dlg.valid) callback(dlg);
    else dlg.__initback = callback as (dlg: DlgBase) => unknown;
  }
}
