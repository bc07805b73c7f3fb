import { SoundManager } from '../engine/sound/SoundManager';
import { Tween } from '../engine/time/Tween';
import { Event } from '../engine/tree/Event';
import type { Node } from '../engine/tree/Node';
import { stage } from '../engine/tree/Stage';
import { Point } from '../foundation/geometry';
import { Controller } from './Controller';
import { GComponent } from './GComponent';
import type { GObject } from './GObject';
import { press } from './press';
import type { UiText } from './texts';
import type { UiList } from './UiList';

/** A component with a title and an icon: children named "title" and "icon". */
export class UiLabel extends GComponent {
  get title(): string {
    return this.getChild('title')?.text ?? '';
  }

  set title(title: string) {
    const child = this.getChild('title');
    if (child) child.text = title;
  }

  override get text(): string {
    return this.title;
  }

  override set text(text: string) {
    this.title = text;
  }

  override get icon(): string {
    return this.getChild('icon')?.icon ?? '';
  }

  override set icon(address: string) {
    const child = this.getChild('icon');
    if (child) child.icon = address;
  }

  get titleColour(): string {
    return this.titleField?.colour ?? '';
  }

  set titleColour(colour: string) {
    if (this.titleField) this.titleField.colour = colour;
  }

  get titleSize(): number {
    return this.titleField?.fontSize ?? 0;
  }

  set titleSize(size: number) {
    if (this.titleField) this.titleField.fontSize = size;
  }

  get titleField(): UiText | null {
    return this.getChild('title')?.asTextField ?? null;
  }

  // Pages set colour and size of a label as they do for a text.
  override get colour(): string {
    return this.titleColour;
  }

  override set colour(colour: string) {
    this.titleColour = colour;
  }

  get fontSize(): number {
    return this.titleSize;
  }

  set fontSize(size: number) {
    this.titleSize = size;
  }

  override get asLabel(): UiLabel {
    return this;
  }
}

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
    return this.getController('button');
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

/** A bar: the child "fill" grows with value / max (a "fill" image by its fill method, anything else by width), "title" shows the numbers. */
export class UiProgress extends GComponent {
  private _value = 0;
  private _max = 100;
  private _titleMode: 'none' | 'percent' | 'value' | 'valueOfMax' = 'none';
  /** What the bar itself wrote last: any other text comes from code. */
  private _written: string | null = null;
  /** How much narrower than the bar the full fill is. */
  private _inset = 0;
  private _glide: Tween | null = null;

  get value(): number {
    return this._value;
  }

  set value(value: number) {
    this._value = value;
    this._show();
  }

  get max(): number {
    return this._max;
  }

  set max(max: number) {
    this._max = max;
    this._show();
  }

  /** What the title shows; text that code wrote itself is left alone. */
  get titleMode(): 'none' | 'percent' | 'value' | 'valueOfMax' {
    return this._titleMode;
  }

  set titleMode(mode: 'none' | 'percent' | 'value' | 'valueOfMax') {
    this._titleMode = mode;
    this._written = this.getChild('title')?.text ?? null;
    this._show();
  }

  /** The title's text, as of a label. */
  override get text(): string {
    return this.getChild('title')?.text ?? '';
  }

  override set text(text: string) {
    const title = this.getChild('title');
    if (title) title.text = text;
  }

  override setSize(width: number, height: number): void {
    super.setSize(width, height);
    // Only now the fill has followed the bar.
    this._show();
  }

  /** Moves to the value in that many seconds. */
  glide(value: number, seconds: number): void {
    this._glide?.clear();
    this._glide = Tween.to(this, { value }, seconds * 1000);
  }

  override get asProgress(): UiProgress {
    return this;
  }

  override _built(): void {
    this._inset = this.width - (this.getChild('fill')?.width ?? 0);
    this._show();
  }

  /** 0 to 1. */
  protected get _part(): number {
    return this._max > 0 ? Math.max(0, Math.min(this._value / this._max, 1)) : 0;
  }

