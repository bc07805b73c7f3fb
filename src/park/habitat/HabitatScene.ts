import { VornWhere } from '../../data/records/VornSpeci';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { Rect } from '../../foundation/Rect';
import type { GObject } from '../../kit/GObject';
import { DlgMgr } from '../../ui/DlgMgr';
import { UILoader, type UIPackInfo } from '../../ui/UILoader';
import { BuildingScene } from '../BuildingScene';
import { VornNestDlg } from '../dialogs/VornNestDlg';
import { randomEventSlot } from '../services';
import type { Place } from './Beat';
import { Habitat } from './Habitat';
import { HabitatBoard } from './HabitatBoard';
import { HabitatVorns } from './HabitatVorns';
import { VornEggScene } from './VornEggScene';

/** How far from the left edge of the meadow a lost child stands. */
const childRange = [50, 300] as const;

/** The page of a habitat: its vorns, the egg box in which they came, the nest of those who wait for room, and the sign. */
export class HabitatScene extends BuildingScene {
  /** Where vorns walk on the page, beside the sign and above it. */
  readonly vornZone = new Rect();
  readonly vornLedge = new Rect();

  private _board!: HabitatBoard;
  private _home!: GObject;
  private _vorns!: HabitatVorns;
  private _box: VornEggScene | null = null;
  private _boxComes = false;

  get habitat(): Habitat {
    return this.building as Habitat;
  }

  override onInit(habitat: Habitat): void {
    super.onInit(habitat);
    for (const name of ['vornZone', 'vornLedge'] as const) {
      const { x, y, width, height } = this.GetUIChild(name)!;
      this[name].setTo(x, y, width, height);
    }
    this._home = this.GetUIChild('home')!;
    this._home.onClick(this, () => DlgMgr.fetchDlg(VornNestDlg, (dlg) => dlg.setHabitat(habitat)));
    this._board = this.wrapUI(HabitatBoard, 'board', habitat)!;
    if (habitat.index === 1) this.bindGuide(Cfg.GuideUIID.boardBtn, this._board.GetUIChild('board')!);
    this.addEvent(habitat, Habitat.Event.BuildingLevelup, this._updateElementsByLevel);
    this.addEvent(habitat, Habitat.Event.VornNum, this._handleVornNum);
    this.addEvent(habitat, Habitat.Event.ChildLost, this.showCryCustomer);
    this._updateElementsByLevel(habitat.level);
    this._refreshNest();
    this._vorns = this.addComponent(HabitatVorns, this);
    this._synVornBox();
    this.showCryCustomer();
  }

  /** Middle of the nest's foot. */
  get nest(): Place {
    const { x, y, width, height } = this._home;
    return { x: x + width / 2, y: y + height };
  }

  /** The egg box of this page; null before it has come and after it is gone. */
  get box(): VornEggScene | null {
    return this._box?.isDisposed ? null : this._box;
  }

  /** Points at the sign for a while, unless the egg box comes first. */
  showBoardGuidHand(): void {
    if (!this.habitat.vornSpeci.hasVorn(0, VornWhere.Box)) this._board.hand.show();
  }

  hideBoardGuidHand(): void {
    this._board.hand.hide();
  }

  /** A lost child that waits in this habitat. It stays where it was first seen. */
  showCryCustomer(): void {
    const child = randomEventSlot.use.cryingChild();
    if (child?.habitatID !== this.habitat.index) return;
    if (child.x === undefined) {
      Object.assign(child, this._findPlaceForChild());
      randomEventSlot.use.placeCryingChild(child);
    }
    this._showChild(child.x!, child.y!);
  }

  /** One that belongs to no event. */
  addFakeCryCustomer(): void {
    const { x, y } = this._findPlaceForChild();
    this._showChild(x, y);
  }

  private _findPlaceForChild(): { x: number; y: number } {
    const { left, top, height } = this.vornZone;
    return { x: left + _Math.random_range_int(...childRange), y: top + _Math.random_range_int(0, height) };
  }

  private _showChild(x: number, y: number): void {
    const node = this.node.createChild('child', undefined, this.zStart);
    node.setLocalPosition(x, y);
    randomEventSlot.use.showCryingChild(node);
  }

  private _handleVornNum(_type: number, _id: number, _change: number, where: number): void {
    if (where === VornWhere.Habitat) this._vorns.syncSoon();
    else if (where === VornWhere.Box) this._synVornBox();
    else if (where === VornWhere.Nest) this._refreshNest();
  }

  /** Somebody looks out of the nest, and it can be opened. */
  private _refreshNest(): void {
    const isInhabited = this.habitat.vornSpeci.hasVorn(0, VornWhere.Nest);
    const waiting = this.GetTransition('trans');
    if (isInhabited) waiting?.play({ times: -1 });
    else waiting?.stop(true);
    this._home.touchable = isInhabited;
  }

  /** A new species waits in its box. The loader goes on trying until it has the package. */
  private _synVornBox(): void {
    if (this._boxComes || this._box || !this.habitat.vornSpeci.hasVorn(0, VornWhere.Box)) return;
    this._boxComes = true;
    const pack = Cfg.PackageLoadCfg.animEffect0 as UIPackInfo;
    UILoader.me.preparePack(pack, (_: unknown, ready: boolean) => ready && this._showBox(pack), this, true);
  }

  private _showBox(pack: UIPackInfo): void {
    this._boxComes = false;
    const object = this.isDisposed ? null : UILoader.me.loadUISync('SceneBox', pack);
    if (!object) return;
    object.setScale(1, 1);
    object.name = 'box';
    const node = this.node.createChild(object, undefined, this.zStart);
    this._box = node.addComponent(VornEggScene, this);
    const { centerX, centerY } = this.vornZone;
    this._box.setLocalCenter(centerX, centerY);
    if (this.habitat.index === 1) this.bindGuide(Cfg.GuideUIID.box, object.asCom!.getChild('crate')!);
    // Whoever comes out of it stands where it stood.
    this._vorns.arrival = { x: centerX, y: centerY };
  }
}
