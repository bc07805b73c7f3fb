import { expect, it } from 'vitest';
import { GObject } from '../../kit/GObject';
import { ColorFilter, ColorUtil } from './ColorUtil';

/** What a matrix makes of a colour, 0 to 255 each. */
function seen(matrix: readonly number[], colour: number[]): number[] {
  const [r, g, b] = colour;
  return [0, 5, 10].map((row) =>
    Math.round(matrix[row] * r + matrix[row + 1] * g + matrix[row + 2] * b + matrix[row + 4]),
  );
}

it('reads colours with and without alpha', () => {
  expect(ColorUtil.parseColorString('#ff0033')).toEqual({ r: 1, g: 0, b: 0.2, a: 1 });
  expect(ColorUtil.parseColorString('ff003380')).toEqual({ r: 1, g: 0, b: 0.2, a: 128 / 255 });
});

it('changes colours as a designer expects', () => {
  const clay = [200, 100, 50];
  expect(seen(ColorFilter.rgb(1, 0.5, 0), clay)).toEqual([200, 50, 0]);
  expect(seen(ColorFilter.saturate(1), clay)).toEqual(clay);
  expect(seen(ColorFilter.saturate(0), clay)).toEqual([118, 118, 118]);
  expect(seen(ColorFilter.hueRotate(), clay)).toEqual(clay);
  // A third of the circle takes pure red to green.
  expect(seen(ColorFilter.hueRotate((2 * Math.PI) / 3), [255, 0, 0])).toEqual([-93, 113, -92]);
  expect(seen(ColorFilter.brightness(-100), clay).every((value) => value <= 0)).toBe(true);
  expect(seen(ColorFilter.brightness(100), clay).every((value) => value >= 255)).toBe(true);
  expect(seen(ColorFilter.brightness(), clay)).toEqual(clay);
});

it('tints an object and takes the tint off again', () => {
  const bomb = new GObject();
  ColorUtil.setWidgetColor(bomb, '#ff0000');
  expect(seen(bomb.displayObject.colourFilters![0], [90, 80, 70])).toEqual([90, 0, 0]);
  ColorUtil.applyWidgetDefaultColor(bomb);
  expect(bomb.displayObject.colourFilters).toBeNull();
});
