/*
 * Dresses the view of a walking figure as a visitor and keeps it in step with two sources: the
 * customer's mood and the park's visibility. On start it finds the figure, takes the customer from
 * the figure's npc, listens to both sources and then applies their current values once. After
 * that, a change of mood replaces the bubble, and a change of visibility shows or hides the
 * container. The mood itself lives in the customer, so a bubble can change it and the view follows
 * through the event.
 */
import type { AnimBase } from '../../data/tables/AnimTable';
import { TableServer } from '../../data/tables/TableServer';
import { ParkVisibleController } from '../../park/ParkVisibleController';
import { ShadowScene } from '../../park/ShadowScene';
import { SceneDisplayComponent } from '../../scene/SceneDisplayComponent';
import type { SceneNodeComponent } from '../../scene/SceneNodeComponent';
import { SceneScion } from '../../scene/SceneScion';
import { ZOrder } from '../../scene/ZOrder';
import type { Npc } from '../../walkers/Npc';
import { NpcScene } from '../../walkers/NpcScene';
import { CustomerAdvScene } from './bubbles/CustomerAdvScene';
import { CustomerHappyAfterScene } from './bubbles/CustomerHappyAfterScene';
import { CustomerHappyScene } from './bubbles/CustomerHappyScene';
import { CustomerItemScene } from './bubbles/CustomerItemScene';
import { Customer } from './Customer';
import { CustomerEmotion } from './kinds';

const shadowWidth = 50;

/** What a visitor's view has beside the figure: a shadow, a place among the others, and a bubble for the mood. */
export class CustomerScene extends SceneDisplayComponent {
  private _npcScene!: NpcScene;
  private _customer!: Customer;
  private _emotionScene: SceneNodeComponent | null = null;

  override onInit(): void {
    this.addComponent(SceneScion);
    this.addComponent(ZOrder);
    // The node must carry its NpcScene already; `npc`, and through it the customer, is reached
    // from here, so this comes first.
    this._npcScene = this.getComponent(NpcScene)!;
    this._customer = this.npc.getComponent(Customer)!;
    const { scale } = TableServer.animTable.getAnim(this.npc.npcBase.model) as AnimBase;
    // The shadow shrinks with the figure: at scale 0.8 it is 40 wide.
    this._npcScene.shadowRoot.addComponent(ShadowScene, shadowWidth * scale);
    this.addEvent(this._customer, Customer.Events.EmotionChange, this._syncEmotion);
    const { customer_vornVis } = ParkVisibleController.Events;
    this.addEvent(ParkVisibleController.me, customer_vornVis, this._handleCustomerVis);
    // Events tell of later changes alone. A view that is created while visitors are hidden, or for
    // one that already has a mood, needs these two calls.
    this._handleCustomerVis();
    this._syncEmotion();
  }

  get npcScene(): NpcScene {
    return this._npcScene;
  }

  get npc(): Npc {
    return this._npcScene.npc;
  }

  get customer(): Customer {
    return this._customer;
  }

  private _handleCustomerVis(): void {
    this.node.container!.visible = ParkVisibleController.CustomerVornVis;
  }

  private _syncEmotion(): void {
    // The last bubble of a view that goes may still change the mood.
    if (!this.node.activeSelf) return;
    // The old bubble goes before a new one comes, so two never hang over one head.
    this._emotionScene = this._emotionScene?.dispose() ?? null;
    const { customer } = this;
    // Faceless has no case: the field stays null and no bubble is shown.
    switch (customer.emotion) {
      case CustomerEmotion.Happy:
        this._emotionScene = this.addComponent(CustomerHappyScene, customer);
        break;
      case CustomerEmotion.HappyAfter:
        this._emotionScene = this.addComponent(CustomerHappyAfterScene, customer);
        break;
      case CustomerEmotion.Adv:
        this._emotionScene = this.addComponent(CustomerAdvScene, customer);
        break;
      case CustomerEmotion.Item:
        this._emotionScene = this.addComponent(CustomerItemScene, customer);
        break;
    }
  }
}
