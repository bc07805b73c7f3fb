import { clipFrames } from '../art/effects/clips';
import type { ClipDef, PackageDef } from '../format/screen';

const clip = (name: keyof typeof clipFrames, interval: number): ClipDef => {
  const frames = clipFrames[name];
  const [{ width, height }] = frames;
  return { name, width, height, interval, frames: frames.map((frame) => frame.name) };
};

/** Drawn frame by frame: what happens on the dig board, and the die that rolls. */
export const frameEffect: PackageDef = {
  name: 'FrameEffect',
  path: 'UI/FrameEffect/FrameEffect',
  components: [],
  clips: [clip('explosion1', 0.045), clip('explosion2', 0.045), clip('stoneBreak', 0.04), clip('dice', 0.06)],
};
