/*
 * Checks how packages turn descriptions into objects and how controller pages change those
 * objects. The first group covers lookups that fail, the hook for custom data, building ahead,
 * picture sizes and the pool; the second covers values, visibility and easing that depend on
 * pages. Packages and components come from the fixture helpers, and easing is driven by stepping
 * the frame clock by hand.
 */
import { afterEach, describe, expect, it } from 'vitest';
import { frameClock } from '../foundation/FrameClock';
import { Controller } from './Controller';
import { frame, makeComponent, makePackage } from './fixture';
import { GObjectPool } from './GObjectPool';
import { UIPackage } from './UIPackage';

// Hook and collector are static, so a test that sets them would otherwise change the objects of
// the next one.
afterEach(() => {
  UIPackage.setupCustomProcess(null);
  UIPackage.customUICollector = null;
});

describe('building', () => {
  // The name "constructor" is there because a lookup in a plain object would find the inherited
  // member instead of nothing. The bare "it" names a real item but isn't a full address.
  it('answers nothing for what is missing', () => {
    const pack = makePackage([{ name: 'it' }]);
    expect([
      UIPackage.createObject(pack.name, 'other'),
      UIPackage.createObject('Nowhere', 'it'),
      UIPackage.createObjectFromURL('it'),
      UIPackage.getItemURL(pack.name, 'constructor'),
    ]).toEqual([null, null, null, null]);
    const it = UIPackage.createObject(pack.name, 'it')!;
    expect([
      it.address,
      it.asList,
      it.asCom!.getChild('x'),
      it.asCom!.getController('x'),
      it.asCom!.getTransitionAt(3),
    ]).toEqual([`ui://${pack.name}/it`, null, null, null, null]);
  });

  it('shows the hook every object, children first, with data and collector', () => {
    const pack = makePackage([
      { name: 'cell', data: 'cell' },
      {
        name: 'window',
        data: '#1',
        children: [
          { type: 'component', of: 'cell', x: 0, y: 0, data: '#2' },
          { type: 'list', cell: 'cell', x: 0, y: 0, data: '#3', items: [{}, { data: '#4' }] },
        ],
      },
    ]);
    const seen: unknown[] = [];
    UIPackage.setupCustomProcess((object, collector) => seen.push([object.customData, collector]));
    UIPackage.customUICollector = 'dialog';
    UIPackage.createObject(pack.name, 'window');
    // The data given where an object is placed wins over the data of its component: the placed
    // cell reports "#2" and the second list item "#4", while the first item, which has none, falls
    // back to "cell". The list follows its items, and the window comes last.
    expect(seen).toEqual(['#2', 'cell', '#4', '#3', '#1'].map((data) => [data, 'dialog']));
  });

  it('takes what is built ahead, in one piece or in parts', () => {
    const pack = makePackage([
      { name: 'cell' },
      { name: 'window', children: [{ type: 'list', cell: 'cell', x: 0, y: 0, items: [{ title: 'a' }, {}] }] },
    ]);
    const window = UIPackage.getPlan(pack.name, 'window')!;
    const cell = UIPackage.getPlan(pack.name, 'cell')!;
    const [first, ...others] = window.parts;
    // The first part alone makes one cell ready, and the window is then asked for before the other
    // parts have run.
    first.buildAhead();
    expect(cell.readyCopies).toBe(1);
    const interrupted = UIPackage.createObject(pack.name, 'window')!;
    for (const part of [first, ...others]) part.buildAhead();
    // Running the parts again leaves one whole window and no spare cell.
    expect([cell.readyCopies, window.readyCopies]).toEqual([0, 1]);
    const ready = UIPackage.createObject(pack.name, 'window')!;
    expect(window.readyCopies).toBe(0);
    // Both ways must give the same result: two list items, the window's address and no parent yet.
    for (const { asCom, displayObject, address } of [interrupted, ready]) {
      expect([address, asCom!.getChildAt(0)!.asList!.numChildren]).toEqual([`ui://${pack.name}/window`, 2]);
      expect(displayObject.parent).toBe(null);
    }
  });

  it('gives pictures their size without a canvas', () => {
    const pack = makePackage([{ name: 'it', children: [{ type: 'image', picture: 'star', x: 0, y: 0 }] }], {
      pictures: { star: frame(30, 40) },
    });
    const image = UIPackage.createObject(pack.name, 'it')!.asCom!.getChildAt(0)!;
    expect([image.width, image.height, image.asImage]).toEqual([30, 40, image]);
    // A picture can also be created by its own name, without a component around it.
    expect(UIPackage.createObject(pack.name, 'star')!.width).toBe(30);
  });

  it('keeps objects by their address', () => {
    const pool = new GObjectPool();
    const pack = makePackage([{ name: 'a' }, { name: 'b' }]);
    const [a, b] = ['a', 'b'].map((name) => pool.getObject(`ui://${pack.name}/${name}`)!);
    pool.returnObject(a);
    // Returned twice on purpose: the pool may hand it out only once, or two users would share one
    // object.
    pool.returnObject(a);
    pool.returnObject(b);
    expect(pool.getObject(a.address!)).toBe(a);
    expect(pool.getObject(a.address!)).not.toBe(a);
    // Disposed while it lies in the pool, so the pool has to give out another one.
    b.dispose();
    expect(pool.getObject(b.address!)!.disposed).toBe(false);
  });
});

