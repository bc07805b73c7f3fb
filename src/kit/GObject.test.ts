/*
 * Checks geometry, child order, follow rules and click forwarding of objects and components,
 * mostly without a stage. The geometry cases share one nested pair, built afresh for each, while
 * the others make their own objects. Where the display tree matters, its nodes are compared with
 * the list of children, since a hidden child leaves the first but stays in the second. Two cases
 * put nodes on the shared stage and end them after their checks.
 */
import { describe, expect, it } from 'vitest';
import { Event } from '../engine/tree/Event';
import { Sprite } from '../engine/tree/Sprite';
import { stage } from '../engine/tree/Stage';
import { makeComponent } from './fixture';
import { GComponent } from './GComponent';
import { GObject } from './GObject';

/**
 * Turning leaves tiny remainders in floating point, so six decimals are compared.
 */
const close = ({ x, y }: { x: number; y: number }) => [Math.round(x * 1e6) / 1e6, Math.round(y * 1e6) / 1e6];

/** A component at 100, 50 in a scaled one at 10, 20. */
function nest(): { outer: GComponent; inner: GComponent } {
  const outer = new GComponent();
  outer.setXY(10, 20);
  outer.setScale(2, 2);
  const inner = outer.addChild(new GComponent());
  inner.setSize(40, 20);
  inner.setXY(100, 50);
  return { outer, inner };
}

describe('places', () => {
  // The place of inner counts twice in the outer scale: 10 + 2 * 100 = 210 and 20 + 2 * 50 = 120.
  it.each<[string, (inner: GComponent) => void, [number, number]]>([
    ['the corner without a pivot', () => {}, [210, 120]],
    ['the corner with a pivot for turning', (o) => o.setPivot(0.5, 0.5), [210, 120]],
    [
      'a corner that scaling moved',
      (o) => {
        o.setPivot(0.5, 0.5);
        // Half the size about the centre 20, 10 moves the corner by 10, 5 in outer, which is 20,
        // 10 on the stage.
        o.setScale(0.5, 0.5);
      },
      [230, 130],
    ],
    ['the anchor', (o) => o.setPivot(0.5, 0.5, true), [210, 120]],
    [
      'an anchor outside, however it is scaled and turned',
      (o) => {
        // The anchor itself stands at x and y, so scale and rotation turn about the very point
        // that is measured.
        o.setPivot(1.2, -0.2, true);
        o.setScale(-3, 2);
        o.rotation = 30;
      },
      [210, 120],
    ],
    [
      'a hidden object',
      (o) => {
        // The node leaves the display tree here, so the way up has to go through the parents.
        o.visible = false;
      },
      [210, 120],
    ],
  ])('an object begins at %s', (_, change, expected) => {
    const { inner } = nest();
    change(inner);
    expect(close(inner.localToGlobal(0, 0))).toEqual(expected);
    const there = inner.localToGlobal(7, -3);
    expect(close(inner.globalToLocal(there.x, there.y))).toEqual([7, -3]);
    expect([inner.x, inner.y, inner.width]).toEqual([100, 50, 40]);
  });

  it('measures children of an anchored component from its corner, and agrees with what is drawn', () => {
    const { outer, inner } = nest();
    inner.setPivot(0.5, 0.5, true);
    inner.rotation = 90;
    const child = inner.addChild(new GObject());
    child.setXY(40, 10);
    // A foreign node bypasses the list of children but shares their origin, the corner.
    const foreign = inner.container.addChild(new Sprite().pos(40, 10));
    const holder = stage.addChild(new Sprite().pos(5, 5));
    holder.addChild(outer.displayObject);
    // The child lies 20 right of the pivot, which a quarter turn makes 20 down: 100, 70 in outer,
    // 210, 160 after its scale and place, and 5 more for the holder.
    expect(close(child.localToGlobal(0, 0))).toEqual([215, 165]);
    expect(close(foreign.localToGlobal(0, 0))).toEqual([215, 165]);
    expect(close(child.displayObject.localToGlobal(0, 0))).toEqual([215, 165]);
    holder.destroy();
  });
});

