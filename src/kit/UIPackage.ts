import type { PackageFile, PictureFrame } from '../../world/format/package';
import type { ClipDef } from '../../world/format/screen';
import { loader } from '../engine/load/Loader';
import { Rectangle, Texture } from '../engine/pixi';
import { Zip } from '../foundation/Zip';
import { buildAsset, ComponentPlan } from './build';
import type { GObject } from './GObject';
import type { Picture } from './PictureView';

/** What is told of every object while a component is being built. */
// biome-ignore lint/suspicious/noExplicitAny: the collector belongs to whoever installs the hook
export type ProcessHook = (object: GObject, collector: any) => void;

const scheme = 'ui://';

/** What an address leads to. */
export interface Asset {
  address: string;
  component?: ComponentPlan;
  clip?: ClipDef;
  picture?: Picture;
  home: UIPackage;
}

/** The packages that the game has loaded, and the one place that builds objects from them. */
export class UIPackage {
  /** Extension of the description files; a setting of the whole program. */
  static fileExtension = 'obj';
  /** The object that the hook is handed while it is set. */
  // biome-ignore lint/suspicious/noExplicitAny: the collector belongs to whoever installs the hook
  static customUICollector: any = null;

  private static _hook: ProcessHook | null = null;
  private static readonly _packages = new Map<string, UIPackage>();
  private static readonly _byPath = new Map<string, UIPackage>();

  private readonly _components = new Map<string, ComponentPlan>();
  private readonly _clips = new Map<string, ClipDef>();
  private readonly _pictures = new Map<string, Picture>();

  /** Registers a package whose files are in the loader's cache: "path.obj" and its atlases. Once per name. */
  static addPackage(path: string): UIPackage | null {
    const known = UIPackage._byPath.get(path);
    if (known) return known;
    const bytes = loader.getRes(`${path}.${UIPackage.fileExtension}`);
    if (!bytes) return null;
    let file: PackageFile;
    try {
      file = Zip.inflate2json(bytes);
    } catch (error) {
      console.error(`The package ${path} can't be read.`, error);
      return null;
    }
    const folder = path.slice(0, path.lastIndexOf('/') + 1);
    const pack = UIPackage.addFile(file, (atlas) => loader.getTexture(folder + file.atlases[atlas]));
    UIPackage._byPath.set(path, pack);
    return pack;
  }

  /** Registers a package that stands in memory; its atlases are asked for when a picture is first shown. */
  static addFile(file: PackageFile, atlas: (index: number) => Texture | null = () => null): UIPackage {
    const known = UIPackage._packages.get(file.name);
    if (known) return known;
    const pack = new UIPackage(file, atlas);
    UIPackage._packages.set(file.name, pack);
    return pack;
  }

  static getByName(name: string): UIPackage | null {
    return UIPackage._packages.get(name) ?? null;
  }

  /** Called inside the build for every object made from a package, children and cells included, children first. */
  static setupCustomProcess(hook: ProcessHook | null): void {
    UIPackage._hook = hook;
  }

  /** A new object, complete and attached nowhere; null for a missing asset. */
  static createObject(packageName: string, assetName: string): GObject | null {
    const asset = UIPackage.getByName(packageName)?.find(assetName);
    return asset ? buildAsset(asset) : null;
  }

  static createObjectFromURL(address: string): GObject | null {
    const asset = UIPackage.findByURL(address);
    return asset ? buildAsset(asset) : null;
  }

  /** How a component is built, and copies of it that are built ahead. */
  static getPlan(packageName: string, assetName: string): ComponentPlan | null {
    return UIPackage.getByName(packageName)?.find(assetName)?.component ?? null;
  }

  /** "ui://Package/asset", or null when there is no such asset. */
  static getItemURL(packageName: string, assetName: string): string | null {
    return UIPackage.getByName(packageName)?.find(assetName)?.address ?? null;
  }

  /** What an address of the form "ui://Package/asset" leads to. */
  static findByURL(address: string): Asset | null {
    if (!address.startsWith(scheme)) return null;
    const slash = address.indexOf('/', scheme.length);
    if (slash < 0) return null;
    return UIPackage.getByName(address.slice(scheme.length, slash))?.find(address.slice(slash + 1)) ?? null;
  }

  /** Tells the hook of an object that has just been built. */
  static _process(object: GObject): void {
    UIPackage._hook?.(object, UIPackage.customUICollector);
  }

  private constructor(
    readonly file: PackageFile,
    private readonly _atlas: (index: number) => Texture | null,
  ) {
    for (const component of file.components) this._components.set(component.name, new ComponentPlan(component, this));
    for (const clip of file.clips) this._clips.set(clip.name, clip);
  }

  get name(): string {
    return this.file.name;
  }

  /** Its components have changed: what was built ahead is out of date. */
  dropCopies(): void {
    for (const plan of this._components.values()) plan.dropCopies();
  }

  /** An asset of this package by its name, or of any by its address. */
  find(name: string): Asset | null {
    if (name.startsWith(scheme)) return UIPackage.findByURL(name);
    const component = this._components.get(name);
    const clip = component ? undefined : this._clips.get(name);
    const picture = component || clip ? undefined : (this.picture(name) ?? undefined);
    if (!component && !clip && !picture) return null;
    return { address: `${scheme}${this.name}/${name}`, component, clip, picture, home: this };
  }

  /** A picture by its name; the same object each time. */
  picture(name: string): Picture | null {
    const known = this._pictures.get(name);
    if (known) return known;
    const frame = Object.hasOwn(this.file.pictures, name) ? this.file.pictures[name] : null;
    if (!frame) return null;
    const picture = this._cut(frame);
    // An atlas that has yet to come is looked for again next time.
    if (picture.texture) this._pictures.set(name, picture);
    return picture;
  }

  private _cut(frame: PictureFrame): Picture {
    const { atlas, rect, width, height, offset = [0, 0], nine, density } = frame;
    const sheet = this._atlas(atlas);
    const texture = sheet && new Texture({ source: sheet.source, frame: new Rectangle(...rect) });
    return { width, height, nine, texture, inside: [...offset, rect[2] / density, rect[3] / density] };
  }
}
