/*
 * Tests buttons, bars and scrolling lists by pressing, moving and releasing the shared pointer, as
 * a player would. The components come from small definitions, stand on the stage through `show`
 * and are disposed of after each test. Where a glide or a drag needs time to pass, the test steps
 * `frameClock` by hand.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { pointer } from '../engine/pointer/Pointer';
import { stage } from '../engine/tree/Stage';
import { frameClock } from '../foundation/FrameClock';
import { makeComponent, makePackage } from './fixture';
import type { GComponent } from './GComponent';
import { ScrollView } from './ScrollView';
import { UIPackage } from './UIPackage';
import { UiButton } from './UiButton';

const shown: GComponent[] = [];
function show<T extends GComponent>(component: T): T {
  shown.push(component);
  stage.addChild(component.displayObject);
  return component;
}
afterEach(() => {
  // `splice(0)` empties the list, so the next test does not dispose of the same components again.
  for (const component of shown.splice(0)) component.dispose();
});

const click = (x: number, y: number) => {
  pointer.press(x, y);
  pointer.release(x, y);
};

describe('a button', () => {
  // The pages are a parameter, so that a test can leave out the looks and check the state alone.
  const build = (button: 'push' | 'check' | 'radio', pages = ['up', 'down', 'selected', 'disabled']) =>
    show(makeComponent({ kind: 'button', button, controllers: [{ name: 'button', pages }] })).asButton!;

  it('shows what is done to it', () => {
    const button = build('check');
    const states = button.getController('button')!;
    const seen = [states.pageName];
    const note = () => seen.push(states.pageName);
    pointer.press(50, 50);
    note();
    pointer.release(50, 50);
    note();
    // Moving off the button ends the down look but keeps the state, and a release outside is no
    // click: the page is still `selected`.
    pointer.press(50, 50);
    pointer.move(500, 500);
    note();
    pointer.release(500, 500);
    button.enabled = false;
    note();
    // A disabled button must ignore this click, or the check would be off once the button is
    // enabled again.
    click(50, 50);
    button.enabled = true;
    note();
    expect(seen).toEqual(['up', 'down', 'selected', 'selected', 'disabled', 'selected']);
    expect(button.displayObject.colourFilters).toBeNull();
  });

  it('looks disabled while it is greyed, and still takes presses', () => {
    const button = build('push');
    const clicked = vi.fn();
    button.onClick(null, clicked);
    button.greyed = true;
    click(50, 50);
    expect(button.getController('button')!.pageName).toBe('disabled');
    // The page `disabled` is the whole look here, so no colour filter comes on top.
    expect(button.displayObject.colourFilters).toBeNull();
    expect(clicked).toHaveBeenCalledOnce();
  });

  // Each row gives the mode, `selected` after each of two clicks, and the number of `CHANGED`
  // events. A check goes on and off, so 2; a radio stays on after the first click, so 1. The
  // change that code makes at the end must not count.
  it.each([
    ['push', [false, false], 0],
    ['check', [true, false], 2],
    ['radio', [true, true], 1],
  ] as const)('of the kind "%s" keeps its state, and tells of presses only', (mode, states, told) => {
    const button = build(mode, ['up']);
    let changes = 0;
    button.on(UiButton.CHANGED, null, () => {
      changes += 1;
    });
    const seen = states.map(() => {
      click(50, 50);
      return button.selected;
    });
    button.selected = !button.selected;
    expect([seen, changes]).toEqual([states, told]);
  });

  it('turns the pages of the component around it, and follows them', () => {
    const pack = makePackage([
      { name: 'tab', kind: 'button', button: 'radio', width: 50 },
      {
        name: 'window',
        controllers: [{ name: 'tabs', pages: ['left', 'right'] }],
        children: [0, 1].map((page) => ({
          type: 'component' as const,
          of: 'tab',
          x: page * 50,
          y: 0,
          drives: { controller: 'tabs', page },
        })),
      },
    ]);
    const window = show(UIPackage.createObject(pack.name, 'window')!.asCom!);
    const selected = () => window.children.map((tab) => tab.asButton!.selected);
    // Page 0 shows from the start, so the first tab is selected without a press.
    expect(selected()).toEqual([true, false]);
    // The second tab covers x from 50 to 100.
    click(75, 50);
    expect([selected(), window.getController('tabs')!.pageName]).toEqual([[false, true], 'right']);
    window.getController('tabs')!.page = 0;
    expect(selected()).toEqual([true, false]);
  });
});

describe('a bar', () => {
  it('fills by its width, also when it is resized, and leaves a title that code wrote', () => {
    const bar = makeComponent({
      kind: 'progress',
      children: [
        { type: 'graph', name: 'fill', x: 10, y: 0, width: 80, height: 10, follow: [{ x: 'stretch' }] },
        { type: 'component', of: '', name: 'title', x: 0, y: 0 },
      ],
    }).asProgress!;
    const fill = bar.getChild('fill')!;
    bar.max = 4;
    bar.value = 1;
    expect(fill.width).toBe(20);
    // The full fill was 80 in a bar of 100, which leaves 20 free. At 220 the full fill is 200, and
    // a quarter of it is 50.
    bar.width = 220;
    expect(fill.width).toBe(50);
    // More than `max` fills the whole bar, but the value itself is not cut.
    bar.value = 9;
    expect([fill.width, bar.value]).toEqual([200, 9]);
    bar.glide(0, 1);
    // Half of the one second takes the value halfway from 9 to 0.
    frameClock.step(500);
    expect(bar.value).toBe(4.5);
  });
});

describe('scrolling by thumb', () => {
  /** Ten buttons of 100 x 50 in a view of 100 x 100. */
  function build(scroll: { pull?: number; snap?: 'item' } = {}) {
    const pack = makePackage([
      { name: 'row', kind: 'button', height: 50 },
      {
        name: 'window',
        children: [
          {
            type: 'list',
            name: 'list',
            cell: 'row',
            x: 0,
            y: 0,
            width: 100,
            height: 100,
            scroll: { direction: 'vertical', ...scroll },
            items: Array(10).fill({}),
          },
        ],
      },
    ]);
    const list = show(UIPackage.createObject(pack.name, 'window')!.asCom!).getChild('list')!.asList!;
    const clicks: number[] = [];
    list.children.forEach((row, i) => row.onClick(null, () => clicks.push(i)));
    // Leaves the pointer down, so that a test can look at the scroll position before it releases.
    const drag = (from: number, to: number, steps = 5) => {
      pointer.press(50, from);
      for (let i = 1; i <= steps; i += 1) {
        pointer.move(50, from + ((to - from) * i) / steps);
        frameClock.step(16);
      }
    };
    return { list, scroll: list.scroll!, clicks, drag };
  }
  const settle = () => {
    for (let i = 0; i < 200; i += 1) frameClock.step(16);
  };

  it('cancels the click below a drag, glides on and comes to rest once', () => {
    const { scroll, clicks, drag } = build();
    let ends = 0;
    scroll.on(ScrollView.SCROLL_END, null, () => {
      ends += 1;
    });
    click(50, 25);
    drag(90, 30);
    // The drag makes five moves of 12. The view has gone 48, which is the whole 60 less one move.
    expect([scroll.dragged, scroll.posY]).toEqual([true, 48]);
    pointer.release(50, 30);
    settle();
    expect(scroll.posY).toBeGreaterThan(60);
    // The one click is that on row 0 from before the drag; the drag itself, which began on row 1,
    // adds none.
    expect([clicks, ends, scroll.moving]).toEqual([[0], 1, false]);
    click(50, 25);
    expect(clicks).toHaveLength(2);
  });

  it('can be pulled a little beyond the end, and springs back', () => {
    const { list, scroll, drag } = build({ pull: 0.2 });
    drag(10, 90);
    // `posY` stays at 0 while the container itself moves. The limit of 20 is the pull of 0.2 times
    // the view's height of 100.
    expect([scroll.posY, list.container.y > 10, list.container.y <= 20]).toEqual([0, true, true]);
    pointer.release(50, 90);
    settle();
    expect(list.container.y).toBeCloseTo(0);
  });

  it('turns with the wheel of a mouse, too, as far as there is something', () => {
    const { scroll } = build();
    const places = [70, 9999, -100].map((way) => {
      pointer.turnWheel(50, 50, way);
      return scroll.posY;
    });
    // Ten rows of 50 in a view of 100 leave 500 - 100 = 400 to scroll: 9999 stops there, and -100
    // goes back to 300.
    expect(places).toEqual([70, 400, 300]);
  });

  it('rests at a row when it snaps', () => {
    const { scroll, drag } = build({ snap: 'item' });
    drag(90, 20, 3);
    pointer.release(50, 20);
    settle();
    expect([scroll.posY > 0, scroll.posY % 50]).toEqual([true, 0]);
  });

  // Each row gives the way of the thumb, then the expected positions of the inner list across and
  // of the outer list down. The list that does not go that way must stay at 0.
  it.each([
    ['down', [0, -60], [0, 48]],
    ['across', [-60, 0], [48, 0]],
  ])('%s moves the one of two nested lists that goes that way', (_, [dx, dy], expected) => {
    const row = { type: 'list' as const, name: 'row', cell: 'cell', x: 0, y: 0, width: 100, height: 100 };
    const pack = makePackage([
      { name: 'cell' },
      {
        name: 'line',
        children: [{ ...row, flow: 'row', scroll: { direction: 'horizontal' }, items: [{}, {}, {}] }],
      },
      {
        name: 'window',
        children: [{ ...row, name: 'all', cell: 'line', scroll: { direction: 'vertical' }, items: [{}, {}, {}] }],
      },
    ]);
    const all = show(UIPackage.createObject(pack.name, 'window')!.asCom!).getChild('all')!.asList!;
    const inner = all.children[0].asCom!.getChild('row')!.asList!;
    pointer.press(80, 80);
    for (let i = 1; i <= 5; i += 1) pointer.move(80 + (dx * i) / 5, 80 + (dy * i) / 5);
    expect([inner.scroll!.posX, all.scroll!.posY]).toEqual(expected);
    pointer.release(80 + dx, 80 + dy);
  });

  it('can be switched off, while code still scrolls', () => {
    const { scroll, clicks, drag } = build();
    scroll.dragEnabled = false;
    drag(90, 60);
    pointer.release(50, 60);
    // The drag from 90 to 60 stays on row 1, which covers 50 to 100, so with dragging off it
    // counts as a click there.
    expect([scroll.posY, clicks]).toEqual([0, [1]]);
    // This scroll takes time: it is under way after 100 ms and at 120 once it has settled.
    scroll.setPosY(120, true);
    frameClock.step(100);
    expect(scroll.posY).toBeGreaterThan(0);
    settle();
    expect(scroll.posY).toBe(120);
    // The content height lies beyond the last position, so the result is cut to 400.
    scroll.posY = scroll.contentHeight;
    expect(scroll.posY).toBe(400);
  });
});
