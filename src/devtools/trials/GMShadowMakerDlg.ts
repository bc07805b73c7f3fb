/*
 * Sets vorns by id into a small scene inside the dialog, where they move by their own AI, can be
 * dragged, and have shadows of adjustable width. Placing adds to a list, the width applies to its
 * last entry, and clearing disposes of them all, either by the button or when the dialog closes.
 */
import { TableServer } from '../../data/tables/TableServer';
import { Rect } from '../../foundation/Rect';
import { toNumber } from '../../foundation/values';
import { VornScene } from '../../park/habitat/VornScene';
import { Scene } from '../../scene/Scene';
import { TouchInput } from '../../scene/TouchInput';
import { DlgBase } from '../../ui/DlgBase';
import { DlgLayer } from '../../ui/DlgLayer';
import { InputComponentWrapper } from './InputComponentWrapper';

const start = { x: 360, y: 640 };

/** To find out how wide the shadow of a vorn has to be: it lives here as in a habitat. */
export class GMShadowMakerDlg extends DlgBase {
  private _scene: Scene | null = null;
  /**
   * Kept in the order of placing, and emptied only by _clear.
   */
  private _vorns: VornScene[] = [];
  private _width: InputComponentWrapper | null = null;

  constructor() {
    super('shadowMakerDlg', DlgLayer.Topest);
  }

  override OnInit(): void {
    // Comes before the input rows, because _place relies on the scene being there.
    this._scene = new Scene(this.rootComponent);
    const vorn = this.wrapUI(InputComponentWrapper, 'vornIDInput', '沃恩id', 'vorn表的id', this, this._place);
    this._width = this.wrapUI(
      InputComponentWrapper,
      'shadowInput',
      '影子宽度',
      '高度会保持比例',
      this,
      null,
      false,
      this._widen,
    );
    for (const row of [vorn, this._width]) row?.setTitleColor('#ffffff');
    this.GetButton('clearBtn')?.onClick(this, this._clear);
  }

  override OnClose(): void {
    // Removes the vorns before the scene root that holds them.
    this._clear();
    this._scene?.root.dispose();
  }

  private _place(id: string): void {
    const row = TableServer.vornTable.getVorn(toNumber(id));
    // An unknown id adds nothing and leaves the earlier vorns alone.
    if (!row) return;
    const { x, y, width, height } = this.GetUIChild('vornZone')!;
    const vorn = VornScene.create(this._scene!.root, row, { vornZone: new Rect(x, y, width, height) });
    vorn.setLocalPosition(start.x, start.y);
    this._letLift(vorn);
    this._vorns.push(vorn);
    // The field now speaks for the newcomer, so it no longer shows the width typed for the one
    // before.
    this._width?.setTextValue('100');
  }

  private _letLift(vorn: VornScene): void {
    const { TouchDown, Drag, TouchUp } = TouchInput.Event;
    vorn.sceneNpc.on(TouchDown, this, () => {
      // Keeps the AI from moving the vorn while the finger does. It starts again on release.
      vorn.ai.stopAI();
      vorn.playDragUpAnim();
    });
    vorn.sceneNpc.on(Drag, this, (_touch: TouchInput, dx: number, dy: number) => {
      // Adds the step to the present position: from (360, 640), a step of (5, -3) leads to (365,
      // 637).
      vorn.setLocalPosition(vorn.localX + dx, vorn.localY + dy);
    });
    vorn.sceneNpc.on(TouchUp, this, () => {
      vorn.ai.startAI();
      vorn.playDragDowmAnim();
    });
  }

  /** Of the one that came last. */
  private _widen(width: string): void {
    // With no vorn placed, a typed width does nothing.
    this._vorns.at(-1)?.shadow.setShadowWidth(toNumber(width));
  }

  private _clear(): void {
    for (const vorn of this._vorns) vorn.node.dispose();
    // With an empty list, the width field no longer reaches a disposed vorn.
    this._vorns = [];
  }
}
