import type { GComponent } from '../kit/GComponent';
import type { GObject } from '../kit/GObject';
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
    return this.GetUIChild(name, parent)?.asCom ?? null;
  }

  GetButton(name: string, parent?: Parent): UiButton | null {
    return this.GetUIChild(name, parent)?.asButton ?? null;
  }

  GetLabel(name: string, parent?: Parent): UiLabel | null {
    return this.GetUIChild(name, parent)?.asLabel ?? null;
  }

  GetProgress(name: string, parent?: Parent): UiProgress | null {
    return this.GetUIChild(name, parent)?.asProgress ?? null;
  }

  GetTextField(name: string, parent?: Parent): UiText | null {
    return this.GetUIChild(name, parent)?.asTextField ?? null;
  }

  GetRichTextField(name: string, parent?: Parent): UiRichText | null {
    return this.GetUIChild(name, parent)?.asRichTextField ?? null;
  }

  GetTextInput(name: string, parent?: Parent): UiInput | null {
    return this.GetUIChild(name, parent)?.asTextInput ?? null;
  }

  GetLoader(name: string, parent?: Parent): UiLoader | null {
    return this.GetUIChild(name, parent)?.asLoader ?? null;
  }

  GetList(name: string, parent?: Parent): UiList | null {
    return this.GetUIChild(name, parent)?.asList ?? null;
  }

  GetGraph(name: string, parent?: Parent): UiGraph | null {
    return this.GetUIChild(name, parent)?.asGraph ?? null;
  }

  GetSlider(name: string, parent?: Parent): UiSlider | null {
    return this.GetUIChild(name, parent)?.asSlider ?? null;
  }

  GetComboBox(name: string, parent?: Parent): UiComboBox | null {
    return this.GetUIChild(name, parent)?.asComboBox ?? null;
  }

  GetImage(name: string, parent?: Parent): UiImage | null {
    return this.GetUIChild(name, parent)?.asImage ?? null;
  }

  GetMovieClip(name: string, parent?: Parent): UiClip | null {
    return this.GetUIChild(name, parent)?.asMovieClip ?? null;
  }

  GetGroup(name: string, parent?: Parent): UiGroup | null {
    return this.GetUIChild(name, parent)?.asGroup ?? null;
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

  private _GetUIComp(parent: Parent | undefined): GComponent | null {
    if (parent === undefined || parent === null) return this._b_rootCom;
    return this._GetChild(parent)?.asCom ?? null;
  }
}
