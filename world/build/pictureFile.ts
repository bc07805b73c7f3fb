import sharp from 'sharp';
import type { Output } from './output';
import type { Size } from './pack';
import { digest } from './sources';
import { inTurn } from './turns';

/** Sheets of this name keep all their colours: soft light and skies that are stretched would show steps. */
export const smooth = 'smooth';

/** Writes a picture file of the kind that its address names. `content` changes with the pixels that `paint` answers. */
export function putPicture(
  address: string,
  { width, height }: Size,
  content: string,
  paint: () => Promise<Buffer>,
  output: Output,
): Promise<void> {
  const { kind, ...options } = packingOf(address, output.published);
  const pack = async () => {
    const picture = sharp(await paint(), { raw: { width, height, channels: 4 } });
    if (kind !== 'png') picture.flatten();
    return picture.toFormat(kind, options).toBuffer();
  };
  const key = digest(address, kind, JSON.stringify(options), `${width} ${height}`, content);
  return output.put(address, key, () => inTurn(pack));
}

/** Published pictures are as small as they get. Whoever develops waits for the packing, and hardly for the bytes. */
function packingOf(address: string, published: boolean) {
  if (address.endsWith('.jpg')) {
    return { kind: 'jpeg', quality: 90, chromaSubsampling: '4:4:4', mozjpeg: published } as const;
  }
  // For the page around the game; hosts without a page needn't know the format.
  if (address.endsWith('.webp')) return { kind: 'webp', quality: 76, effort: published ? 6 : 0 } as const;
  if (!published) return { kind: 'png', compressionLevel: 4 } as const;
  // The world's flat colours fit into 256, which makes a third of the size.
  const isFlat = !address.includes(smooth) && !address.startsWith('effect/');
  return { kind: 'png', ...(isFlat ? { palette: true, quality: 80, effort: 7 } : { compressionLevel: 9 }) } as const;
}
