import { frameClock } from '../../foundation/FrameClock';
import type { Point } from '../../foundation/geometry';
import { xlaya } from '../../foundation/xlaya';
import { Event } from '../tree/Event';
import type { Node } from '../tree/Node';
import { Sprite } from '../tree/Sprite';
import { type Stage, stage } from '../tree/Stage';
import { hitTest } from './hitTest';

/** Longest time between two releases that make a double click, in milliseconds. */
const doubleClickTime = 300;
/** The mouse stays where it was released; every other pointer is a finger, and gone. */
const mouseId = 0;

/** A chain is a node with all nodes above it, the stage last. */
type Chain = readonly Node[];

/** A mouse or a finger on the stage. */
class Finger {
  over: Node[] = [];
  /** Takes the next chain, so that moves make no garbage. */
  spare: Node[] = [];
  pressed: Chain | null = null;
  rightPressed: Chain | null = null;

  /** The chain of the press that a release ends; each press ends once. */
  takePress(right: boolean): Chain | null {
    const chain = right ? this.rightPressed : this.pressed;
    if (right) this.rightPressed = null;
    else this.pressed = null;
    return chain;
  }
}

const stopped = (event: Event) => event._sequenceStoped;

/**
 * Turns what a mouse or fingers do on the stage into events of the nodes they hit. The host calls it with stage
 * positions; so can a test.
 */
export class Pointer {
  private readonly _event = new Event();
  private readonly _fingers = new Map<number, Finger>();
  private _lastRelease = Number.NEGATIVE_INFINITY;
  private _lastUse = frameClock.now;

  constructor(private readonly _stage: Stage) {}

  /** Milliseconds since a finger or the mouse did anything. */
  get idle(): number {
    return frameClock.now - this._lastUse;
  }

  /** Whether the mouse is over something to click. What is as wide as the stage only closes a screen when it is clicked. */
  get isOverButton(): boolean {
    const over = this._fingers.get(mouseId)?.over ?? [];
    return over.some(
      (node) => node.hasListener(Event.CLICK) && node instanceof Sprite && node.width < this._stage.width,
    );
  }

  /** The topmost node that takes presses at this place; the stage where nothing else does. */
  nodeAt(x: number, y: number): Node {
    return hitTest(this._stage, x, y) ?? this._stage;
  }

  press(x: number, y: number, id = mouseId, right = false): void {
    const finger = this._place(x, y, id);
    const chain = [...finger.over];
    if (right) finger.rightPressed = chain;
    else finger.pressed = chain;
    if (!right) this._tell(this._stage, Event.ANY_PRESS);
    this._send(right ? Event.RIGHT_MOUSE_DOWN : Event.MOUSE_DOWN, chain);
  }

  /** A finger that is down takes hold of what lies below it now, for a drag: its release clicks nothing there. */
  grasp(x: number, y: number, id = mouseId): void {
    this._send(Event.MOUSE_DOWN, [...this._place(x, y, id).over]);
  }

  move(x: number, y: number, id = mouseId): void {
    this._send(Event.MOUSE_MOVE, this._place(x, y, id).over);
  }

  release(x: number, y: number, id = mouseId, right = false): void {
    const finger = this._place(x, y, id);
    const chain = [...finger.over];
    const pressed = finger.takePress(right);
    if (id !== mouseId) this._fingers.delete(id);
    const doubled = !right && this._isDouble();

    if (!right) this._tell(this._stage, Event.ANY_RELEASE);
    const cancelled = this._send(right ? Event.RIGHT_MOUSE_UP : Event.MOUSE_UP, chain);
    const clicked = chain.filter((node) => pressed?.includes(node));
    if (!clicked.length) return;
    if (!cancelled) xlaya.execute('click', () => this._send(right ? Event.RIGHT_CLICK : Event.CLICK, clicked));
    if (doubled) this._send(Event.DOUBLE_CLICK, clicked);
  }

  turnWheel(x: number, y: number, way: number): void {
    const finger = this._place(x, y, mouseId);
    this._event.wheel = way;
    this._send(Event.MOUSE_WHEEL, finger.over);
  }

  /** The pointer left the stage, or the host took it away: its press is over, without a click. */
  leave(id = mouseId): void {
    const finger = this._fingers.get(id);
    if (!finger) return;
    this._fingers.delete(id);
    this._setEvent(this._stage.mouse.x, this._stage.mouse.y, id);
    for (const node of finger.over) this._tell(node, Event.MOUSE_OUT);
  }

  leaveAll(): void {
    for (const id of [...this._fingers.keys()]) this.leave(id);
  }

  /** Notes where the pointer is now, and tells the nodes that it left. */
  private _place(x: number, y: number, id: number): Finger {
    this._lastUse = frameClock.now;
    (this._stage.mouse as Point).setTo(x, y);
    let finger = this._fingers.get(id);
    if (!finger) this._fingers.set(id, (finger = new Finger()));
    const left = finger.over;
    const over = finger.spare;
    over.length = 0;
    for (let node: Node | null = this.nodeAt(x, y); node; node = node.parent) over.push(node);
    finger.over = over;
    finger.spare = left;
    this._setEvent(x, y, id);
    for (const node of left) if (!over.includes(node)) this._tell(node, Event.MOUSE_OUT);
    return finger;
  }

  private _isDouble(): boolean {
    const since = frameClock.now - this._lastRelease;
    this._lastRelease = frameClock.now;
    return since <= doubleClickTime;
  }

  private _setEvent(x: number, y: number, id: number): void {
    const event = this._event;
    const finger = event.touches[0];
    event.touchId = finger.id = id;
    event.stageX = finger.stageX = x;
    event.stageY = finger.stageY = y;
  }

  /** Sends an event up the chain; answers whether a listener stopped the whole sequence. */
  private _send(type: string, chain: Chain): boolean {
    const event = this._event;
    this._begin(type, chain[0]);
    for (const node of chain) {
      event.currentTarget = node;
      node.eventUntil(type, event, stopped);
      if (event._stoped) break;
    }
    return event._sequenceStoped;
  }

  /** Sends an event to one node alone. */
  private _tell(node: Node, type: string): void {
    this._begin(type, node);
    node.eventUntil(type, this._event, stopped);
  }

  private _begin(type: string, target: Node): void {
    const event = this._event;
    event.type = type;
    event.target = event.currentTarget = target;
    event._stoped = event._sequenceStoped = false;
  }
}

/** The pointers of the running game. */
export const pointer = new Pointer(stage);
