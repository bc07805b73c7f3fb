import { frameClock } from '../foundation/FrameClock';
import { GComponent } from '../kit/GComponent';
import { Scene } from './Scene';
import type { SceneNode } from './SceneNode';
import { SceneNodeComponent } from './SceneNodeComponent';

/** For tests: a scene over an object of its own. */
export const makeScene = () => new Scene(Object.assign(new GComponent(), { name: 'root' }));

/** Lets game time pass, frame by frame. */
export function pass(seconds: number): void {
  for (let left = Math.round(seconds * 1000); left > 0; left -= 20) frameClock.step(Math.min(left, 20));
}

/** Names of the children in their order, and of what is drawn; a test compares both. */
export const orderOf = (node: SceneNode) =>
  Array.from({ length: node.numOfChildren }, (_, i) => node.getChildAt(i)!.name).join(' ');
export const drawnOf = (node: SceneNode) => node.container!.children.map((child) => child.name).join(' ');

/** Writes down what happens to it. */
export class Witness extends SceneNodeComponent {
  private _log: string[] = [];
  private _name = '';

  override onInit(log: string[], name = ''): void {
    this._log = log;
    this._name = name;
    this._note('init');
  }

  protected override onEnabled(): void {
    this._note('on');
  }

  protected override onDisabled(): void {
    this._note('off');
  }

  protected override onDispose(): void {
    this._note('end');
  }

  private _note(what: string): void {
    this._log.push(`${this._name}${what}@${this.node.parent?.name ?? '-'}`);
  }
}
