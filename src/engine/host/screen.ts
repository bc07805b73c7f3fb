import type { Pointer } from '../pointer/Pointer';
import { Event } from '../tree/Event';
import type { Stage } from '../tree/Stage';
import { PageTextEditor, textEditor } from './textEditor';

const leftButton = 1;
const rightButton = 2;
/** Some browsers count the turns of a wheel in lines of text. */
const pixelsPerLine = 40;

/** What the game is seen on. */
export interface Display {
  /** Pixels of the canvas to one stage unit. */
  readonly resolution: number;
}

/** Where this device shows the game. A host without a page puts its own in place. */
export const display: {
  /** What to draw on; nothing without a page. */
  findCanvas: () => HTMLCanvasElement | null;
  /** Fits the stage to the canvas from now on, and feeds the pointer. */
  open: (canvas: HTMLCanvasElement, stage: Stage, pointer: Pointer) => Display;
  /** The game has something to show: the picture in its place goes. */
  unveil: () => void;
  /** The game runs: what lies around it may load now. */
  surround: () => void;
  /** Words in the place of the picture, when there can't be one. */
  write: (text: string) => void;
  /** Begins anew as soon as the server of the page answers. */
  reopen: () => void;
} = {
  findCanvas: () => globalThis.document?.querySelector?.('canvas') ?? null,
  open: (canvas, stage, pointer) => new Screen(canvas, stage, pointer),
  unveil: () => globalThis.document?.getElementById?.('opening')?.remove(),
  surround: () => globalThis.document?.body?.classList?.add('running'),
  write: writeOnPage,
  reopen: reopenPage,
};

const millisecondsBetweenTries = 5000;

function reopenPage(): void {
  const tryAgain = async () => {
    const answers = await fetch(location.href, { cache: 'no-store' }).then(
      ({ ok }) => ok,
      () => false,
    );
    if (answers) location.reload();
    else reopenPage();
  };
  setTimeout(tryAgain, millisecondsBetweenTries);
}

function writeOnPage(text: string): void {
  const words = document.createElement('p');
  words.textContent = text;
  words.style.cssText =
    'margin: 40vh 10% 0; color: #fff4dc; font: 700 20px/1.6 "Noto Sans SC", sans-serif; text-align: center';
  display.unveil();
  display.findCanvas()?.replaceWith(words);
}

/** The canvas of the page: fits the stage to the box it lies in and feeds the pointer. */
class Screen implements Display {
  private readonly _box: HTMLElement;
  /** Buttons that each pointer holds down; a mouse can press a second one without a new press event. */
  private readonly _held = new Map<number, number>();

  constructor(
    readonly canvas: HTMLCanvasElement,
    private readonly _stage: Stage,
    private readonly _pointer: Pointer,
  ) {
    this._box = canvas.parentElement ?? document.body;
    canvas.style.touchAction = 'none';
    textEditor.current = new PageTextEditor(this._box);
    this._stage.on(Event.RESIZE, this, this._placeCanvas);
    new ResizeObserver(() => this._fit()).observe(this._box);
    this._fit();
    this._listen();
  }

  /**
   * Pixels of the canvas to one stage unit. A monitor with large pixels gets half as many again in each direction: it shows their
   * mean, which smooths every outline as well as four for one would. More than two to a unit are not seen and only cost.
   */
  get resolution(): number {
    const ratio = window.devicePixelRatio || 1;
    return Math.min(2, this._stage.screenScale * Math.max(ratio, Math.min(1.5, 2 * ratio)));
  }

  private _fit(): void {
    this._stage.fit(this._box.clientWidth, this._box.clientHeight);
  }

  private _placeCanvas(): void {
    const { x, y, width, height } = this._stage.screenArea;
    const px = (length: number) => `${length}px`;
    Object.assign(this.canvas.style, {
      position: 'absolute',
      left: px(x),
      top: px(y),
      width: px(width),
      height: px(height),
    });
  }

  private _listen(): void {
    const { canvas } = this;
    for (const type of ['pointerdown', 'pointermove', 'pointerup'] as const) {
      canvas.addEventListener(type, (event) => this._follow(event));
    }
    // A button that was pressed elsewhere is no press here.
    canvas.addEventListener('pointerenter', (event) =>
      this._held.set(idOf(event), event.pointerType === 'mouse' ? event.buttons : 0),
    );
    for (const type of ['pointerleave', 'pointercancel'] as const) {
      canvas.addEventListener(type, (event) => {
        this._held.delete(idOf(event));
        this._pointer.leave(idOf(event));
      });
    }
    canvas.addEventListener('contextmenu', (event) => event.preventDefault());
    canvas.addEventListener('wheel', (event) => this._followWheel(event), { passive: true });
  }

  private _followWheel({ offsetX, offsetY, deltaY, deltaMode, ctrlKey }: WheelEvent): void {
    // With that key the browser changes the size of the page.
    if (ctrlKey) return;
    const { screenScale } = this._stage;
    const way = deltaMode === WheelEvent.DOM_DELTA_LINE ? deltaY * pixelsPerLine : deltaY;
    this._pointer.turnWheel(offsetX / screenScale, offsetY / screenScale, way / screenScale);
  }

  private _follow(event: PointerEvent): void {
    const id = idOf(event);
    const before = this._held.get(id) ?? 0;
    const now = event.buttons;
    this._held.set(id, now);
    const x = event.offsetX / this._stage.screenScale;
    const y = event.offsetY / this._stage.screenScale;
    if (before === now) this._pointer.move(x, y, id);
    for (const button of [leftButton, rightButton]) {
      if (now & ~before & button) this._pointer.press(x, y, id, button === rightButton);
      if (before & ~now & button) this._pointer.release(x, y, id, button === rightButton);
    }
    this.canvas.style.cursor = this._pointer.isOverButton ? 'pointer' : '';
  }
}

/** The mouse is 0, fingers count from 1. */
function idOf(event: PointerEvent): number {
  return event.pointerType === 'mouse' ? 0 : event.pointerId + 1;
}
