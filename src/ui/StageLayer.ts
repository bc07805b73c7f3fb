import { Sprite } from '../engine/tree/Sprite';
import { stage } from '../engine/tree/Stage';

export const StageLayerID = { Scene: 0, UI: 1, Top: 2, Count: 3 } as const;

/** The layers right on the stage, from bottom to top. The UI kit's root lies in `ui`. */
export class StageLayer {
  private static _layers: Sprite[] | null = null;

  static getLayer(id: number): Sprite {
    StageLayer._layers ??= Array.from({ length: StageLayerID.Count }, () => stage.addChild(new Sprite()));
    return StageLayer._layers[id];
  }

  static get scene(): Sprite {
    return StageLayer.getLayer(StageLayerID.Scene);
  }

  static get ui(): Sprite {
    return StageLayer.getLayer(StageLayerID.UI);
  }

  static get top(): Sprite {
    return StageLayer.getLayer(StageLayerID.Top);
  }
}
