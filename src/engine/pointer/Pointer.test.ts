/*
 * Plays a mouse and fingers on a small tree by calling a Pointer with stage positions, and checks
 * which nodes hear what, and in which order. Each test gets its own stage, pointer and tree, whose
 * nodes write what they hear into one log as "name type"; a test then compares the whole log or
 * the part that `heard` picks out. The frame clock is shared and runs on from test to test, so
 * only the time between two steps counts. The last table sends no events and asks `nodeAt`
 * directly.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { frameClock } from '../../foundation/FrameClock';
import { Rectangle } from '../../foundation/geometry';
import type { Event } from '../tree/Event';
import { Sprite } from '../tree/Sprite';
import { Stage } from '../tree/Stage';
import { Pointer } from './Pointer';

/**
 * Every node of the tree listens to all of these, so each one has the click listener that
 * `isOverButton` asks for. "anypress" is not among them and leaves no trace in the log unless a
 * test listens to it.
 */
const heardTypes = [
  'mousedown',
  'mouseup',
  'mousemove',
  'mouseout',
  'click',
  'doubleclick',
  'rightmousedown',
  'rightclick',
];

/** A window with a button of two halves; everything else is the stage. */
function build() {
  const stage = new Stage();
  const pointer = new Pointer(stage);
  // Without a size and not opaque, the dialog is only hit through its children: a press beside the
  // button falls through to the stage.
  const dialog = stage.addChild(new Sprite());
  const button = dialog.addChild(new Sprite().pos(100, 100).size(200, 100));
  // On the stage the left half covers x from 100 up to, but not including, 200, and the right half
  // from 200 to 300, both with y from 100 to 200. So (110, 110) lies in the left one and (290,
  // 110) in the right one.
  const left = button.addChild(new Sprite().size(100, 100));
  const right = button.addChild(new Sprite().pos(100, 0).size(100, 100));
  button.opaque = left.opaque = right.opaque = true;
  const log: string[] = [];
  const nodes = { stage, dialog, button, left, right };
  for (const [name, node] of Object.entries(nodes)) {
    node.name = name;
    // These listeners are set before those of a test, so a node's line is in the log even when the
    // test's own listener stops the event or destroys the node.
    for (const type of heardTypes) node.on(type, null, () => log.push(`${name} ${type}`));
  }
  return { ...nodes, pointer, log };
}

type World = ReturnType<typeof build>;

/** The events named by their type, in a row, without those of presses and moves. */
const heard = (world: World, ...types: string[]) => world.log.filter((line) => types.includes(line.split(' ')[1]));

