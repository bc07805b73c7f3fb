import { frameClock } from '../../foundation/FrameClock';
import type { Container, RenderGroup, Texture, TextureSource } from '../pixi';
import { Sheet } from './Sheet';

const atOnce = 2;
/** Milliseconds after which a sheet that nobody shows leaves the graphics card. */
const rest = 30_000;
/** Milliseconds between two looks at a stage on which nothing comes or goes. */
const interval = 5000;
/** So many frames are left out at most: after half a second holes are better than a picture that stands still. */
const longestHold = 30;

/** All sheets of the game: they come to this device one after the other, and to the graphics card when somebody shows them. */
class Sheets {
  private readonly _all = new Set<Sheet>();
  private readonly _nearby = new Set<Container>();
  private _lastLook = Number.NEGATIVE_INFINITY;
  /** Frames since something began to be read. */
  private _held = 0;

  add(sheet: Sheet): void {
    this._all.add(sheet);
    sheet.once('destroy', () => this._all.delete(sheet));
  }

  /** Brings all files to this device, a few at a time. */
  fetchAll(): void {
    const sheets = this._all.values();
    const fetchNext = () => sheets.next().value?.fetch(fetchNext);
    for (let line = 0; line < atOnce; line += 1) fetchNext();
  }

  /** Whether all files have come to this device. */
  get areComplete(): boolean {
    return this._count((sheet) => !sheet.hasFile) === 0;
  }

  /** How many sheets that are shown below these views have yet to come to this device. */
  missingIn(...views: Container[]): number {
    if (this.areComplete) return 0;
    const missing = new Set<Sheet>();
    for (const view of views) forEachSheet(view, (sheet) => !sheet.hasFile && missing.add(sheet));
    return missing.size;
  }

  /** Whether all that is shown below a view lies on the graphics card. */
  areHereFor(view: Container): boolean {
    let areHere = true;
    forEachSheet(view, (sheet) => {
      areHere &&= sheet.isHere;
    });
    return areHere;
  }

  /** Somebody is about to show a picture of it. */
  need(source: TextureSource): void {
    if (!(source instanceof Sheet)) return;
    if (!source.isHere) this._lastLook = Number.NEGATIVE_INFINITY;
    this._use(source);
  }

  /** What isn't on the stage, but may come there at any moment, has its sheets kept ready. */
  keepReady(view: Container): void {
    this._nearby.add(view);
    forEachSheet(view, (sheet) => this._use(sheet));
  }

  letGo(view: Container): void {
    this._nearby.delete(view);
  }

  /** Asked before each picture: whether it shows nothing that is just being read. */
  areReady(stage: Container): boolean {
    if (frameClock.now - this._lastLook >= interval || this._maySee(stage.renderGroup)) this._look(stage);
    const isBeingRead = this._count((sheet) => sheet.isShown && sheet.isBeingRead) > 0;
    this._held = isBeingRead ? this._held + 1 : 0;
    return !isBeingRead || this._held > longestHold;
  }

  /** The graphics card has lost everything. */
  forgetCard(): void {
    for (const sheet of this._all) sheet.letGo();
    this._lastLook = Number.NEGATIVE_INFINITY;
  }

  /** Whether a sheet that isn't here may have come into the picture. To look at the whole stage for it takes long. */
  private _maySee(group: RenderGroup | null): boolean {
    if (!group || showsMissing(group)) return true;
    return hasChanged(group) && this._count((sheet) => sheet.isBeingRead) > 0;
  }

  private _look(stage: Container): void {
    this._lastLook = frameClock.now;
    for (const sheet of this._all) sheet.isShown = false;
    forEachSheet(stage, (sheet, isDrawn) => {
      sheet.isShown ||= isDrawn;
      this._use(sheet);
    });
    for (const view of this._nearby) forEachSheet(view, (sheet) => this._use(sheet));
    for (const sheet of this._all) if (sheet.isKept) this._use(sheet);
    for (const sheet of this._all) if (frameClock.now - sheet.usedAt >= rest) sheet.letGo();
  }

  private _use(sheet: Sheet): void {
    sheet.usedAt = frameClock.now;
    sheet.want();
  }

  private _count(isMeant: (sheet: Sheet) => boolean): number {
    let count = 0;
    for (const sheet of this._all) if (isMeant(sheet)) count += 1;
    return count;
  }
}

/** Whether something has come, gone or changed its place in the order since the last picture. */
function hasChanged(group: RenderGroup): boolean {
  return group.structureDidChange || group.renderGroupChildren.some(hasChanged);
}

/** Whether a sheet that isn't here belongs to something that has come or moved since the last picture. */
function showsMissing({ childrenToUpdate, renderGroupChildren }: RenderGroup): boolean {
  for (const depth in childrenToUpdate) {
    const { list, index } = childrenToUpdate[depth];
    for (let i = 0; i < index; i += 1) {
      const source = sourceOf(list[i]);
      if (source instanceof Sheet && !source.isHere) return true;
      // What a group brings along when it comes is listed nowhere.
      if (list[i].renderGroup && list[i].updateTick < 0) return true;
    }
  }
  return renderGroupChildren.some(showsMissing);
}

const sourceOf = (view: Container & { texture?: Texture }): TextureSource | undefined => view.texture?.source;

/** `isDrawn` tells whether nothing above keeps the sheet out of the picture for now. */
function forEachSheet(view: Container, visit: (sheet: Sheet, isDrawn: boolean) => void, isDrawn = true): void {
  const isDrawnHere = isDrawn && view.renderable;
  const source = sourceOf(view);
  if (source instanceof Sheet) visit(source, isDrawnHere);
  for (const child of view.children) forEachSheet(child, visit, isDrawnHere);
}

export const sheets = new Sheets();
