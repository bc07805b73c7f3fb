import { SceneNode } from './SceneNode';
import { SceneNodeComponent } from './SceneNodeComponent';

/** Marks a node that a `SceneStock` may take in and hand back. */
export class SceneScion extends SceneNodeComponent {
  static readonly Event = {
    AddScion: 'scion_add',
    RemoveScion: 'scion_rvm',
    PosChanged: 'scion_pos_changed',
  } as const;

  protected override onEnabled(): void {
    this.node.addPosChangeCallback(this._handlePosChanged, this);
    this._announce(SceneScion.Event.AddScion);
  }

  protected override onDisabled(): void {
    this.node.removePosChangeCallback(this._handlePosChanged, this);
    this._announce(SceneScion.Event.RemoveScion);
  }

  private _handlePosChanged(): void {
    this._announce(SceneScion.Event.PosChanged);
  }

  private _announce(event: string): void {
    this.node.bubble(event, SceneNode.BubbleType.Ancestor, this);
  }
}
