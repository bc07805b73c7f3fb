/*
 * Photographs a piece of HTML with Chromium and reports texts that don't fit. The HTML goes into a
 * page of its own in a temporary folder, together with the world's fonts; then settleTexts runs in
 * it, and only after that is the picture taken. Folder and browser are gone afterwards, also when
 * something fails.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { chromium } from 'playwright-core';
import { needChromium } from '../browser';

/**
 * The last number is the weight and all before it the family: "Baloo 2 800" gives the family
 * "Baloo 2", weight 800 and the file baloo-2-800.woff2.
 */
const fonts = ['ZCOOL KuaiLe 400', 'Noto Sans SC 500', 'Noto Sans SC 700', 'Baloo 2 800'].map((font) => {
  const [, family, weight] = /(.+) (\d+)/.exec(font)!;
  const file = resolve(import.meta.dirname, `../../world/fonts/${font.toLowerCase().replaceAll(' ', '-')}.woff2`);
  return `@font-face{font-family:'${family}';font-weight:${weight};src:url(${pathToFileURL(file)})}`;
});

/** Runs in the page: puts every baseline where the game puts it, scales texts down that must fit, and tells of those that don't. */
const settleTexts = `(async () => {
  await document.fonts.ready;
  const pen = document.createElement('canvas').getContext('2d');
  const drop = (family) => {
    pen.font = "100px " + family;
    const m = pen.measureText('A');
    return (m.fontBoundingBoxAscent - m.fontBoundingBoxDescent) / 200 - 0.36;
  };
  const warnings = [];
  for (const box of document.querySelectorAll('.text')) {
    const words = box.firstElementChild;
    const style = getComputedStyle(words);
    const size = parseFloat(style.fontSize);
    let scale = 1;
    if (box.dataset.fit === 'shrink') scale = Math.min(1, box.clientWidth / words.offsetWidth, box.clientHeight / words.offsetHeight);
    else if (box.dataset.fit === 'none' && words.offsetWidth > box.clientWidth + 1 || box.dataset.fit === 'none' && words.offsetHeight > box.clientHeight * 1.02 + 4)
      warnings.push(box.dataset.name + ': the text "' + words.firstElementChild.innerText + '" is larger than its ' + box.clientWidth + ' x ' + box.clientHeight);
    words.style.transform = 'translateY(' + (box.dataset.wraps ? -drop(style.fontFamily) * size * scale : 0) + 'px) scale(' + scale + ')';
  }
  return warnings;
})()`;

/** Saves the HTML as a PNG and returns what the texts complain about. */
export async function photograph(
  html: string,
  width: number,
  height: number,
  file: string,
  scale = 1,
): Promise<string[]> {
  const folder = mkdtempSync(join(tmpdir(), 'preview-'));
  const browser = await chromium.launch({
    executablePath: needChromium(),
    args: ['--no-sandbox', '--force-color-profile=srgb', '--disable-background-networking', '--no-first-run'],
  });
  try {
    const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: scale });
    // The page is a real file, because fonts and pictures have file addresses, which a page set
    // from a string may not load.
    writeFileSync(
      join(folder, 'page.html'),
      `<!doctype html><meta charset="utf-8"><style>${fonts.join('')}body{margin:0}</style>${html}`,
    );
    await page.goto(pathToFileURL(join(folder, 'page.html')).href);
    // evaluate waits for the promise of settleTexts, so the fonts are loaded and the texts moved
    // before the screenshot.
    const warnings = (await page.evaluate(settleTexts)) as string[];
    await page.screenshot({ path: file });
    return warnings;
  } finally {
    await browser.close();
    rmSync(folder, { recursive: true });
  }
}