  protected _show(): void {
    const fill = this.getChild('fill');
    const picture = fill?.asImage ?? fill?.asLoader;
    if (picture?.fillMethod) picture.fillAmount = this._part;
    else if (fill) fill.width = this._fullWidth * this._part;
    this._writeTitle();
  }

  protected get _fullWidth(): number {
    return Math.max(0, this.width - this._inset);
  }

  private _writeTitle(): void {
    const title = this.getChild('title');
    if (!title || this._titleMode === 'none' || title.text !== this._written) return;
    const texts = {
      percent: `${Math.floor(this._part * 100)}%`,
      value: String(this._value),
      valueOfMax: `${this._value}/${this._max}`,
    };
    title.text = texts[this._titleMode];
    this._written = title.text;
  }
}

/** A bar with a child "grip" that the player drags. */
export class UiSlider extends UiProgress {
  static readonly CHANGED = 'changed';

  private _grabbed = 0;

  override get asSlider(): UiSlider {
    return this;
  }

  override _built(): void {
    super._built();
    this.getChild('grip')?.displayObject.on(Event.MOUSE_DOWN, this, this._grab);
  }

  protected override _show(): void {
    super._show();
    const grip = this.getChild('grip');
    if (grip) grip.setCorner(this._start + this._fullWidth * this._part - grip.width / 2, grip.top);
  }

  protected override _disposing(): void {
    this._release();
    super._disposing();
  }

  /** Left end of the fill. */
  private get _start(): number {
    return this.getChild('fill')?.left ?? 0;
  }

  private _grab(event: Event): void {
    // The list around it stays where it is.
    event.stopPropagation();
    this.globalToLocal(event.stageX, event.stageY, corner);
    this._grabbed = corner.x - this._fullWidth * this._part;
    stage.on(Event.MOUSE_MOVE, this, this._drag);
    stage.on(Event.ANY_RELEASE, this, this._release);
  }

  private _drag(event: Event): void {
    this.globalToLocal(event.stageX, event.stageY, corner);
    const value = ((corner.x - this._grabbed) / this._fullWidth) * this.max;
    this.value = Math.max(0, Math.min(value, this.max));
    this.event(UiSlider.CHANGED);
  }

  private _release(): void {
    stage.off(Event.MOUSE_MOVE, this, this._drag);
    stage.off(Event.ANY_RELEASE, this, this._release);
  }
}

const CLICK_ITEM: typeof UiList.CLICK_ITEM = 'clickItem';

/** A button that opens a list of choices: its child "list", whose cells are labels or buttons. */
export class UiComboBox extends UiLabel {
  static readonly CHANGED = 'changed';

  private _items: string[] = [];
  private _selectedIndex = -1;

  constructor() {
    super();
    this.displayObject.on(Event.CLICK, this, this._clicked);
  }

  get items(): string[] {
    return this._items;
  }

  set items(items: string[]) {
    this._items = items;
    this.selectedIndex = Math.min(this._selectedIndex, items.length - 1);
  }

  get selectedIndex(): number {
    return this._selectedIndex;
  }

  set selectedIndex(index: number) {
    this._selectedIndex = index;
    this.title = this._items[index] ?? '';
  }

  override get asComboBox(): UiComboBox {
    return this;
  }

  override _built(): void {
    const list = this._list;
    if (!list) return;
    list.visible = false;
    list.setRenderer(this, (index, cell) => {
      cell.text = this._items[index];
    });
    list.on(CLICK_ITEM, this, this._choose);
  }

  private get _list(): UiList | null {
    return this.getChild('list')?.asList ?? null;
  }

  private _clicked(): void {
    const list = this._list;
    if (!list) return;
    list.visible = !list.visible;
    if (list.visible) list.count = this._items.length;
  }

  private _choose(cell: GObject): void {
    const index = this._list!.indexOfCell(cell);
    if (index === this._selectedIndex) return;
    this.selectedIndex = index;
    this.event(UiComboBox.CHANGED);
  }
}
