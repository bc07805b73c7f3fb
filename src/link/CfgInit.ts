import type { ConfigSections } from '../../world/tables/types';
import { AppSetting } from '../foundation/AppSetting';
import { Cfg, replaceCfg } from '../foundation/Cfg';
import { Occlude } from '../foundation/Occlude';
import { ttt } from '../foundation/text';
import { Platform } from '../platform/Platform';
import { ResMgr } from './ResMgr';
import { loadingSlot } from './services';
import { tryAgain } from './tryAgain';
import { VersionCheck } from './VersionCheck';

type Node = Record<string, unknown>;

/** Loads the configuration and fits it to the host and the build that run. */
export class CfgInit {
  /** Calls back when the configuration is there; without one the start waits here, and the loading screen says so. */
  static init(done: () => void): void {
    AppSetting.lan = ResMgr.me.localSet.config?.lan ?? AppSetting.lan;
    CfgInit._readLanOfUI(() => CfgInit._readCfg(done));
  }

  /** The texts of the screens in another language must be there; whoever shows them reads them. */
  private static _readLanOfUI(done: () => void): void {
    if (AppSetting.lan === 'ch') {
      done();
      return;
    }
    loadingSlot.use.setInfo(ttt('读取本地语言包..'), 0.3);
    const withTexts = (ok: boolean) =>
      ok ? done() : CfgInit._fail('local language data read failed.', 'read ui config error', done);
    ResMgr.me.fetchFile('ui.lan.zip', 'json', withTexts, ResMgr.Persist.never, true);
  }

  private static _readCfg(done: () => void): void {
    console.log('read file', 'config.zip');
    loadingSlot.use.setInfo(ttt('更新配置..'), 0.5);
    const withSections = (_ok: boolean, sections: ConfigSections | undefined) => {
      replaceCfg(sections ?? null);
      if (!sections) {
        CfgInit._fail('load config data failed.', 'load config error', done);
        return;
      }
      CfgInit._processCfg();
      done();
    };
    ResMgr.me.fetchFile('config.zip', 'json', withSections, ResMgr.Persist.never, true);
  }

  /** What is missing now may have kept the local settings away, too: they are read again with it. */
  private static _fail(shown: string, logged: string, done: () => void): void {
    loadingSlot.use.debug(logged);
    console.error(logged);
    tryAgain(shown, () => {
      ResMgr.me.sync(VersionCheck.resourceVersion, (error) => {
        if (error) CfgInit._fail(shown, error, done);
        else CfgInit.init(done);
      });
    });
  }

  private static _processCfg(): void {
    Cfg.LocalSetting = ResMgr.me.localSet;
    console.log('配置加载成功！');
    const overlays = [`_${Platform.inst.name}_`, `_${VersionCheck.stateName}_`];
    for (const section of Object.values(Cfg)) overlay(section, overlays);
    if (Occlude.isOccluded(Cfg.Occ?.log)) {
      console.log = () => {};
      console.error = () => {};
    }
  }
}

/** Lets the host's and the build's own values take the place of the general ones, here and where the node leads. */
export function overlay(node: unknown, keys: string[]): void {
  if (!isNode(node)) return;
  for (const key of keys) {
    const values = own(node, key);
    if (!values) continue;
    delete node[key];
    Object.assign(node, values);
  }
  for (const path of (own(node, '_shift_meta_') as string[] | undefined) ?? []) {
    const target = path.split('.').reduce<unknown>(own, node);
    for (const inner of Array.isArray(target) ? target : [target]) overlay(inner, keys);
  }
}

function isNode(value: unknown): value is Node {
  return typeof value === 'object' && value !== null;
}

function own(node: unknown, key: string): unknown {
  return isNode(node) && Object.hasOwn(node, key) ? node[key] : undefined;
}
