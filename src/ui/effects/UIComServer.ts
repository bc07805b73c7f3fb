import type { NodeComponent } from '../../engine/tree/NodeComponent';
import { Cfg } from '../../foundation/Cfg';
import type { GObject } from '../../kit/GObject';
import { UIPackage } from '../../kit/UIPackage';
import { UIOpBind } from './UIOpBind';
import { UIOpBreath } from './UIOpBreath';
import { UIOpBubble } from './UIOpBubble';
import type { UIOpCom } from './UIOpCom';
import { UIOpMissle } from './UIOpMissle';

/** Keeps the effects of the window that is being built. */
interface Collector {
  addCustomUI(ui: GObject, com: NodeComponent): void;
}

/** One effect as a package describes it: its type, and parameters that the type knows. */
interface Entry {
  type?: string;
  [parameter: string]: unknown;
}

/** Makes an effect; true when it has. */
type Creator = (type: string, entry: Entry, args: unknown, ui: GObject, collector?: Collector | null) => boolean;

interface Description {
  entries: Entry | Entry[];
  args?: unknown;
}

const types = new Map<string, new () => UIOpCom>([
  ['bind', UIOpBind],
  ['breath', UIOpBreath],
  ['bubble', UIOpBubble],
  ['missle', UIOpMissle],
]);

/**
 * Gives UI objects the effects that their packages name: in the object's data text, as "#" and JSON, or as "@" and where the
 * effect stands in the configuration, with "=" and JSON for what is different here.
 */
export class UIComServer {
  private static _me: UIComServer | null = null;

  private readonly _creators = new Map<string, Creator>();
  private _defaultCreator: Creator | null = null;

  constructor() {
    if (UIComServer._me) throw new Error('UIComServer created more than once!');
    UIComServer._me = this;
    UIPackage.setupCustomProcess((ui, collector) => this._handleProcessUI(ui, collector));
    this.setDefaultUIComCreator(this._createDefaultUICom, this);
  }

  static get me(): UIComServer | null {
    return UIComServer._me;
  }

  /** Makes what no other creator has made. */
  setDefaultUIComCreator(creator: Creator | null, receiver?: unknown): void {
    this._defaultCreator = creator?.bind(receiver) ?? null;
  }

  addUIComCreator(type: string, creator: Creator | null, receiver?: unknown): void {
    if (creator) this._creators.set(type, creator.bind(receiver));
  }

  removeUIComCreator(type: string): void {
    this._creators.delete(type);
  }

  applyCom(type: string, entry: Entry, args: unknown, ui: GObject, collector?: Collector | null): boolean {
    const made = this._creators.get(type)?.(type, entry, args, ui, collector);
    return made === true || (this._defaultCreator?.(type, entry, args, ui, collector) ?? false);
  }

  _createDefaultUICom(type: string, entry: Entry, args: unknown, ui: GObject, collector?: Collector | null): boolean {
    const Com = types.get(type);
    if (!Com) return false;
    const com = ui.displayObject.addCom(Com, ui, entry, args);
    collector?.addCustomUI(ui, com);
    return true;
  }

  _handleProcessUI(ui: GObject, collector?: Collector | null): void {
    const { customData: text } = ui;
    if (typeof text !== 'string' || text.length < 2 || !'#@'.includes(text[0])) return;
    const description = read(text);
    if (!description) {
      console.error('UI Com error: ', text);
      return;
    }
    const { entries, args } = description;
    if (!Array.isArray(entries)) {
      if (entries?.type) this.applyCom(entries.type, entries, args, ui, collector);
      return;
    }
    entries.forEach((entry, i) => {
      if (entry?.type) this.applyCom(entry.type, entry, Array.isArray(args) ? args[i] : undefined, ui, collector);
    });
  }
}

/** Null when the text leads nowhere, or can't be read: the screen around it must stand all the same. */
function read(text: string): Description | null {
  try {
    if (text[0] === '#') return { entries: JSON.parse(text.slice(1)) };
    const equals = text.indexOf('=');
    const path = text.slice(1, equals < 0 ? undefined : equals);
    const entries = find(path) as Entry;
    const json = equals < 0 ? '' : text.slice(equals + 1);
    return entries ? { entries, args: json ? JSON.parse(json) : undefined } : null;
  } catch {
    return null;
  }
}

/** What stands in the configuration under these names with dots between them. */
function find(path: string): unknown {
  let value: unknown = Cfg;
  for (const name of path.split('.')) {
    if (!value || !Object.hasOwn(value, name)) return null;
    value = (value as Record<string, unknown>)[name];
  }
  return value;
}
