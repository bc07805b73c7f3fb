import { SoundManager } from '../engine/sound/SoundManager';
import { Event } from '../engine/tree/Event';
import type { Node } from '../engine/tree/Node';
import { Point } from '../foundation/geometry';
import { Controller } from './Controller';
import { press } from './press';
import { UiLabel } from './UiLabel';

/**
 * A label that takes presses. A controller named "button" in its component, with the pages "up", "down", "selected", "disabled"
 * (any of them may lack), follows what the button does.
 */
export class UiButton extends UiLabel {
  /** Address and volume of the click of all buttons. */
  static clickSound = '';
  static clickVolume = 1;
  /** Sent when a press, not code, changed `selected`. */
  static readonly CHANGED = 'changed';

  /** "push" comes back up, "check" turns on and off, "radio" turns on and stays. */
  mode: 'push' | 'check' | 'radio' = 'push';
  /** Sound of this button in place of the common one; empty for none. */
  sound: string | null = null;

  private _selected = false;
  private _down = false;
  private _drives: { controller: Controller; page: number } | null = null;
  private readonly _letGo = () => this._setDown(false);

  constructor() {
    super();
    this.displayObject.on(Event.MOUSE_DOWN, this, this._setDown, [true]);
    this.displayObject.on(Event.MOUSE_UP, this, this._setDown, [false]);
    this.displayObject.on(Event.MOUSE_OUT, this, this._setDown, [false]);
    this.displayObject.on(Event.CLICK, this, this._clicked);
  }

  get selected(): boolean {
    return this._selected;
  }

  set selected(selected: boolean) {
    if (selected === this._selected) return;
    this._selected = selected;
    this._showState();
  }

  override get enabled(): boolean {
    return super.enabled;
  }

  override set enabled(enabled: boolean) {
    super.enabled = enabled;
    this._showState();
  }

  override get greyed(): boolean {
    return super.greyed;
  }

  /** Looks disabled, but still takes presses. */
  override set greyed(greyed: boolean) {
    super.greyed = greyed;
    this._showState();
  }

  /** The controller that a press turns, and the page it turns to. What keeps a state is selected while that page shows. */
  get drives(): { controller: Controller; page: number } | null {
    return this._drives;
  }

  set drives(drives: { controller: Controller; page: number } | null) {
    this._drives?.controller.off(Controller.CHANGED, this, this._followPage);
    this._drives = drives;
    drives?.controller.on(Controller.CHANGED, this, this._followPage);
    this._followPage();
  }

  /** Presses the button as a thumb would. */
  fireClick(): void {
    if (!this.enabled || !this.touchable) return;
    const event = new Event();
    event.type = Event.CLICK;
    event.target = this.displayObject;
    this.localToGlobal(0, 0, corner);
    event.stageX = corner.x;
    event.stageY = corner.y;
    for (let node: Node | null = this.displayObject; node && !event._stoped; node = node.parent) {
      event.currentTarget = node;
      node.eventUntil(Event.CLICK, event, (one) => one._sequenceStoped);
    }
  }

  override get asButton(): UiButton {
    return this;
  }

  override _built(): void {
    this._showState();
  }

  protected override get _hasDisabledLook(): boolean {
    return this._states?.pages.includes('disabled') ?? false;
  }

  protected override _disposing(): void {
    this.drives = null;
    this._setDown(false);
    super._disposing();
  }

  private get _states(): Controller | null {
    return this.findController('button');
  }

  private _setDown(down: boolean): void {
    if (down === this._down) return;
    this._down = down;
    if (down) press.letGo = this._letGo;
    else if (press.letGo === this._letGo) press.letGo = null;
    this._showState();
  }

  private _showState(): void {
    const states = this._states;
    if (!states) return;
    const isOff = !this.enabled || this.greyed;
    const wanted = [isOff && 'disabled', this._down && 'down', this._selected && 'selected', 'up'];
    const page = wanted.find((name) => name && states.pages.includes(name));
    if (page) states.pageName = page;
  }

  private _clicked(): void {
    const sound = this.sound ?? UiButton.clickSound;
    const channel = sound ? SoundManager.playSound(sound) : null;
    if (channel) channel.volume *= UiButton.clickVolume;
    const selected = this.mode === 'check' ? !this._selected : this.mode === 'radio' || this._selected;
    const changed = selected !== this._selected;
    this.selected = selected;
    if (this._drives) this._turnPage(this._drives);
    if (changed) this.event(UiButton.CHANGED);
  }

  /** A check button that goes off turns back to the first other page. */
  private _turnPage({ controller, page }: { controller: Controller; page: number }): void {
    const off = this.mode === 'check' && !this._selected;
    controller.page = off ? Number(page === 0) : page;
  }

  private _followPage(): void {
    if (this._drives && this.mode !== 'push') this.selected = this._drives.controller.page === this._drives.page;
  }
}

const corner = new Point();
