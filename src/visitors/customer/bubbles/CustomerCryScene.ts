import type { AnimBase } from '../../../data/tables/AnimTable';
import { TableServer } from '../../../data/tables/TableServer';
import { Cfg } from '../../../foundation/Cfg';
import { ShadowScene } from '../../../park/ShadowScene';
import { randomEventSlot } from '../../../park/services';
import { SceneDisplayComponent } from '../../../scene/SceneDisplayComponent';
import { ZOrder } from '../../../scene/ZOrder';
import { AnimMgr } from '../../../walkers/AnimMgr';
import { Npc } from '../../../walkers/Npc';
import { NpcData } from '../../../walkers/NpcData';
import { NpcScene } from '../../../walkers/NpcScene';
import { CustomerUsage } from '../kinds';

const shadowWidth = 50;
/** It is looked for: no vorn may stand before it. */
const inFront = 9000;

/** A child that has lost its way and cries in a habitat. A tap takes it back to its parents. */
export class CustomerCryScene extends SceneDisplayComponent {
  private _npc!: NpcScene;

  override onInit(): void {
    this._npc = this._createCustomerModel();
    this.addComponent(ZOrder);
    const root = this.loadUIComp('CustomerCry')!;
    this.node.container!.addChild(root);
    root.onClick(this, this._handleClick);
  }

  protected override onEnabled(): void {
    // Each sleep of the page forgets it.
    this.getComponent(ZOrder)!.z = inFront;
  }

  protected override onDispose(): void {
    Npc.destroy(this._npc.npc);
  }

  private _createCustomerModel(): NpcScene {
    const data = NpcData.create();
    data.name = 'customer';
    data.globalID = NpcData.nextGlobalID;
    data.npcBase = TableServer.customerTable.randomBase(Cfg.CustomerCfg.random[CustomerUsage.Child])!;
    data.originWidth = 150;
    data.originHeight = 200;
    const view = NpcScene.create(this.node, Npc.createNpc(data, true));
    view.anim.play(AnimMgr.idle, true);
    const { scale } = TableServer.animTable.getAnim(data.npcBase.model) as AnimBase;
    view.shadowRoot.addComponent(ShadowScene, shadowWidth * scale);
    return view;
  }

  private _handleClick(): void {
    const [event] = randomEventSlot.use.randomEvents();
    if (!event) return;
    randomEventSlot.use.showReward(event, () => {
      // The player may have left the page meanwhile, and the child with it.
      if (!this.isDisposed) this.node.dispose();
      randomEventSlot.use.saveCryingChild();
    });
  }
}