describe('Pointer', () => {
  let world: World;
  beforeEach(() => {
    world = build();
    frameClock.step(1000);
  });

  it('tells whether the mouse is over something to click', () => {
    const { stage, pointer, dialog } = world;
    dialog.opaque = true;
    // As wide as the stage, the dialog no longer counts as a button, though it is hit and listens
    // to clicks.
    dialog.size(stage.width, stage.height);
    const isButton = (x: number, y: number, id?: number) => {
      pointer.move(x, y, id);
      return pointer.isOverButton;
    };
    // The order matters: the second move leaves the mouse over the dialog, and the third moves
    // finger 1, which `isOverButton` doesn't ask about. So the answer stays false although the
    // finger is over the left half.
    expect([isButton(110, 110), isButton(50, 50), isButton(110, 110, 1)]).toEqual([true, false, false]);
  });

  it('carries press and release up to the stage, and then clicks what both reached', () => {
    world.pointer.press(110, 110);
    world.pointer.release(290, 110);
    // The chain from "button" names the button twice, hence the `slice(1)` below. The click starts
    // at the button because the press hit the left half and the release the right one, and only
    // the nodes from the button upwards are in both chains. "mouseout" comes before "mouseup"
    // since the pointer is placed before the release is sent.
    const chain = (from: string, type: string) => [from, 'button', 'dialog', 'stage'].map((name) => `${name} ${type}`);
    expect(world.log).toEqual([
      ...chain('left', 'mousedown'),
      'left mouseout',
      ...chain('right', 'mouseup'),
      ...chain('button', 'click').slice(1),
    ]);
  });

  // The press keeps a copy of its chain, and the release clicks what its own chain shares with it.
  // If the dialog is destroyed during the press, the release finds only the stage, so only the
  // stage is clicked. If it is destroyed during the click, the chain is already fixed: the
  // destroyed nodes hear nothing more, but the stage at its end still does.
  it.each<[string, (world: World) => void, string[]]>([
    [
      'a plain stop keeps the release from the nodes above, not the click',
      ({ left }) => left.on('mouseup', null, (event: Event) => event.stopPropagation()),
      ['left mouseup', 'left click', 'button click', 'dialog click', 'stage click'],
    ],
    [
      'a stop of the sequence cancels the click, and later listeners of the node hear nothing',
      ({ left, log }) => {
        // The stop is checked after each listener, so the second one set here is not called, and
        // the release returns as cancelled.
        left.on('mouseup', null, (event: Event) => event.stopSequencePropagation());
        left.on('mouseup', null, () => log.push('late mouseup'));
      },
      ['left mouseup'],
    ],
    [
      'a stop of the sequence during the press does not reach the click',
      ({ stage }) => stage.on('mousedown', null, (event: Event) => event.stopSequencePropagation()),
      ['left', 'button', 'dialog', 'stage']
        .flatMap((name) => `${name} mouseup`)
        .concat(['left', 'button', 'dialog', 'stage'].map((name) => `${name} click`)),
    ],
    [
      'a press that ends its own dialog leaves a click for the stage',
      ({ dialog, left }) => left.on('mousedown', null, () => dialog.destroy()),
      ['stage mouseup', 'stage click'],
    ],
    [
      'a click that ends its own dialog still reaches the stage',
      ({ dialog, left }) => left.on('click', null, () => dialog.destroy()),
      ['left', 'button', 'dialog', 'stage'].map((name) => `${name} mouseup`).concat('left click', 'stage click'),
    ],
  ])('%s', (_, arrange, expected) => {
    arrange(world);
    world.pointer.press(110, 110);
    world.pointer.release(110, 110);
    expect(heard(world, 'mouseup', 'click')).toEqual(expected);
  });

  it('sends a double click after two quick releases, also when the click is cancelled', () => {
    const tap = () => {
      world.pointer.press(110, 110);
      world.pointer.release(110, 110);
    };
    tap();
    // One millisecond more than the longest time between two releases; the 300 below is just
    // within it.
    frameClock.step(301);
    tap();
    expect(heard(world, 'doubleclick')).toEqual([]);
    // From here on the release is cancelled and sends no click, but the double click doesn't
    // depend on that.
    world.left.on('mouseup', null, (event: Event) => event.stopSequencePropagation());
    frameClock.step(300);
    tap();
    expect(heard(world, 'doubleclick').slice(0, 2)).toEqual(['left doubleclick', 'button doubleclick']);
  });

  it('keeps fingers and buttons apart', () => {
    world.pointer.press(110, 110, 3);
    world.pointer.press(500, 500, 4);
    // Finger 4 was pressed on the stage and is released over the left half: only the stage is in
    // both chains. The press of finger 3 on that same half doesn't count for it.
    world.pointer.release(110, 110, 4);
    // Finger 3 was pressed with the left button, so a release of the right one finds no press to
    // end and clicks nothing.
    world.pointer.release(110, 110, 3, true);
    expect(heard(world, 'click', 'rightclick')).toEqual(['stage click']);
    world.pointer.press(210, 110, 0, true);
    world.pointer.release(210, 110, 0, true);
    expect(heard(world, 'rightclick')[0]).toBe('right rightclick');
  });

  it('tells nodes that the pointer left them, and the stage only when it left the stage', () => {
    world.pointer.press(110, 110);
    world.pointer.move(500, 500);
    expect(heard(world, 'mouseout')).toEqual(['left mouseout', 'button mouseout', 'dialog mouseout']);
    // Leaving also forgets the finger and its press, so the release below starts with a new one
    // and clicks nothing, not even the stage.
    world.pointer.leave();
    expect(heard(world, 'mouseout').at(-1)).toBe('stage mouseout');
    world.pointer.release(500, 500);
    expect(heard(world, 'click')).toEqual([]);
  });

  it('lets one listener hear the next press anywhere, but not the one during which it was set', () => {
    const { stage, left, pointer, log } = world;
    left.on('mousedown', null, (event: Event) => {
      event.stopSequencePropagation();
      // "anypress" goes to the stage before "mousedown" goes up the chain. Set during a
      // "mousedown", this listener has missed its own press and hears the next one, ahead of the
      // left half.
      stage.once('anypress', null, () => log.push(`any press at ${stage.mouse.x}`));
    });
    pointer.press(110, 110);
    expect(log).toEqual(['left mousedown']);
    pointer.press(120, 110);
    expect(log.slice(1)).toEqual(['any press at 120', 'left mousedown']);
  });

  // Two cases turn on numbers. The clip ends at x = 110, and its right edge is outside, so the
  // place at 110 is just cut off. Mirrored and turned by 180 degrees, the dialog maps its own (x,
  // y) to (x - 140, 260 - y): the place asked for is (250, 150) in the dialog and (150, 50) in the
  // button, thus in the right half.
  it.each<[string, (world: World) => void, keyof World]>([
    ['takes the topmost', ({ button }) => button.addChild(new Sprite()), 'left'],
    ['does not mind that nothing is seen', ({ left }) => Object.assign(left, { alpha: 0 }), 'left'],
    ['passes by what is hidden', ({ left }) => Object.assign(left, { visible: false }), 'button'],
    [
      'passes by everything below an untouchable node',
      ({ button }) => Object.assign(button, { touchable: false }),
      'stage',
    ],
    [
      'falls through the empty area of a node that is not opaque',
      ({ left }) => Object.assign(left, { opaque: false }),
      'button',
    ],
    ['passes by what is squeezed to nothing', ({ dialog }) => Object.assign(dialog, { scaleX: 0 }), 'stage'],
    ['hits children outside their parent', ({ button }) => button.size(1, 1), 'left'],
    [
      'hits nothing that is clipped',
      ({ dialog }) => Object.assign(dialog, { clip: new Rectangle(0, 0, 110, 500) }),
      'stage',
    ],
    [
      'follows mirrored and turned parents',
      ({ dialog }) => (dialog.pos(-140, 260).scale(-1, 1).rotation = 180),
      'right',
    ],
  ])('%s', (_, arrange, expected) => {
    arrange(world);
    expect(world.pointer.nodeAt(110, 110).name).toBe(expected);
  });
});