describe('children', () => {
  const order = (parent: GComponent) => parent.container.children.map((node) => node.name).join('');
  const named = (name: string) => {
    const object = new GObject();
    object.name = object.displayObject.name = name;
    return object;
  };

  it('keep their order beside foreign nodes, also when they hide and come back', () => {
    const parent = new GComponent();
    const [a, b, c, d] = ['a', 'b', 'c', 'd'].map((name) => parent.addChild(named(name)));
    const figure = new Sprite();
    figure.name = '*';
    parent.container.addChildAt(figure, 2);
    expect(order(parent)).toBe('ab*cd');
    for (const child of [b, c, a, d]) child.visible = false;
    for (const child of [d, a, c, b]) child.visible = true;
    // The star is dropped, so this holds only the children to their order.
    expect(order(parent).replace('*', '')).toBe('abcd');
    // Adding a present child only moves it: index 4 is taken to 3, and the topmost node also goes
    // above the figure.
    parent.addChild(b);
    expect([order(parent).at(-1), parent.getChildAt(3)]).toEqual(['b', b]);
    b.visible = false;
    // While b is hidden only the list changes. On its return the node remembered below it is d,
    // but a, now its next sibling, keeps it at the bottom.
    parent.setChildIndex(b, 0);
    b.visible = true;
    expect(order(parent).replace('*', '')).toBe('bacd');
  });

  it('leave the stage when they hide, so that what lives on them rests', () => {
    const parent = new GComponent();
    stage.addChild(parent.displayObject);
    const child = parent.addChild(named('a'));
    const log: string[] = [];
    for (const type of [Event.DISPLAY, Event.UNDISPLAY]) child.on(type, null, () => log.push(type));
    child.visible = false;
    child.visible = true;
    // The parent was put on the stage by its node and has no parent object, so hiding it takes no
    // node out and the log stays at two entries.
    parent.visible = false;
    expect(log).toEqual(['undisplay', 'display']);
    parent.dispose();
    expect([child.disposed, child.displayObject.destroyed]).toEqual([true, true]);
  });
});

describe('follow rules', () => {
  const child = { type: 'graph' as const, name: 'it', x: 10, y: 20, width: 50, height: 30 };
  // The parent grows by 100 and 50: center moves by half of that, right and bottom by all, stretch
  // adds it to the size, and scale multiplies by 2 and 1.5.
  it.each([
    ['left', 'top', [10, 20, 50, 30]],
    ['center', 'middle', [60, 45, 50, 30]],
    ['right', 'bottom', [110, 70, 50, 30]],
    ['stretch', 'stretch', [10, 20, 150, 80]],
    ['scale', 'scale', [20, 30, 100, 45]],
  ] as const)('%s and %s answer a larger parent, and find back', (x, y, expected) => {
    const parent = makeComponent({ children: [{ ...child, follow: [{ x, y }] }] });
    const it = parent.getChild('it')!;
    const frame = () => [it.x, it.y, it.width, it.height];
    parent.setSize(200, 150);
    expect(frame()).toEqual(expected);
    // Stretch would come to a width of -50 here. It is read as 0 but kept, or the way back would
    // not end at 50.
    parent.setSize(0, 0);
    parent.setSize(100, 100);
    expect(frame()).toEqual([10, 20, 50, 30]);
  });

  it('carry siblings along at once, also anchored ones', () => {
    const parent = makeComponent({
      children: [
        { type: 'graph', name: 'line', x: 10, y: 0, width: 2, height: 5 },
        { ...child, pivot: [0.5, 0.5], anchor: true, follow: [{ to: 'line', y: 'bottom' }] },
        { ...child, name: 'other', follow: [{ to: 'line', x: 'stretch' }] },
      ],
    });
    // The lower edge of the line goes from 5 to 105, which carries the anchor from 20 to 120.
    parent.getChild('line')!.height = 105;
    expect(parent.getChild('it')!.y).toBe(120);
    parent.getChild('line')!.setXY(30, 0);
    // The first follows only in y, so its x stays.
    expect([parent.getChild('it')!.x, parent.getChild('other')!.x]).toEqual([10, 30]);
  });

  it('an object can take on the size of another from now on', () => {
    const [window, root] = [new GObject(), new GObject()];
    root.setSize(720, 1500);
    window.followSize(root);
    expect(window.height).toBe(1500);
    root.setSize(720, 1280);
    window.unfollow();
    root.setSize(1, 1);
    expect(window.height).toBe(1280);
  });
});

describe('presses', () => {
  it('reach what listens, and clearing leaves the rest of the node alone', () => {
    const object = new GObject();
    const log: string[] = [];
    object.onClick(null, (name) => log.push(name), ['old']);
    object.displayObject.on(Event.CLICK, null, () => log.push('node'));
    // Clearing empties the object's own listeners, not the node's, and listening again must not
    // forward a click twice.
    object.clearClick().onClick(null, (name) => log.push(name), ['new']);
    object.displayObject.event(Event.CLICK, new Event());
    expect(log.sort()).toEqual(['new', 'node']);
  });

  it('enabled, greyed, touchable and visible are independent', () => {
    const object = new GObject();
    object.greyed = true;
    expect([object.enabled, object.displayObject.touchable, object.displayObject.colourFilters?.length]).toEqual([
      true,
      true,
      1,
    ]);
    object.enabled = false;
    // Being disabled is reason enough for the grey filter, so it outlasts the switch for grey.
    object.greyed = false;
    expect([object.displayObject.touchable, object.displayObject.colourFilters?.length]).toEqual([false, 1]);
    object.enabled = true;
    expect([object.displayObject.touchable, object.displayObject.colourFilters]).toEqual([true, null]);
  });
});
