/**
 * Draws strips of figures in motion, posed as the game poses them:
 *   npx tsx scripts/figures.ts <rig> [action …] [--frames 8] [--columns 1] [--scale 1] [--outfit crown] [--out strip.png]
 * The rig may be a pattern, such as 'vorn_.*_3'; without actions it draws them all.
 */
import sharp from 'sharp';
import { type Action, Skeleton } from '../src/engine/rig/Skeleton';
import { resetIds } from '../world/art/draw/parts';
import type { Picture } from '../world/format/picture';
import type { RigSource } from '../world/format/rig';
import { rigs } from '../world/rigs/index';

const density = 1.5;

/** The frame's pixels as an image element one stage unit per unit. */
async function imageOf({ width, height, draw }: Picture): Promise<string> {
  resetIds();
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width * density}" height="${height * density}" viewBox="0 0 ${width} ${height}">${draw()}</svg>`;
  const png = await sharp(Buffer.from(svg)).png({ compressionLevel: 1 }).toBuffer();
  return `<image width="${width}" height="${height}" href="data:image/png;base64,${png.toString('base64')}"/>`;
}

/** The rig as the game would load it. */
class Puppet {
  readonly skeleton: Skeleton;
  private readonly _images = new Map<string, string>();

  static async make(source: RigSource, outfit: string): Promise<Puppet> {
    const puppet = new Puppet(source, outfit);
    const images = source.pictures.map(async (picture) => puppet._images.set(picture.name, await imageOf(picture)));
    await Promise.all(images);
    return puppet;
  }

  private constructor(
    source: RigSource,
    private readonly _outfit: string,
  ) {
    const frames = Object.fromEntries(
      source.pictures.map(({ name, width, height }): [string, [number, number, number, number]] => [
        name,
        [0, 0, width, height],
      ]),
    );
    this.skeleton = new Skeleton({ ...source, density: 1, frames });
  }

  draw(action: Action | null, time: number): string {
    const { skeleton } = this;
    skeleton.pose(action, time);
    const slots = skeleton.slots.map(({ name, matrix, skins }, i) => {
      const skin = name === 'shadow' ? skins.on : (skins[this._outfit] ?? skeleton.skins[i]);
      if (!skin) return '';
      const place = [...skeleton.matrices.subarray(matrix, matrix + 6)].map((value) => value.toFixed(3)).join(' ');
      const { alpha } = skeleton;
      return `<g transform="matrix(${place}) translate(${skin.x} ${skin.y}) scale(${skin.scale ?? 1})"${alpha < 1 ? ` opacity="${alpha}"` : ''}>${this._images.get(skin.frame)}</g>`;
    });
    return slots.join('');
  }
}

interface Row {
  pixels: Buffer;
  width: number;
  height: number;
}

/** The moments of an action from its start on, side by side. */
async function strip(puppet: Puppet, title: string, action: Action, count: number, scale: number): Promise<Row> {
  const { x, y, width, height } = puppet.skeleton.bounds;
  const cell = Math.ceil(width * 1.15 + 40);
  const high = Math.ceil(height * 1.2 + 40);
  const ground = high - 24 - (y + height);
  const poses = Array.from({ length: count }, (_, i) => {
    const pose = puppet.draw(action, (action.seconds * i) / count);
    return `<g transform="translate(${20 - x + cell * i} ${ground})">${pose}</g>`;
  });
  const label = `<text x="8" y="20" font-size="15" fill="#4A2A38">${title} ${action.name} ${action.seconds} s</text>`;
  const line = `<path d="M0 ${ground}H${cell * count}" stroke="#C9A26E"/>`;
  const size = { width: Math.round(cell * count * scale), height: Math.round(high * scale) };
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${size.width}" height="${size.height}" viewBox="0 0 ${cell * count} ${high}">${label}${line}${poses.join('')}</svg>`;
  const pixels = await sharp(Buffer.from(svg), { unlimited: true }).png({ compressionLevel: 1 }).toBuffer();
  return { pixels, ...size };
}

async function save(rows: Row[], columns: number, out: string): Promise<void> {
  const width = Math.max(...rows.map((row) => row.width));
  const placed: { input: Buffer; left: number; top: number }[] = [];
  let top = 0;
  for (let i = 0; i < rows.length; i += columns) {
    const line = rows.slice(i, i + columns);
    placed.push(...line.map((row, column) => ({ input: row.pixels, left: column * width, top })));
    top += Math.max(...line.map((row) => row.height));
  }
  const sheet = { width: width * columns, height: top, channels: 3 as const, background: '#E4EFBE' };
  await sharp({ create: sheet }).composite(placed).png().toFile(out);
}

function option(words: string[], name: string, usual: string): string {
  const at = words.indexOf(`--${name}`);
  return at < 0 ? usual : words.splice(at, 2)[1];
}

async function main(words: string[]): Promise<void> {
  const count = Number(option(words, 'frames', '8'));
  const columns = Number(option(words, 'columns', '1'));
  const scale = Number(option(words, 'scale', '1'));
  const outfit = option(words, 'outfit', '');
  const out = option(words, 'out', 'strip.png');
  const [names, ...wanted] = words;
  const chosen = rigs.filter((rig) => new RegExp(`^(${names})$`).test(rig.name));
  if (chosen.length === 0) throw new Error(`No rig "${names}"; there are ${rigs.map((rig) => rig.name).join(', ')}`);
  const rows: Row[] = [];
  for (const rig of chosen) {
    const puppet = await Puppet.make(rig.make(), outfit);
    const actions = puppet.skeleton.actions.filter((one) => wanted.length === 0 || wanted.includes(one.name));
    for (const action of actions) rows.push(await strip(puppet, rig.name, action, count, scale));
    console.log(`${rig.name}: ${puppet.skeleton.slots.length} slots`);
  }
  await save(rows, columns, out);
}

main(process.argv.slice(2)).catch((error) => {
  console.error(error);
  process.exitCode = 1;
});
