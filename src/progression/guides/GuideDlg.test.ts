/*
 * Checks where the guide dialog puts its dark pieces, arrow, words and sliding hand, and which
 * presses it lets through. Each test opens the dialog over the home screen, gives it a step with a
 * target or a path, and compares places and sizes in the dialog's own units. Expected numbers
 * follow from the target `button`, which spans 210 to 410 across and 520 to 620 down.
 */
import { beforeEach, expect, it } from 'vitest';
import type { GuideStep } from '../../../world/tables/types';
import { pointer } from '../../engine/pointer/Pointer';
import { Cfg } from '../../foundation/Cfg';
import { UiGraph } from '../../kit/UiGraph';
import { openHome } from '../../park/home/fixture';
import { DlgMgr } from '../../ui/DlgMgr';
import { pass } from '../../ui/fixture';
import { GuideDlg } from './GuideDlg';

let dlg: GuideDlg;

beforeEach(() => {
  openHome();
  DlgMgr.fetchDlg(GuideDlg);
  dlg = DlgMgr.getDlg(GuideDlg)!;
});

const area = (name: string) => {
  const { x, y, width, height } = dlg.GetUIChild(name)!;
  return [x, y, width, height];
};
const arrow = (more: Partial<GuideStep> = {}): GuideStep => ({ type: 1, tip: { desc: '点这里', pos: 't' }, ...more });
const button = { x: 210, y: 520, width: 200, height: 100 };

it('darkens everything but what it points at, up to 20 units around it', () => {
  dlg.arrowGuide(arrow(), null, button);
  const { width, height } = dlg.window;
  // The hole keeps the button's size while the dark pieces stay 20 off: the top one ends at 500,
  // the bottom one begins at 640, and the sides stop at 190 and start at 430.
  expect(['mid', 'top', 'bottom', 'left', 'right'].map(area)).toEqual([
    [210, 520, 200, 100],
    [0, 0, width, 500],
    [0, 640, width, height - 640],
    [0, 500, 190, 140],
    [430, 500, width - 430, 140],
  ]);
  expect(area('arrow').slice(0, 2)).toEqual([310, 520]);
  dlg.arrowGuide(arrow({ rscale: 0.5 }), null, button);
  // Half the size about the same centre: 210 + 50 and 520 + 25.
  expect(area('mid')).toEqual([260, 545, 100, 50]);
});

it('lets only presses on the target through, none on its neighbours', () => {
  dlg.arrowGuide(arrow(), null, button);
  const isTaken = (x: number, y: number) => dlg.window.displayObject.contains(pointer.nodeAt(x, y));
  // These points lie 5 units outside the target, within the bright gap of 20, so the gap has to
  // take presses although it isn't dark. The last two points are 5 units inside its corners.
  const beside = [205, 415].map((x) => isTaken(x, 570));
  const around = [515, 625].map((y) => isTaken(310, y));
  expect([...beside, ...around, isTaken(215, 525), isTaken(405, 615)]).toEqual([true, true, true, true, false, false]);
});

// The tip's own size decides its place, so the expectations are functions of it. On the right, 410
// - 170 gives 240; on the left there is too little room, and the text is held at 0.
it.each([
  { pos: 't', x: (tip: number) => 310 - tip / 2, y: (tip: number) => 520 - tip },
  { pos: 'b', x: (tip: number) => 310 - tip / 2, y: () => 620 },
  { pos: 'r', x: () => 240, y: (tip: number) => 570 - tip / 2, off: { ox: -170 } },
  { pos: 'l', x: () => 0, y: (tip: number) => 570 - tip / 2 },
] as const)('writes beside the target ($pos), and never beyond the screen', ({ pos, x, y, ...more }) => {
  dlg.arrowGuide(arrow({ tip: { desc: '点这里', pos, ...('off' in more && more.off) } }), null, button);
  const [left, top, width, height] = area('tip');
  expect([left, top]).toEqual([x(width), y(height)]);
});

it('writes and points from above where there is no room below', () => {
  const fromBelow = arrow({ tip: { desc: '点这里', pos: 'b', oy: 118 }, arrow: { y: 100, scaleY: -1 } });
  // The button ends 100 above the lower edge, so a tip 118 below it would start beyond the screen.
  // Its offset is turned upwards instead, and the arrow loses its flip.
  const low = { ...button, y: dlg.window.height - 200 };
  dlg.arrowGuide(fromBelow, null, low);
  const [, top, , height] = area('tip');
  const { y, scaleY } = dlg.GetUIChild('arrow')!;
  expect([top + height, y, scaleY]).toEqual([low.y - 118, low.y, 1]);
});

it('follows a button that moves', () => {
  const target = dlg.window.addChild(new UiGraph());
  target.setXY(100, 300);
  target.setSize(80, 80);
  dlg.arrowGuide(arrow(), target);
  target.setXY(400, 300);
  pass(0.1);
  expect(area('mid')).toEqual([400, 300, 80, 80]);
});

// The hole spans both ends of the path, but at least 100 each way, as for the level path in the
// second row.
it.each([
  { from: [100, 500], to: [300, 700], turned: 45, hole: [100, 500, 200, 200] },
  { from: [300, 500], to: [100, 500], turned: 180, hole: [100, 500, 200, 100] },
  { from: [100, 700], to: [100, 500], turned: -90, hole: [100, 500, 100, 200] },
])('slides the hand from $from to $to, again and again', ({ from, to, turned, hole }) => {
  const [start, end] = [from, to].map(([x, y]) => ({ x, y }));
  dlg.pointHandGuide({ type: 3 }, start, end);
  expect([dlg.GetUIChild('moveLine')!.rotation, area('mid')]).toEqual([turned, hole]);
  const { pointHandSpe, pointHandStartInterval, pointHandInterval } = Cfg.GuideCfg;
  const hand = () => area('pointHand').slice(0, 2);
  const seconds = Math.hypot(end.x - start.x, end.y - start.y) / pointHandSpe + pointHandStartInterval;
  pass(seconds + 0.1);
  expect(hand()).toEqual(to);
  // The round lasts the travel and both pauses, so now the next one has just begun and the hand
  // rests at its start.
  pass(pointHandInterval);
  expect(hand()).toEqual(from);
  dlg.Close();
  pass(1);
});

it('takes the hand away while the player drags the real thing', () => {
  const icon = { url: 'img/x.png', alpha: 0.5 };
  // With an icon to carry, the hand leaves no trail, so `moveLine` stays hidden throughout.
  dlg.pointHandGuide({ type: 3, handIcon: icon }, { x: 0, y: 0 }, { x: 100, y: 0 });
  const shown = () => ['icon', 'pointHand', 'moveLine'].map((name) => dlg.GetUIChild(name)!.visible);
  const before = shown();
  pointer.press(5, 5);
  const during = shown();
  pointer.release(5, 5);
  expect([before, during, shown()]).toEqual([
    [true, true, false],
    [false, false, false],
    [true, true, false],
  ]);
});
