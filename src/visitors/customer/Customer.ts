import { Cfg } from '../../foundation/Cfg';
import { Stack } from '../../foundation/ferrun/Stack';
import { TimerServer } from '../../foundation/TimerServer';
import { Avatar } from '../../walkers/Avatar';
import { Npc } from '../../walkers/Npc';
import { NpcComponent } from '../../walkers/NpcComponent';
import type { CustomerRoad } from '../../walkers/roads/CustomerRoad';
import type { CustomerRoadNode } from '../../walkers/roads/CustomerRoadNode';
import { CustomerLogic } from './CustomerLogic';
import { CustomerScene } from './CustomerScene';
import { CustomerEmotion, CustomerState, CustomerUsage } from './kinds';

/**
 * What makes an NPC a visitor: a place on a road, a mood, and a stack of things to do. The top one runs; what comes in between
 * goes on top.
 */
export class Customer extends NpcComponent {
  static readonly Events = { EmotionChange: 'EmotionChange' } as const;

  /** The main road, or the side path that the visitor takes just now. */
  road!: CustomerRoad;
  state: CustomerState = CustomerState.Enter;
  /** Came with the emotion. */
  emotionData: unknown = null;

  private _usage: CustomerUsage = CustomerUsage.Normal;
  private _location!: CustomerRoadNode;
  private readonly _logics = new Stack<CustomerLogic>();
  private _emotion: CustomerEmotion = CustomerEmotion.Faceless;
  private _emotionTimer: number | null = null;

  /** The location already lies on the road, and belongs to the visitor from now on. */
  override onReset(usage: CustomerUsage, road: CustomerRoad, location: CustomerRoadNode, state: CustomerState): void {
    this._usage = usage;
    this.road = road;
    this._location = location;
    this.state = state;
    this._emotion = CustomerEmotion.Faceless;
    this.emotionData = null;
  }

  protected override onInit(): void {
    this.avatar.setPosition(this._location.x, this._location.y);
  }

  protected override onAfterInit(): void {
    this.avatar.on(Avatar.Event.SceneProjected, this, this._handleProjected);
    this.logic?.execute(this._excecuteNextLogic, this);
  }

  protected override onDestroy(): void {
    this._logics.forEach((logic) => void CustomerLogic.gabage(logic));
    this._logics.clear();
    this._emotionTimer = TimerServer.me.destroy(this._emotionTimer);
    this.avatar.off(Avatar.Event.SceneProjected, this, this._handleProjected);
    this.road = null as never;
    this._location = null as never;
  }

  get usage(): CustomerUsage {
    return this._usage;
  }

  get avatar(): Avatar {
    return this.npc.avatar;
  }

  /** What the visitor does now. */
  get logic(): CustomerLogic | undefined {
    return this._logics.peek();
  }

  get location(): CustomerRoadNode {
    return this._location;
  }

  get x(): number {
    return this.npc.x;
  }

  set x(x: number) {
    this.npc.x = this._location.x = x;
  }

  get y(): number {
    return this.npc.y;
  }

  set y(y: number) {
    this.npc.y = this._location.y = y;
  }

  get u(): number {
    return this._location.u;
  }

  set u(u: number) {
    this._location.u = u;
  }

  get v(): number {
    return this._location.v;
  }

  set v(v: number) {
    this._location.v = v;
  }

  /** To a place in the scene and on the road, at once. */
  setPlace(x: number, y: number, u: number, v: number): void {
    const location = this._location;
    location.x = x;
    location.y = y;
    location.u = u;
    location.v = v;
    this.avatar.setPosition(x, y);
  }

  /** The kind of place that was reached last. */
  get roadFlag(): number {
    return this._location.flag;
  }

  set roadFlag(flag: number) {
    this._location.flag = flag;
  }

  /** Does this now, or as soon as the NPC is ready. What was being done is over, unless it is reentrant. */
  pushLogic(logic: CustomerLogic | null | undefined): void {
    if (!logic || this._logics.contains(logic)) return;
    const before = this.logic;
    before?.cancel();
    if (before && !before.reentrant) {
      this._logics.pop();
      CustomerLogic.gabage(before);
    }
    this._logics.push(logic);
    if (this.npc.state === Npc.State.Ready) logic.execute(this._excecuteNextLogic, this);
  }

  get emotion(): CustomerEmotion {
    return this._emotion;
  }

  setEmotion(emotion: CustomerEmotion, data: unknown = null): void {
    if (emotion === this._emotion) return;
    this._emotion = emotion;
    this.emotionData = data;
    this._emotionTimer = TimerServer.me.destroy(this._emotionTimer);
    if (emotion === CustomerEmotion.HappyAfter) {
      const { happyCoinDur } = Cfg.CustomerCfg;
      this._emotionTimer = TimerServer.me.delay(happyCoinDur, this, () => this.setEmotion(CustomerEmotion.Faceless));
    }
    this.event(Customer.Events.EmotionChange);
  }

  private _excecuteNextLogic(): void {
    CustomerLogic.gabage(this._logics.pop());
    this.logic?.execute(this._excecuteNextLogic, this);
  }

  private _handleProjected(avatar: Avatar): void {
    avatar.sceneNpc?.node.addComponent(CustomerScene);
  }
}
