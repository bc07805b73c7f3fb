import type { Sprite } from '../engine/tree/Sprite';
import type { Listener } from '../foundation/EventDispatcher';
import { Slot } from '../foundation/Slot';
import type { GObject } from '../kit/GObject';
import type { BannerRequest } from '../platform/ads';

/** Guides point at targets of the screens, and hold the screens still while they run. */
export interface Guides {
  isGuiding(): boolean;
  /** Whether the guide of that name is the one that runs. */
  checkIsGuiding(name: string | undefined): boolean;
  /** An id that is bound already keeps its target. */
  bindBtn(id: string | number, target: GObject): void;
  /** Forgets the target of the id; with an object, only when it is that one. */
  unbindBtn(id: string | number, target?: GObject): void;
}

export const guideSlot = new Slot<Guides>('guides', {
  isGuiding: () => false,
  checkIsGuiding: () => false,
  bindBtn: () => {},
  unbindBtn: () => {},
});

/** How much of the park an open dialog leaves to be seen; the park's own levels. */
export interface ParkVisibility {
  pushState(entry: { dlgName: string; state: number }): void;
  removeState(dlgName: string): void;
}

export const parkVisibilitySlot = new Slot<ParkVisibility>('park visibility', {
  pushState: () => {},
  removeState: () => {},
});

/** Something of the 3D layer that can stand over a screen. */
export interface Object3D {
  /** The 3D scene that shows it; nothing before it is put into one. */
  readonly scene: unknown;
  putInScene(scene: unknown): void;
}

/** Keeps a 3D object at the place of a UI object. */
export interface Binding3D {
  readonly objUI: GObject;
  readonly obj3D: Object3D;
  /** Whether the 3D object ends with the binding. */
  hold: boolean;
  /** Comes on top of the UI object's own scale; -1 mirrors. */
  scaleX: number;
  setOffset(x?: number, y?: number): this;
  /** Sizes the object for stages that are higher or lower than the design. */
  adjustUIScale(): this;
  /** Called once, when the binding ends. */
  setUnbindCallback(callback: Listener, caller?: unknown): void;
}

/** The 3D layer of the screens. */
export interface Layer3D {
  /** A new 3D scene inside that node. */
  createScene(parent: Sprite): unknown;
  /** `track` "" places the object once; anything else lets it follow. */
  bind(target: GObject, object: Object3D, track?: string, hold?: boolean): Binding3D;
  unbind(binding: Binding3D): void;
  /** Plays for so many seconds, or its own length. `ended` runs exactly once, later: at the end, or when it is destroyed. */
  createEffect(name: string, duration: number | undefined, ended: (effect: Object3D) => void): Object3D;
  /** Loads an effect that may soon be played. */
  preloadEffect(name: string): void;
}

/** While it is empty, particle effects are over as soon as they begin. */
export const layer3DSlot = new Slot<Layer3D>('3D layer', { preloadEffect: () => {} });

/** What the host's script for friends draws into the screens. */
export interface OpenWidgets {
  removeWidget(widget: object): void;
}

export const openWidgetSlot = new Slot<OpenWidgets>('open data widgets', { removeWidget: () => {} });

/** Banners over the screens; the newest request of all open dialogs holds. */
export interface Banners {
  opBanner(request: BannerRequest, from: string): void;
  cancel(user: object, from: string): void;
  /** Shows another one in the place of the present one, if there is one. */
  refreshBanner(): void;
}

export const bannerSlot = new Slot<Banners>('banners', {
  opBanner: () => {},
  cancel: () => {},
  refreshBanner: () => {},
});
