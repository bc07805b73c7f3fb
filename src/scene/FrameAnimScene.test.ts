import { afterEach, expect, it, vi } from 'vitest';
import { frame, makePackage } from '../kit/fixture';
import { UIPackage } from '../kit/UIPackage';
import { type UIHandle, UILoader } from '../ui/UILoader';
import { FrameAnimScene } from './FrameAnimScene';
import { makeScene } from './fixture';

afterEach(() => void vi.restoreAllMocks());

it('shows its clip as it was set before the clip came', () => {
  const frames = ['a', 'b', 'c', 'd'];
  const pictures = Object.fromEntries(frames.map((name) => [name, frame(10, 10)]));
  const { name } = makePackage([], {
    clips: [{ name: 'spin', width: 10, height: 10, interval: 0.1, frames }],
    pictures,
  });
  const handle = { ui: null } as unknown as UIHandle;
  const fetch = vi.spyOn(UILoader.me, 'fetchUI').mockReturnValue(handle);
  const node = makeScene().root.createChild();
  const anim = node.addComponent(FrameAnimScene, name, 'spin');
  anim.setPlaySettings(1, 3);
  anim.setPos(10, 20);
  anim.setScale(-2, 2);
  anim.showStart();
  expect([anim.playing, anim.visible, anim.frame]).toEqual([false, false, undefined]);

  handle.ui = UIPackage.createObject(name, 'spin');
  const [, , come, caller] = fetch.mock.calls[0];
  come!.call(caller, handle);
  const clip = anim.clip!;
  expect([anim.playing, anim.visible, anim.frame, clip.x, clip.y, clip.scaleX]).toEqual([true, true, 1, 10, 20, -2]);
  expect([clip.parent, clip.left]).toEqual([node.container, 5]);
  anim.dispose();
  expect(clip.disposed).toBe(true);
});
