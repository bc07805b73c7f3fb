import { stage } from '../../engine/tree/Stage';
import { _Math } from '../../foundation/_Math';
import type { GObject } from '../../kit/GObject';
import { Image3D } from '../../scene/three/Image3D';
import type { Binding3D } from '../../ui/services';
import type { UIBase } from '../../ui/UIBase';
import { DigMaskLayer } from './DigMaskLayer';

/** Something that lies over a UI object until it is wiped away. */
export interface MaskLayer {
  hook: GObject;
  bg: string;
  /** Stamps of a touch, and of the way that a finger goes. */
  penHead: string;
  penTrace: string;
  /** Side of the squares that take one stamp each. */
  density?: number;
  offsetX?: number;
  offsetY?: number;
}

/** Hears where the pen was, in the hook's own space. */
type Drawn = ((x: number, y: number) => void) | null;

const usualStep = 10;

/** Layers that the player wipes away. Places are those of the stage. */
export class DigMask {
  private readonly _layers: { def: MaskLayer; eraser: DigMaskLayer; binding: Binding3D }[];
  private _penStep: number;

  /** `penStep` is the way between two stamps. */
  constructor(
    private readonly _owner: UIBase,
    layers: readonly MaskLayer[],
    penStep?: number,
    private readonly _drawn: Drawn = null,
  ) {
    this._penStep = penStep || usualStep;
    this._layers = layers.map((def) => this._cover(def));
  }

  get penStep(): number {
    return this._penStep;
  }

  set penStep(step: number | null | undefined) {
    this._penStep = _Math.clamp(2, 1000, step || usualStep);
  }

  dispose(): void {
    for (const { eraser, binding } of this._layers.splice(0)) {
      this._owner.unbindObj3D(binding);
      eraser.dispose();
    }
  }

  drawMaskPen(x: number, y: number, isTrace = false): void {
    for (const { def, eraser } of this._layers) {
      const { hook, penTrace, penHead, offsetX = 0, offsetY = 0 } = def;
      const pen = hook.globalToLocal(x, y);
      eraser.renderMask(isTrace ? penTrace : penHead, pen.x + offsetX, pen.y + offsetY, 1);
      this._drawn?.(pen.x, pen.y);
    }
  }

  /** False for a way that is too short yet. */
  drawMaskPenTrace(fromX: number, fromY: number, toX: number, toY: number): boolean {
    const [dx, dy, step] = [toX - fromX, toY - fromY, this._penStep];
    if (Math.abs(dx) < step && Math.abs(dy) < step) return false;
    const length = Math.hypot(dx, dy);
    for (let way = step; way <= length; way += step) {
      this.drawMaskPen(fromX + (dx * way) / length, fromY + (dy * way) / length, true);
    }
    return true;
  }

  private _cover(def: MaskLayer): { def: MaskLayer; eraser: DigMaskLayer; binding: Binding3D } {
    const { hook, bg, density } = def;
    const { width, height } = hook;
    const eraser = new DigMaskLayer(this._owner.root.displayObject, width, height);
    eraser.density = density;
    eraser.renderBg(bg, 0, 0, width, height);
    const image = Image3D.create(eraser.rtt.name);
    const binding = this._owner.bindObj3D(hook, image, true, '');
    // One unit of the scene is one of the stage.
    image.scene!.camera.size = stage.height;
    const { x, y } = hook.localToGlobal(0, 0);
    const end = hook.localToGlobal(width, height);
    image.setRectAsUI(x, y, end.x - x, end.y - y);
    return { def, eraser, binding };
  }
}
