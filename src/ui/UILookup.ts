import type { GComponent } from '../kit/GComponent';
import type { GObject } from '../kit/GObject';
import { missSlot } from '../kit/missSlot';
import type { Transition } from '../kit/Transition';
import type { UiButton } from '../kit/UiButton';
import type { UiClip } from '../kit/UiClip';
import type { UiComboBox } from '../kit/UiComboBox';
import type { UiGraph } from '../kit/UiGraph';
import type { UiGroup } from '../kit/UiGroup';
import type { UiImage } from '../kit/UiImage';
import type { UiInput } from '../kit/UiInput';
import type { UiLabel } from '../kit/UiLabel';
import type { UiList } from '../kit/UiList';
import type { UiLoader } from '../kit/UiLoader';
import type { UiProgress } from '../kit/UiProgress';
import type { UiRichText } from '../kit/UiRichText';
import type { UiSlider } from '../kit/UiSlider';
import type { UiText } from '../kit/UiText';
import { UIOwner } from './UIOwner';

/** Where a look-up begins: a component, the name of a direct child, or the root when left out. */
export type Parent = GObject | string | null;

/**
 * Finds the direct children of a root object by their names. What is missing, or of another kind, is null; with a root
 * that is no component, everything is missing.
 */
export class UILookup extends UIOwner {
  protected _b_root: GObject | null = null;
  protected _b_rootCom: GComponent | null = null;

  GetUIChild(name: string, parent?: Parent): GObject | null {
    return this._GetUIComp(parent)?.getChild(name) ?? null;
  }

  GetUIChildAt(index: number, parent?: Parent): GObject | null {
    return this._GetUIComp(parent)?.getChildAt(index) ?? null;
  }

  /** -1 for a child that is missing. */
  GetUIIndex(name: string, parent?: Parent): number {
    return this._GetUIComp(parent)?.children.findIndex((child) => child.name === name) ?? -1;
  }

  GetTransition(name: string, parent?: Parent): Transition | null {
    return this._GetUIComp(parent)?.getTransition(name) ?? null;
  }

  GetTransitionAt(index: number, parent?: Parent): Transition | null {
    return this._GetUIComp(parent)?.getTransitionAt(index) ?? null;
  }

  GetUIComp(name: string, parent?: Parent): GComponent | null {
    return this._getAs('asCom', name, parent);
  }

  GetButton(name: string, parent?: Parent): UiButton | null {
    return this._getAs('asButton', name, parent);
  }

  GetLabel(name: string, parent?: Parent): UiLabel | null {
    return this._getAs('asLabel', name, parent);
  }

  GetProgress(name: string, parent?: Parent): UiProgress | null {
    return this._getAs('asProgress', name, parent);
  }

  GetTextField(name: string, parent?: Parent): UiText | null {
    return this._getAs('asTextField', name, parent);
  }

  GetRichTextField(name: string, parent?: Parent): UiRichText | null {
    return this._getAs('asRichTextField', name, parent);
  }

  GetTextInput(name: string, parent?: Parent): UiInput | null {
    return this._getAs('asTextInput', name, parent);
  }

  GetLoader(name: string, parent?: Parent): UiLoader | null {
    return this._getAs('asLoader', name, parent);
  }

  GetList(name: string, parent?: Parent): UiList | null {
    return this._getAs('asList', name, parent);
  }

  GetGraph(name: string, parent?: Parent): UiGraph | null {
    return this._getAs('asGraph', name, parent);
  }

  GetSlider(name: string, parent?: Parent): UiSlider | null {
    return this._getAs('asSlider', name, parent);
  }

  GetComboBox(name: string, parent?: Parent): UiComboBox | null {
    return this._getAs('asComboBox', name, parent);
  }

  GetImage(name: string, parent?: Parent): UiImage | null {
    return this._getAs('asImage', name, parent);
  }

  GetMovieClip(name: string, parent?: Parent): UiClip | null {
    return this._getAs('asMovieClip', name, parent);
  }

  GetGroup(name: string, parent?: Parent): UiGroup | null {
    return this._getAs('asGroup', name, parent);
  }

  /** Writes into a child, if it is there. */
  SetText(name: string, text: string, parent?: Parent): void {
    const child = this.GetUIChild(name, parent);
    if (child) child.text = text;
  }

  /** Shows another picture in a child, if it is there. */
  SetIcon(name: string, url: string, parent?: Parent): void {
    const child = this.GetUIChild(name, parent);
    if (child) child.icon = url;
  }

  /** An object as it is, or the direct child of that name. */
  protected _GetChild(target: GObject | string | null | undefined): GObject | null {
    if (typeof target !== 'string') return target ?? null;
    return (target && this._b_rootCom?.getChild(target)) || null;
  }

  /** A child of another kind is as good as none. */
  private _getAs<Kind extends keyof GObject>(kind: Kind, name: string, parent?: Parent): GObject[Kind] | null {
    const child = this.GetUIChild(name, parent);
    const found = child?.[kind] ?? null;
    if (child && !found) missSlot.use.tell(`${child.parent?.address} has "${name}", but it answers to no "${kind}"`);
    return found;
  }

  private _GetUIComp(parent: Parent | undefined): GComponent | null {
    if (parent === undefined || parent === null) return this._b_rootCom;
    return this._GetChild(parent)?.asCom ?? null;
  }
}
