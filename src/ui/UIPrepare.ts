import { loader, type ResourceEntry } from '../engine/load/Loader';
import { Cfg } from '../foundation/Cfg';
import { frameClock } from '../foundation/FrameClock';
import { Handler } from '../foundation/Handler';
import { ttt } from '../foundation/text';
import { LoadDlg } from './dialogs/LoadDlg';
import { MessageTip } from './dialogs/MessageTip';
import { UILoader, type UIPackInfo } from './UILoader';

/** Lies among the program's own files. */
const loadingPackage = 'local/Loader/Loader';
const loadingFiles: ResourceEntry[] = [
  { url: `${loadingPackage}.obj`, type: 'buffer' },
  { url: `${loadingPackage}_atlas0.png`, type: 'image' },
  { url: `${loadingPackage}_atlas_ji4i2.jpg`, type: 'image' },
];

const millisecondsUntilRepeat = 1888;
const mostRepeats = 3;

/** The packages that the game can't start without. */
export class UIPrepare {
  /** What the loading screen needs. The callback gets an error, or nothing. */
  static loadLoader(callback: (error: string | null) => void): void {
    const loaded = (came: boolean) => {
      const ready = came && UILoader.me.addPackage('Loader', loadingPackage);
      callback(ready ? null : 'loader loaded failed');
    };
    loader.load(loadingFiles, Handler.create(null, loaded));
  }

  /** The main package; goes on until it is there. */
  static loadMain(callback: (result: string) => void): void {
    UILoader.me.preparePack(
      Cfg.PackageLoadCfg.gameUI as UIPackInfo,
      (_pack: unknown, ready: boolean) => {
        if (ready) UIPrepare._goOn(callback, 0);
        else UIPrepare._tellFailure();
      },
      null,
      true,
    );
  }

  /** The package stays, whatever the next step of the start does with it: only that step is tried again. */
  private static _goOn(callback: (result: string) => void, repeats: number): void {
    try {
      callback('success');
    } catch (error) {
      console.error('add package main failed!', error);
      if (repeats === mostRepeats) LoadDlg.popError(ttt('加载主界面失败'));
      else frameClock.later(millisecondsUntilRepeat, () => UIPrepare._goOn(callback, repeats + 1));
    }
  }

  private static _tellFailure(): void {
    LoadDlg.popError(ttt('加载主界面失败'));
    console.log('>>>>>  estr ', 'loader main failed');
    MessageTip.popTip(ttt('加载失败，请检查网络状态！'), MessageTip.LoaderWarn, 1);
  }
}
