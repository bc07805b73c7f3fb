/*
 * Shows the frame rate, the number of nodes and the number of running timers on the topmost layer.
 * The static toggle creates the single instance or closes it, and the instance hooks itself into
 * the frame loop for as long as it lives. Frames and their times add up until half a second is
 * full, then the text is rewritten and both sums start again from zero.
 */
import { Text } from '../engine/text/Text';
import type { Node } from '../engine/tree/Node';
import { stage } from '../engine/tree/Stage';
import { frameClock } from '../foundation/FrameClock';
import { TimerServer } from '../foundation/TimerServer';
import { StageLayer } from '../ui/StageLayer';

/** Milliseconds from one reading to the next. */
const pause = 500;

/** How fast the game runs, written over everything. */
export class PerformancePanel {
  private static _shown: PerformancePanel | null = null;

  private readonly _text = new Text();
  private _frames = 0;
  private _time = 0;

  static toggle(): void {
    if (PerformancePanel._shown) PerformancePanel._shown._close();
    else PerformancePanel._shown = new PerformancePanel();
  }

  private constructor() {
    Object.assign(this._text, { fontSize: 24, colour: '#ffffff', outline: '#000000', touchable: false });
    StageLayer.top.addChild(this._text).pos(0, 300);
    frameClock.loop(this, this._count);
  }

  private _close(): void {
    PerformancePanel._shown = null;
    // Leaves the loop before the text is destroyed, so that no later frame writes to it.
    frameClock.clear(this, this._count);
    this._text.destroy();
  }

  private _count(): void {
    this._frames += 1;
    this._time += frameClock.delta;
    if (this._time < pause) return;
    // Divides by the time really gathered, not by 500: 30 frames in 510 ms give 58.8, shown as 59.
    const lines = [
      `FPS ${Math.round((this._frames * 1000) / this._time)}`,
      `节点 ${countNodes(stage)}`,
      `定时器 ${TimerServer.me.timerCount}`,
    ];
    this._text.text = lines.join('\n');
    this._frames = 0;
    this._time = 0;
  }
}

function countNodes(node: Node): number {
  // The 1 is the node itself, so a node with two leaves counts 3.
  return node.children.reduce((sum, child) => sum + countNodes(child), 1);
}
