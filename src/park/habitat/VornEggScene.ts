import { RpcServer } from '../../data/records/RpcServer';
import { type VornUnit, VornWhere } from '../../data/records/VornSpeci';
import { Cfg } from '../../foundation/Cfg';
import { Handler } from '../../foundation/Handler';
import type { GObject } from '../../kit/GObject';
import { SceneDisplayComponent } from '../../scene/SceneDisplayComponent';
import { ZOrder } from '../../scene/ZOrder';
import { PointingHand } from '../../ui/widgets/PointingHand';
import { guideProgressSlot } from '../services';
import type { HabitatScene } from './HabitatScene';
import { VornScene } from './VornScene';

/** The box in which a new species arrives. One tap bursts it, and its vorns move in. */
export class VornEggScene extends SceneDisplayComponent {
  private _habitatScene!: HabitatScene;
  private _hand!: PointingHand;

  override onInit(habitatScene: HabitatScene): void {
    this._habitatScene = habitatScene;
    this._hand = this.wrapUI(PointingHand, 'hand')!;
    const { vornBoxHandMin, vornBoxHandMax } = Cfg.MixCfg;
    const species = RpcServer.vornData.getVornSpeciNum(VornWhere.Habitat);
    this._hand.visible = vornBoxHandMin <= species && species < vornBoxHandMax;
    this.root.onClick(this, this._burst);
    this.addComponent(ZOrder);
    habitatScene.habitat.traverseVorn(VornWhere.Box, ({ id }: VornUnit) => VornScene.fetchFigure(id));
  }

  get root(): GObject {
    return this.b_root;
  }

  /** Points at the box for a while. */
  showBoxGuidHand(): void {
    if (!this._hand.visible) this._hand.show();
  }

  hideBoxGuidHand(): void {
    this._hand.hide();
  }

  private _burst(): void {
    const { Active } = Cfg.SelfTriggerGuideStep;
    guideProgressSlot.use.triggerNextGuide(Cfg.GuideName.Active, Active.breakEgg);
    this.root.offClick(this, this._burst);
    this.GetTransition('jiggle')?.stop(true);
    this.GetUIChild('shadow')!.visible = false;
    this.hideBoxGuidHand();
    const explosion = this.GetTransition('explode', 'box')!;
    explosion.setHook('explode', this, this._open);
    explosion.play({ done: Handler.create(this, () => this.node.dispose()) });
  }

  /** The habitat is filled, and who finds no room goes to the nest. */
  private _open(): void {
    const { habitat } = this._habitatScene;
    const { Box, Habitat, Nest } = VornWhere;
    const { vornData } = RpcServer;
    habitat.traverseVorn(Box, ({ id, num }: VornUnit) => {
      const moving = Math.min(habitat.freeCapacity, num);
      if (moving > 0) vornData.transferVorn(id, moving, Box, Habitat);
      if (num > moving) vornData.transferVorn(id, num - moving, Box, Nest);
    });
    vornData.setVornTypeUnlock(habitat.vornType, true);
    const { Active } = Cfg.SelfTriggerGuideStep;
    guideProgressSlot.use.triggerNextGuide(Cfg.GuideName.Active, Active.breakAnim1);
  }
}
