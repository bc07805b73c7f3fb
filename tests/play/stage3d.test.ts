import sharp from 'sharp';
import { expect, it } from 'vitest';
import { Pages } from './Pages';

const pages = new Pages();

it('draws 3D scenes in the order of the 2D tree, clipped, filtered and upright like everything else', async () => {
  const page = await pages.open('stage3d.html', { viewport: { width: 720, height: 1280 } });
  const { data, info } = await sharp(await page.screenshot())
    .removeAlpha()
    .raw()
    .toBuffer({ resolveWithObject: true });
  const colour = (x: number, y: number) =>
    data.subarray((y * info.width + x) * 3, (y * info.width + x) * 3 + 3).toString('hex');

  const ground = 'f4e3c1';
  // The box behind the effect shows it, the one before it doesn't.
  expect(colour(100, 170)).not.toBe('4a7fd0');
  expect(colour(180, 120)).toBe('23406e');
  // Outside the clipped box nothing glows, and what follows the effect inside is still clipped.
  expect([colour(360, 35), colour(445, 120), colour(430, 130)]).toEqual([ground, ground, '9adfb0']);
  // All grey: red, green and blue are the same.
  expect(colour(535, 160)).toMatch(/^(..)\1\1$/);
  // The letter has its stroke on the left, and its arms above.
  expect([colour(76, 350), colour(120, 290), colour(120, 350)]).toEqual(['ffffff', 'ffffff', ground]);
  // A letter fades with what it hangs on.
  expect(colour(290, 420)).toBe('faf1e0');
  // Pictures: half transparent; lit, with a tint for each half; two textures, one of them four times; torn out of a texture that
  // keeps what was drawn; thrown out of the memory and loaded again.
  const pictures = { plain: [30, 1100], above: [150, 1020], below: [150, 1100], under: [265, 1015], over: [276, 1035] };
  const others = { kept: [390, 1020], torn: [460, 1100], again: [510, 1020] };
  const found = Object.entries({ ...pictures, ...others }).map(([name, [x, y]]) => [name, colour(x, y)]);
  expect(Object.fromEntries(found)).toEqual({
    plain: '8aa2c1',
    above: '533060',
    below: '436060',
    under: 'c08020',
    over: 'ffffff',
    kept: '805030',
    torn: ground,
    again: '208040',
  });
  // The effect has followed its button from the left.
  expect([colour(645, 985), colour(100, 1180)]).toEqual([expect.not.stringMatching(ground), ground]);
  // The upper half of the post has bowed to the right.
  expect([colour(400, 1240), colour(440, 1210), colour(400, 1170)]).toEqual(['ffffff', 'ffffff', ground]);
  // The lamp, and its picture in a scene that lies behind the lamp's.
  expect(colour(580, 1220)).toBe(colour(640, 1220));
  const complaints = pages.lines.filter(({ type }) => ['warning', 'error'].includes(type));
  expect([...pages.errors, ...complaints]).toEqual([]);
});
