import { expect, it } from 'vitest';
import type { GroundHost } from './GroundHost';
import { HostGround } from './HostGround';

it('brings the files of a part that came, also behind one on which the host breaks', () => {
  let come = () => {};
  const host = {
    createCanvas: () => ({ getContext: () => null }),
    getSystemInfoSync: () => ({}),
    loadSubpackage: ({ success }: { success: () => void }) => void (come = success),
    getFileSystemManager: () => ({
      readFile({ filePath, success }: { filePath: string; success: (file: object) => void }) {
        if (filePath.includes('bad')) throw new Error('permission denied');
        success({ data: filePath });
      },
    }),
  } as unknown as GroundHost;
  const ground = new HostGround(host);
  const files: unknown[] = [];
  for (const name of ['fossil/bad', 'fossil/good']) ground.readFile(name, (file) => files.push(file));
  come();
  expect(files).toEqual([null, 'fossil/good']);
});
