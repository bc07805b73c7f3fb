import { SceneNode } from './SceneNode';
import { SceneNodeComponent } from './SceneNodeComponent';
import { SceneScion } from './SceneScion';

/** Whether a wanderer belongs under the stock's node where it is now. */
export type GraftTest = (scion: SceneScion) => boolean;

/**
 * Takes wanderers of a common layer, the scion root, under its own node while they pass a test, so that they are sorted among
 * the things there. They keep their place in the scene.
 */
export class SceneStock extends SceneNodeComponent {
  private _scionRoot: SceneNode | null = null;
  private _checkGraft!: GraftTest;
  private _graftThisObj: unknown = null;

  override onInit(scionRoot: SceneNode, checkGraft: GraftTest, thisObj?: unknown): void {
    this._scionRoot = scionRoot;
    this._checkGraft = checkGraft;
    this._graftThisObj = thisObj;
    this.addEvent(scionRoot, SceneNode.Event.Destroy, this._forgetScionRoot);
  }

  protected override onEnabled(): void {
    if (this._scionRoot) {
      this._forEachScion(this._scionRoot, this._refresh);
      this._listen(this._scionRoot);
    }
    this._listen(this.node);
  }

  protected override onDisabled(): void {
    this._stopListening(this.node);
    const scionRoot = this._scionRoot;
    if (!scionRoot) return;
    this._stopListening(scionRoot);
    this._forEachScion(this.node, (scion) => move(scion, scionRoot));
  }

  protected override onDispose(): void {
    this._forgetScionRoot();
  }

  private _forgetScionRoot(): void {
    this._scionRoot = null;
  }

  private _listen(node: SceneNode): void {
    node.onBubble(SceneScion.Event.AddScion, this._handleScion, this);
    node.onBubble(SceneScion.Event.PosChanged, this._handleScion, this);
  }

  private _stopListening(node: SceneNode): void {
    node.offBubble(SceneScion.Event.AddScion, this._handleScion, this);
    node.offBubble(SceneScion.Event.PosChanged, this._handleScion, this);
  }

  private _forEachScion(parent: SceneNode, visit: (scion: SceneScion) => void): void {
    parent.traverse((child) => {
      const scion = child.getComponent(SceneScion);
      if (scion) visit.call(this, scion);
    });
  }

  private _handleScion(scion: SceneScion): void {
    const { parent } = scion.node;
    if (parent === this.node || parent === this._scionRoot) this._refresh(scion);
  }

  private _refresh(scion: SceneScion): void {
    const home = this._checkGraft.call(this._graftThisObj, scion) ? this.node : this._scionRoot;
    if (home) move(scion, home);
  }
}

function move({ node }: SceneScion, home: SceneNode): void {
  const { sprite } = node;
  const { visible } = sprite;
  home.addChild(node, null, true);
  // The move shows what was hidden past its node.
  sprite.visible = visible;
}
