import type { PackageFile } from '../../world/format/package';
import type { Texture } from '../engine/pixi';
import type { GObject } from './GObject';

/** What is told of every object while a component is being built. */
// biome-ignore lint/suspicious/noExplicitAny: the collector belongs to whoever installs the hook
export type ProcessHook = (object: GObject, collector: any) => void;

/** The packages that the game has loaded, and the one place that builds objects from them. */
export declare class UIPackage {
  /** Extension of the description files; a setting of the whole program. */
  static fileExtension: string;
  /** Registers a package whose files are in the loader's cache: "path.obj" and its atlases. Once per name. */
  static addPackage(path: string): UIPackage | null;
  static getByName(name: string): UIPackage | null;
  /** The object that the hook is handed while it is set. */
  // biome-ignore lint/suspicious/noExplicitAny: the collector belongs to whoever installs the hook
  static customUICollector: any;
  /** Called inside the build for every object made from a package, children and cells included, children first. */
  static setupCustomProcess(hook: ProcessHook | null): void;

  /** A new object, complete and attached nowhere; null for a missing asset. */
  static createObject(packageName: string, assetName: string): GObject | null;
  static createObjectFromURL(address: string): GObject | null;
  /** "ui://Package/asset", or null when there is no such asset. */
  static getItemURL(packageName: string, assetName: string): string | null;
  /** The picture behind an address, or null. */
  static getTexture(address: string): Texture | null;

  readonly name: string;
  readonly file: PackageFile;
}
