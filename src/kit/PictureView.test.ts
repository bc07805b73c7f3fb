/*
 * Checks that a horizontal fill skips steps too small to see, yet reaches full and empty exactly.
 */
import { expect, it } from 'vitest';
import { Texture, TextureSource } from '../engine/pixi';
import { PictureView, pictureOfFile } from './PictureView';

it('fills a picture as exactly as can be seen, and its ends to the last bit', () => {
  const bar = new PictureView();
  bar.picture = pictureOfFile(new Texture({ source: new TextureSource({ width: 100, height: 20 }) }), 1);
  bar.fillMethod = 'right';
  bar.place(0, 0, 100, 20);
  const widths = [0.5, 0.501, 0.51, 0.999, 1, 0.999, 0.001, 0].map((amount) => {
    bar.fillAmount = amount;
    return Math.round(bar.drawing.getLocalBounds().width * 10) / 10;
  });
  // From 0.5 to 0.501 the step counts 0.001 * 2 * (100 + 20) = 0.24, below 1, so 50 stays;
  // likewise 100 after the return to 0.999.
  expect(widths).toEqual([50, 50, 51, 99.9, 100, 100, 0.1, 0]);
});
