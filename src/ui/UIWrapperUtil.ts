import type { GObject } from '../kit/GObject';
import { GObjectPool } from '../kit/GObjectPool';
import { UIPackage } from '../kit/UIPackage';

/** The package that most screens are built from. */
export const mainPackage = 'GameUI';

/** Lends objects that are built from packages, and keeps them when they come back. */
export class UIWrapperUtil {
  private static _pool: GObjectPool;

  /** Once, when the game starts. */
  static init(): void {
    UIWrapperUtil._pool = new GObjectPool();
  }

  static getObject(assetName: string, packageName?: string | null): GObject | null {
    const home = packageName || mainPackage;
    const url = UIPackage.getItemURL(home, assetName);
    if (url) return UIWrapperUtil.getObjectByUrl(url);
    console.log('UIWrapperUtil.getObject : 获取失败 ', assetName, home);
    return null;
  }

  static getObjectByUrl(url: string): GObject | null {
    return UIWrapperUtil._pool.getObject(url);
  }

  static recycleObject(object: GObject | null | undefined): void {
    if (!object || object.disposed) {
      console.log('UIWrapperUtil.recycleObject : 回收失败 ', object);
      return;
    }
    object.removeFromParent();
    UIWrapperUtil._pool.returnObject(object);
  }

  /** Makes sure that so many are at hand. */
  static cacheObject(count: number, assetName: string, packageName?: string | null): void {
    const url = UIPackage.getItemURL(packageName || mainPackage, assetName);
    if (!url) return;
    const objects = Array.from({ length: count }, () => UIWrapperUtil.getObjectByUrl(url));
    for (const object of objects) UIWrapperUtil.recycleObject(object);
  }
}