describe('pages', () => {
  // Pages are named by index and by name in both "show" and "set", so the two forms are tested
  // together. Page "gone" is in no "show" list and therefore hides the object.
  const build = () =>
    makeComponent({
      controllers: [
        { name: 'state', pages: ['正常', 'big', 'gone'], page: 0 },
        { name: 'lock', pages: ['no', 'yes'] },
      ],
      children: [
        {
          type: 'graph',
          name: 'it',
          x: 10,
          y: 0,
          width: 20,
          height: 20,
          follow: [{ x: 'right' }],
          pages: [
            { controller: 'state', show: [0, 'big'], set: { big: { x: 30, width: 50 }, 2: { alpha: 0.5 } } },
            { controller: 'lock', show: ['no'], set: { yes: { y: 40 } }, ease: { seconds: 1, curve: 'linear' } },
          ],
        },
      ],
    });

  it('set what belongs to them within the call, by name or index, and take it back', () => {
    const component = build();
    const [state, it] = [component.getController('state')!, component.getChild('it')!];
    const heard: unknown[] = [];
    state.on(Controller.CHANGED, null, () => heard.push([state.previousPage, it.width]));
    state.pageName = 'big';
    expect([it.x, it.width]).toEqual([30, 50]);
    // Neither an index out of range nor an unknown name changes the page, and neither is heard as
    // a change below.
    state.page = 7;
    state.pageName = 'nothing';
    expect(state.page).toBe(1);
    component.width = 300;
    state.page = 0;
    // The x comes back as 210, not 10: following the right edge moved the object's own position by
    // 200 while page "big" was on.
    expect([it.x, it.width, it.alpha]).toEqual([210, 20, 1]);
    // Listeners are called once the page's values are in place, so the width heard is already the
    // new one.
    expect(heard).toEqual([
      [0, 50],
      [1, 20],
    ]);
  });

  it('hide together, and leave the object its own switch', () => {
    const component = build();
    const it = component.getChild('it')!;
    const drawn = () => it.displayObject.parent !== null;
    const turn = (state: number, lock: number) => {
      component.getController('state')!.page = state;
      component.getController('lock')!.page = lock;
    };
    turn(2, 1);
    // Now "state" allows the object and "lock" still hides it; one refusal is enough. Its own
    // switch stays true, it is just not drawn.
    turn(0, 1);
    expect([it.visible, drawn()]).toEqual([true, false]);
    turn(0, 0);
    expect(drawn()).toBe(true);
    it.visible = false;
    turn(1, 1);
    // Both controllers allow it again, yet the switch set by code still keeps it away.
    turn(1, 0);
    expect(drawn()).toBe(false);
  });

  it('ease what the package eases, unless easing is off', () => {
    const component = build();
    const [lock, it] = [component.getController('lock')!, component.getChild('it')!];
    lock.page = 1;
    frameClock.step(500);
    // Half of the one second has passed on a linear curve from 0 to 40.
    expect(it.y).toBeCloseTo(20);
    Controller.easing = false;
    // With easing off, the change made halfway lands at once and the running ease doesn't carry on
    // over it.
    lock.page = 0;
    expect(it.y).toBe(0);
    lock.page = 1;
    expect(it.y).toBe(40);
    // The flag is static and afterEach doesn't reset it.
    Controller.easing = true;
  });
});
