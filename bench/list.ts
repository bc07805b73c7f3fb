/*
 * Builds two lists from one row template, one long and one short, places them one below the other
 * and times frames in which each scrolls. The first `measure` starts the engine and opens the
 * lists; later rounds reuse them and scroll on from where the last round stopped. Each frame is
 * drawn by a direct call of `engine.render`, so the measured time covers moving the list and
 * drawing the stage.
 */
import { engine } from '../src/engine/Engine';
import { stage } from '../src/engine/tree/Stage';
import { UIPackage } from '../src/kit/UIPackage';
import { UiRoot } from '../src/kit/UiRoot';
import type { ComponentDef } from '../world/format/screen';

export const rounds = 60;
const frames = 5;
const turns = 8;

const row: ComponentDef = {
  name: 'row',
  width: 720,
  height: 100,
  children: [
    { type: 'graph', shape: 'rect', fill: '#FBE3B8', x: 8, y: 4, width: 704, height: 92 },
    { type: 'text', name: 'title', x: 30, y: 30, width: 400, height: 40, size: 28, colour: '#4A2A38' },
  ],
};

const listOf = (name: string): ComponentDef => ({
  name,
  width: 720,
  height: 640,
  children: [
    { type: 'list', name: 'list', x: 0, y: 0, width: 720, height: 640, cell: 'row', scroll: { direction: 'vertical' } },
  ],
});

/**
 * The name must be that of a component in the package added by `open`, otherwise this throws. `y`
 * keeps the lists apart: the short one starts at 640, where the long one ends.
 */
function openList(name: string, count: number, y: number) {
  const screen = UIPackage.createObject('Bench', name)?.asCom;
  const list = screen?.getChild('list')?.asList;
  if (!screen || !list) throw new Error(`There is no list "${name}".`);
  UiRoot.inst.addChild(screen);
  screen.y = y;
  list.setRenderer(null, (index, cell) => {
    const title = cell.asCom?.getChild('title');
    if (title) title.text = `第${index}行`;
  });
  list.setVirtual();
  list.count = count;
  return list;
}

type List = ReturnType<typeof openList>;
let lists: { long: List; short: List } | null = null;

async function open() {
  await engine.start({ canvas: document.querySelector('canvas'), running: false });
  stage.addChild(UiRoot.inst.displayObject);
  UIPackage.addFile({
    name: 'Bench',
    components: [row, listOf('long'), listOf('short')],
    clips: [],
    atlases: [],
    pictures: {},
  });
  return { long: openList('long', 10_000, 0), short: openList('short', 100, 640) };
}

/** Script time of a frame in which the list scrolls on by half a row, back to the top at its end. */
function scroll({ scroll }: List): number {
  const start = performance.now();
  for (let frame = 0; frame < frames; frame += 1) {
    if (!scroll) throw new Error('The list does not scroll.');
    const end = scroll.contentHeight - scroll.viewHeight;
    // For example, with an end at 9360, a list at 9350 would reach 9400 and goes back to 0
    // instead.
    scroll.posY = scroll.posY + 50 > end ? 0 : scroll.posY + 50;
    engine.render();
  }
  return (performance.now() - start) / frames;
}

/** Scrolling a list of 10,000 rows against one of 100. */
export async function measure(): Promise<Record<string, number>> {
  // Set only after `open` has finished, so rounds must follow one another; if opening fails, the
  // next call tries again.
  lists ??= await open();
  let [long, short] = [0, 0];
  // Whoever draws second may have to wait for the first one's picture, so they take turns.
  for (let turn = 0; turn < turns; turn += 2) {
    // Four passes with two calls for each list make eight shares of an eighth, which is the mean.
    // `turns` has to stay even for that.
    long += scroll(lists.long) / turns;
    short += scroll(lists.short) / turns;
    short += scroll(lists.short) / turns;
    long += scroll(lists.long) / turns;
  }
  return { 'ms a frame with 10000 rows': long, 'ms a frame with 100 rows': short, 'times as long': long / short };
}
