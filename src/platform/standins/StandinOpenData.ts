/*
 * Logs each message that a game posts for its friends script, and paints a fixed list of four
 * friends into the widgets described. A message goes to the log and to the optional listener; one
 * addressed to 'GUI' may then change the map of widgets, and schedules a drawing on frameClock.
 * The drawing looks widgets up by id when the pause is over, so it shows what the map holds then.
 */
import { frameClock } from '../../foundation/FrameClock';
import type { HostOpenData, SharedCanvas } from '../minigame/MiniGameHost';

/** Milliseconds until something is drawn. */
const pause = 100;

/**
 * Best score first, since the index decides both the row and the rank. The keys are what a field's
 * name looks up.
 */
const friends: Record<string, string>[] = [
  { name: '阿沃', score: '1280' },
  { name: '石头', score: '960' },
  { name: '小美', score: '640' },
  { name: '豆豆', score: '320' },
];

interface Field {
  type: string;
  name: string;
  const?: string;
  x?: number;
  width?: number;
  style?: { font: string; color: string };
}

interface Widget {
  id: number;
  type: string;
  x: number;
  y: number;
  width: number;
  height: number;
  bg?: { color: string };
  cellWidth: number;
  rowHeight: number;
  vertPadding: number;
  fields?: Field[];
}

type Painter = Pick<
  CanvasRenderingContext2D,
  'save' | 'restore' | 'beginPath' | 'rect' | 'clip' | 'clearRect' | 'fillRect' | 'fillText'
> & { fillStyle: unknown; font: string; textBaseline: string };

/**
 * Plays the host's script for friends: it knows a few, and writes them into the widgets that the game describes. It draws as late
 * as the real one, and never answers.
 */
export class StandinOpenData implements HostOpenData {
  /** What the game has said, as it was then. */
  readonly messages: Record<string, unknown>[] = [];
  private readonly _widgets = new Map<number, Widget>();

  constructor(
    readonly canvas: SharedCanvas & { getContext?: (kind: '2d') => unknown } = { width: 0, height: 0 },
    private readonly _heard?: (message: Record<string, unknown>) => void,
  ) {}

  postMessage(message: object): void {
    // The round trip through JSON detaches the log from the game's object, so later changes there
    // don't reach it.
    const copy = JSON.parse(JSON.stringify(message));
    this.messages.push(copy);
    this._heard?.(copy);
    if (copy._sys_callee !== 'GUI') return;
    if (copy._sys_func === 'render') this._widgets.set(copy.id, copy);
    if (copy._sys_func === 'remove') this._widgets.delete(copy.id);
    // Only ids are fixed now. A widget removed before the pause ends comes back undefined, and
    // _draw skips it.
    const drawn = copy._sys_func === 'renderAll' ? [...this._widgets.keys()] : [copy.id];
    frameClock.later(pause, () => {
      for (const id of drawn) this._draw(this._widgets.get(id));
    });
  }

  private _draw(widget: Widget | undefined): void {
    // The default canvas has no getContext; messages are still logged there, but nothing is
    // painted.
    const painter = this.canvas.getContext?.('2d') as Painter | undefined;
    if (!painter || !widget) return;
    const { x, y, width, height, bg, rowHeight, vertPadding } = widget;
    painter.save();
    painter.beginPath();
    painter.rect(x, y, width, height);
    // Holds long texts and surplus rows inside the widget; without the restore below, this clip
    // would also cut the next widget.
    painter.clip();
    painter.clearRect(x, y, width, height);
    if (bg) {
      painter.fillStyle = bg.color;
      painter.fillRect(x, y, width, height);
    }
    painter.textBaseline = 'middle';
    for (const [i] of friends.entries()) {
      // With y 100, rowHeight 60 and vertPadding 10, the third row has its middle at 100 + 2 * 70
      // + 30 = 270.
      if (widget.fields) this._drawRow(painter, widget, i, y + i * (rowHeight + vertPadding) + rowHeight / 2);
    }
    painter.restore();
  }

  private _drawRow(painter: Painter, { x, fields = [], cellWidth }: Widget, place: number, middle: number): void {
    let next = 0;
    for (const field of fields) {
      const left = field.x ?? next;
      // A field without x starts where the last one ended: after widths of 60 and 200, the third
      // begins at 260.
      next = left + (field.width ?? cellWidth);
      const known = field.name === 'const' ? field.const : friends[place][field.name];
      // The page's own letters, since not every machine has Chinese ones.
      painter.font = (field.style?.font ?? '26px sans-serif').replace('sans-serif', '"Noto Sans SC", sans-serif');
      painter.fillStyle = field.style?.color ?? '#000000';
      painter.fillText(field.type === 'rank' ? String(place + 1) : (known ?? ''), x + left, middle);
    }
  }
}
