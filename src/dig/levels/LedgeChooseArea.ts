import type { DigLevelBase } from '../../data/tables/DigLevelTable';
import { TableServer } from '../../data/tables/TableServer';
import { stage } from '../../engine/tree/Stage';
import type { GComponent } from '../../kit/GComponent';
import { UIPackage } from '../../kit/UIPackage';
import { LedgeChooseMgr } from '../LedgeChooseMgr';
import { CloudsWrapper } from './CloudsWrapper';
import { LedgeWrapper } from './LedgeWrapper';

/** The way up along the dig levels: the first at the bottom, on the ground, and clouds over the last. */
export class LedgeChooseArea {
  /** By the id of the level. */
  private readonly _ledgeDic = new Map<number, LedgeWrapper>();
  private readonly _cloud = new CloudsWrapper();

  /** With `showLv`, the list opens where that level is. */
  constructor(
    private readonly _root: GComponent,
    showLv?: number,
  ) {
    const scroll = _root.scroll!;
    scroll.pull = LedgeChooseMgr.dragDis / stage.height;
    const place = this._build(showLv);
    scroll.posY = place;
  }

  destroy(): void {
    for (const ledge of this._ledgeDic.values()) ledge.destroy();
    this._cloud.destroy();
    this._root.removeChildren(true);
  }

  showGuidHand(ledgeLvl: number): void {
    this._ledgeDic.get(ledgeLvl)?.showGuidHand();
  }

  /** Answers where to scroll to: the level asked for, else the lowest new one, else the one dug last. */
  private _build(showLv: number | undefined): number {
    const mgr = LedgeChooseMgr.me;
    const { lastDigLevel, lastShowUnlockNum: seen } = mgr;
    const unlocked = mgr.getUnlockNum();
    const rows = TableServer.digLevelTable.digLevelDic.values().slice(0, mgr.getBlockShowNum());
    const stageMiddle = stage.height / 2 - this._root.y;
    let y = 0;
    let asked: { top: number; at: number } | undefined;
    let newAt: number | undefined;
    let lastDugAt: number | undefined;
    for (const [i, row] of [...rows.entries()].reverse()) {
      const isNew = i < unlocked && i >= seen && i !== 0;
      if (isNew) mgr.lastShowUnlockNum = unlocked;
      const ledge = this._addLedge(row, y, isNew, showLv !== undefined);
      const middleAt = y + ledge.height / 2 - stageMiddle;
      if (row.id === lastDigLevel) lastDugAt = middleAt;
      if (isNew) newAt = middleAt;
      if (showLv !== undefined && showLv >= row.id && !(asked && asked.at > 0)) {
        asked = { top: asked?.top ?? y, at: middleAt };
        ledge.playBtnBubble();
      }
      y += ledge.height;
    }
    this._add('ledge0', y);
    this._cloud.init(this._add('clouds', -LedgeChooseMgr.dragDis));
    // A level at the very top must not be pushed out of view by those below it.
    const askedAt = asked && Math.min(asked.at, asked.top);
    return Math.max(0, askedAt ?? newAt ?? lastDugAt ?? this._root.height);
  }

  private _addLedge(row: DigLevelBase, y: number, isNew: boolean, hasShowLv: boolean): LedgeWrapper {
    const ledge = new LedgeWrapper();
    ledge.init(this._add(row.ledgeChooseUI, y), [row, isNew, hasShowLv]);
    this._ledgeDic.set(row.id, ledge);
    return ledge;
  }

  private _add(name: string, y: number): GComponent {
    const part = UIPackage.createObject('GameUI', name)?.asCom;
    if (!part) throw new Error(`There is no component ${name}`);
    part.name = name;
    part.setXY(0, y);
    return this._root.addChild(part);
  }
}
