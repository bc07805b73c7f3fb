import { FreeList } from '../foundation/ferrun/FreeList';
import { Rectangle } from '../foundation/geometry';
import { TimerServer } from '../foundation/TimerServer';
import { TimeUtil } from '../foundation/TimeUtil';
import { SceneNodeComponent } from './SceneNodeComponent';
import { ScenePlaceholder } from './ScenePlaceholder';

/** Seconds between two sweeps while the camera moves. */
const sweepDelay = 0.1;

/** Gives nodes to what is near the camera and takes them from what is far away. */
export class SceneProjector extends SceneNodeComponent {
  private readonly _placeholders = new FreeList<ScenePlaceholder>();
  private readonly _view = new Rectangle();
  private _updateTimer: number | null = null;
  private _sweepTime = 0;

  protected override onDispose(): void {
    this._endSweep();
    for (let one = this._placeholders.front; one; one = this._placeholders.front) this.removePlaceholder(one, false);
  }

  addPlaceholder(x: number, y: number, width: number, height: number, strategy?: string | null): ScenePlaceholder {
    const placeholder = ScenePlaceholder.create(this.scene, x, y, width, height, strategy);
    this._placeholders.push(placeholder);
    placeholder.invalidate();
    return placeholder;
  }

  /** Takes its node down in any case, with `destroyNode` while the placeholder is still listed. Answers null. */
  removePlaceholder(placeholder: ScenePlaceholder | null | undefined, destroyNode = false): null {
    if (!placeholder) return null;
    if (destroyNode) placeholder.apply(false, false);
    this._placeholders.remove(placeholder);
    return ScenePlaceholder.gabage(placeholder);
  }

  /** Has all placeholders looked at after so many seconds; a later request never puts an earlier one off. 0 does it now. */
  invalidatePlaceholder(_placeholder?: ScenePlaceholder | null, delay?: number | null): void {
    const due = TimeUtil.seconds + (delay ?? sweepDelay);
    if (this._updateTimer === null) {
      this._updateTimer = TimerServer.me.frame(-1, this, this._update);
      this._sweepTime = due;
    } else {
      this._sweepTime = Math.min(this._sweepTime, due);
    }
    if (delay === 0) this._update();
  }

  /** The camera has moved: what comes into view is there in the same frame; all else waits for the next sweep. */
  follow(): void {
    this._readView();
    this._placeholders.foreach_safe((one) => {
      if (!one.showable && this._overlaps(one, 0)) one.apply(true, true);
    });
    this.invalidatePlaceholder();
  }

  invalidateOnePlaceholder(placeholder: ScenePlaceholder): void {
    // While the camera moves, the next sweep looks at it, and at all others in the same frame.
    if (this._updateTimer !== null) return;
    this._readView();
    this._project(placeholder);
  }

  private _update(): void {
    if (TimeUtil.seconds < this._sweepTime) return;
    this._endSweep();
    this._readView();
    this._placeholders.foreach_safe((placeholder) => this._project(placeholder));
  }

  private _endSweep(): void {
    this._updateTimer = TimerServer.me.destroy(this._updateTimer);
  }

  private _readView(): void {
    const { camera } = this.scene;
    this._view.setTo(camera.x, camera.y, camera.viewWidth, camera.viewHeight);
  }

  /**
   * Up to one view away there is a node; beyond two there is none. Between them a node that is there stays, so that nothing
   * flickers, but hidden: the camera may have jumped away from it.
   */
  private _project(placeholder: ScenePlaceholder): void {
    if (this._overlaps(placeholder, 0)) placeholder.apply(true, true);
    else if (this._isOutside(placeholder)) placeholder.apply(false, false);
    else if (placeholder.node || this._overlaps(placeholder, 1)) placeholder.apply(true, false);
  }

  /** Whether it lies in the view widened by so many views on either side; up and down it is always one. */
  private _overlaps({ x, y, width, height }: ScenePlaceholder, views: number): boolean {
    const view = this._view;
    return (
      x < view.right + views * view.width &&
      x + width > view.x - views * view.width &&
      y < view.bottom + view.height &&
      y + height > view.y - view.height
    );
  }

  private _isOutside({ x, y, width, height }: ScenePlaceholder): boolean {
    const view = this._view;
    return (
      x > view.right + 2 * view.width ||
      x + width < view.x - 2 * view.width ||
      y > view.bottom + view.height ||
      y + height < view.y - view.height
    );
  }
}
