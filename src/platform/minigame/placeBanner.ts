import type { BannerRequest, BannerVector } from '../ads';
import { Platform } from '../Platform';

export type BannerLocation = NonNullable<BannerRequest['location']>;

/** Lengths in units of the host's window. */
export interface BannerPlace {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Heights that differ by less count as the same. */
const tolerance = 1.1;

const along = ({ x, sx, y, sy }: BannerVector, width: number, height: number) => [x + sx * width, y + sy * height];

/** Where a banner belongs: inside the safe part of the window, and as high as it was asked to be once its size is known. */
export function placeBanner(location: BannerLocation, realWidth = 0, realHeight = 0): BannerPlace {
  const { windowWidth, windowHeight, safeArea } = Platform.inst.getDeviceInfo();
  const [askedWidth, height] = along(location.size, windowWidth, windowHeight);
  const placedWidth = realWidth >= 1 ? realWidth : askedWidth;
  const placedHeight = realHeight >= 1 ? realHeight : height;
  const [pivotX, pivotY] = along(location.pivot, placedWidth, placedHeight);
  const [x, y] = along(location.pos, windowWidth, windowHeight);
  const left = keepInside(x - pivotX, placedWidth, safeArea.left, safeArea.right);
  const top = keepInside(y - pivotY, placedHeight, safeArea.top, safeArea.bottom);
  const keepsShape = realWidth >= 1 && realHeight >= 1 && Math.abs(height - realHeight) > tolerance;
  return { left, top, width: keepsShape ? (height * realWidth) / realHeight : placedWidth, height };
}

function keepInside(start: number, length: number, from: number, to: number): number {
  if (start < from) return from;
  return start + length > to ? to - length : start;
}
