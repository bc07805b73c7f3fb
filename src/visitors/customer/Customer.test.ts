/*
 * Checks how a visitor's stack of logics and its mood behave over time. Habit writes each start,
 * completion and destruction to a shared log as its name with +, - or x, and `heard` empties that
 * log while reading it, so an expectation covers just what happened since the last one. `someone`
 * puts a visitor on the park's road, and timers run only as far as `pass` takes them.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { walker } from '../../../tests/fixtures/walker';
import { BuildingType } from '../../data/kinds';
import { loader } from '../../engine/load/Loader';
import { Cfg } from '../../foundation/Cfg';
import { openPark } from '../../park/fixture';
import { visitorSlot } from '../../park/services';
import { VornPark } from '../../park/VornPark';
import { pass } from '../../scene/fixture';
import { Npc } from '../../walkers/Npc';
import { CustomerRoadNode } from '../../walkers/roads/CustomerRoadNode';
import { Customer } from './Customer';
import { CustomerHolder } from './CustomerHolder';
import { CustomerLogic } from './CustomerLogic';
import { CustomerEmotion, CustomerState, CustomerUsage } from './kinds';

const { Faceless, Happy, HappyAfter } = CustomerEmotion;
const log: string[] = [];
const heard = () => log.splice(0).join(' ');

/** Writes down what happens to it. */
class Habit extends CustomerLogic {
  private _name = '';
  override onReset(name: string): void {
    this._name = name;
  }
  /**
   * Only 'visit' may stay on the stack while something else runs.
   */
  override get reentrant(): boolean {
    return this._name === 'visit';
  }
  protected override onExecute(): void {
    log.push(`${this._name}+`);
  }
  protected override onComplete(): void {
    log.push(`${this._name}-`);
  }
  protected override onDestroy(): void {
    log.push(`${this._name}x`);
  }
}

beforeEach(() => visitorSlot.fill({ create: () => new CustomerHolder() }));

function someone(initialise = true): Customer {
  const road = VornPark.me.getRoad(0)!;
  // The node starts with its place along the road alone; roadToScene adds where that is in the
  // scene.
  const place = new CustomerRoadNode(500);
  road.roadToScene(place);
  return CustomerHolder.me.createCustomer(CustomerUsage.Normal, road, place, CustomerState.TourIn, initialise);
}

const habit = (customer: Customer, name: string) => CustomerLogic.create(Habit, customer, name);

beforeEach(() => {
  vi.spyOn(loader, 'getRes').mockReturnValue({ file: walker(), texture: null });
  openPark({ _SSDScene: { Building: [{ type: BuildingType.gate, level: 1 }] } });
});

afterEach(() => {
  heard();
  vi.restoreAllMocks();
});

describe('what a visitor does', () => {
  it('gives way to what comes in between, and goes on after it if it can', () => {
    const customer = someone();
    customer.pushLogic(habit(customer, 'visit'));
    const rush = habit(customer, 'rush');
    customer.pushLogic(rush);
    // Pushing what is already on the stack changes nothing, so rush neither stops nor starts
    // again.
    customer.pushLogic(rush);
    expect(heard()).toBe('visit+ visit- rush+');
    customer.pushLogic(habit(customer, 'other'));
    expect(heard()).toBe('rush- rushx other+');
    customer.logic!.complete(true);
    expect(heard()).toBe('other- otherx visit+');
    customer.logic!.complete(true);
    expect([heard(), customer.logic]).toEqual(['visit- visitx', undefined]);
  });

  it('waits until the visitor is ready, and ends with it', () => {
    const customer = someone(false);
    // Nothing starts before the NPC is ready, but the second push still cancels the first logic,
    // and that alone writes 'visit-'.
    for (const name of ['visit', 'rush']) customer.pushLogic(habit(customer, name));
    expect(heard()).toBe('visit-');
    customer.npc.internal_init();
    expect(heard()).toBe('rush+');
    Npc.destroy(customer.npc);
    // The stack is cleared from the bottom up: visit was cancelled before and is only destroyed,
    // while the running rush is completed first.
    expect(heard()).toBe('visitx rush- rushx');
  });

  it('tells its end once, and may end the whole visitor by that', () => {
    const customer = someone();
    const logic = habit(customer, 'walk');
    const ended = vi.fn(() => Npc.destroy(customer.npc));
    customer.pushLogic(habit(customer, 'visit'));
    // Completing what hasn't begun does nothing: no 'walk-' is written, and the real completion
    // below still counts.
    logic.complete(true);
    logic.execute(ended);
    logic.complete(true, 'there');
    logic.complete(true);
    CustomerLogic.gabage(logic);
    CustomerLogic.gabage(logic);
    expect(ended.mock.calls).toEqual([[logic, 'there']]);
    // The callback destroys the NPC in the middle of the completion, so visit ends between 'walk-'
    // and 'walkx'.
    expect(heard()).toBe('visit+ walk+ walk- visit- visitx walkx');
  });
});

describe('a mood', () => {
  it('is told once, and coins are taken along after a while', () => {
    const customer = someone();
    const moods: number[] = [];
    customer.on(Customer.Events.EmotionChange, null, () => moods.push(customer.emotion));
    customer.setEmotion(Happy);
    customer.setEmotion(Happy);
    customer.setEmotion(HappyAfter);
    pass(Cfg.CustomerCfg.happyCoinDur - 0.5);
    expect(moods).toEqual([Happy, HappyAfter]);
    pass(1);
    expect(moods).toEqual([Happy, HappyAfter, Faceless]);
  });

  it('of who has left never reaches whoever takes the place', () => {
    const gone = someone();
    gone.setEmotion(HappyAfter);
    Npc.destroy(gone.npc);
    const next = someone();
    expect(next.emotion).toBe(Faceless);
    // Happy sets no timer of its own; only one left over from the former visitor could turn this
    // mood back to Faceless.
    next.setEmotion(Happy);
    pass(Cfg.CustomerCfg.happyCoinDur + 1);
    expect(next.emotion).not.toBe(Faceless);
  });
});
