import type { Page } from 'playwright-core';
import { beforeAll, expect, it } from 'vitest';
import { Pages } from './Pages';

const pages = new Pages();
let page: Page;

beforeAll(async () => {
  page = await pages.open('dialogs.html');
});

/** Waits until exactly these dialogs are open, the lowest first, and all of them stand still. */
const settled = (names: string) => page.waitForFunction((wanted) => Reflect.get(window, 'settled')() === wanted, names);

/** Presses the middle of a dialog's child. */
async function press(dialog: string, child: string): Promise<void> {
  const [x, y] = await page.evaluate(([from, name]) => Reflect.get(window, 'middleOf')(from, name), [dialog, child]);
  await page.mouse.click(x, y);
}

interface Letter {
  frame: number;
  isSeen: boolean;
}

/**
 * Which letters are drawn in what frames, each as slowly as on a phone, until no more come. Nothing else takes time, and frames are
 * short: a busy machine would get fewer done than any phone.
 */
const drawnLetters = () =>
  page.evaluate(async () => {
    const letters: Letter[] = [];
    const { fillText } = CanvasRenderingContext2D.prototype;
    let frame = 0;
    let time = performance.now();
    performance.now = () => time;
    const { frameClock } = window as unknown as { frameClock: { step(elapsed: number): void } };
    const { step } = frameClock;
    frameClock.step = () => step.call(frameClock, 16);
    CanvasRenderingContext2D.prototype.fillText = function (...how) {
      letters.push({ frame, isSeen: Reflect.get(window, 'isDrawn')('MessageBox') });
      time += 3;
      fillText.apply(this, how);
    };
    for (let last = 0; frame < last + 60; frame += 1) {
      await new Promise(requestAnimationFrame);
      last = letters.at(-1)?.frame ?? last;
    }
    CanvasRenderingContext2D.prototype.fillText = fillText;
    Reflect.deleteProperty(performance, 'now');
    Reflect.deleteProperty(frameClock, 'step');
    return letters;
  });

const framesOf = (letters: Letter[]) => new Set(letters.map(({ frame }) => frame)).size;

it('draws the letters of a new screen over several frames, and shows it when all are there', async () => {
  await settled('TestMenu');
  await drawnLetters();
  const [letters] = await Promise.all([drawnLetters(), press('TestMenu', 'box')]);
  await settled('TestMenu MessageBox');
  expect(framesOf(letters)).toBeGreaterThan(1);
  expect(letters.filter(({ isSeen }) => isSeen)).toEqual([]);
  await press('MessageBox', 'btn2');
  await settled('TestMenu');
});

it('draws what is shown anew over several frames when a font has come', async () => {
  await settled('TestMenu');
  const fontsCome = () => {
    const fontfaces = [...document.fonts];
    document.fonts.dispatchEvent(new FontFaceSetLoadEvent('loadingdone', { fontfaces }));
  };
  const [letters] = await Promise.all([drawnLetters(), page.evaluate(fontsCome)]);
  expect(letters.length).toBeGreaterThan(5);
  expect(framesOf(letters)).toBeGreaterThan(letters.length / 6);
});

it('gives the mouse to the uppermost dialog only', async () => {
  await settled('TestMenu');
  await press('TestMenu', 'side');
  await settled('TestMenu TestSide');
  // Before that, the tap would count as the second one on the button that opened it.
  await page.evaluate('frameClock.step(500)');
  await page.mouse.click(360, 1200);
  await settled('TestMenu');

  await press('TestMenu', 'box');
  await settled('TestMenu MessageBox');
  await page.mouse.click(360, 1200);
  await press('MessageBox', 'btn');
  await settled('TestMenu MessageTip');
});
