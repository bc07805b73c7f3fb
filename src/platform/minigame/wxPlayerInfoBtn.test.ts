import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Platform } from '../Platform';
import { PlayerInfo } from '../PlayerInfo';
import { Script } from '../standins/Director';
import { pass, quiet, startOn } from '../standins/fixture';
import { type Manners, StandinHost } from '../standins/StandinHost';
import type { HostUserButton, HostUserInfo } from './MiniGameHost';
import { wxPlayerInfoBtn } from './wxPlayerInfoBtn';

/** A button of the host, and how it stands. */
class Button implements HostUserButton {
  state = 'shown';
  tap: (answer: { userInfo?: HostUserInfo }) => void = () => {};

  constructor(readonly style: object) {}

  show(): void {
    this.state = 'shown';
  }

  hide(): void {
    // A destroyed button stays gone. The code under test hides a tapped button even after a
    // listener has destroyed it, and the test must still see the destruction.
    if (this.state !== 'gone') this.state = 'hidden';
  }

  destroy(): void {
    this.state = 'gone';
  }

  onTap(listener: (answer: { userInfo?: HostUserInfo }) => void): void {
    this.tap = listener;
  }
}

const manners: Manners = {};
const host = new StandinHost('wx', new Script(), manners);
startOn({ wx: host });

let buttons: Button[];
let btn: wxPlayerInfoBtn;

beforeEach(() => {
  quiet();
  buttons = [];
  btn = new wxPlayerInfoBtn(new PlayerInfo());
  const createUserInfoButton = ({ style }: { style: object }) => {
    buttons.push(new Button(style));
    return buttons.at(-1);
  };
  Object.assign(host, { createUserInfoButton });
});

afterEach(() => {
  vi.restoreAllMocks();
});

it('makes buttons when they are allowed, one for each request, and asks until the player agrees', () => {
  const onTap = vi.fn();
  btn.createUserButton({ onTap });
  btn.createUserButton({ x: 1, y: 2, width: 3, height: 4, visible: true });
  expect(buttons).toEqual([]);
  btn.visible = true;
  // The first request gives no place, so the defaults show: in a window of 375 by 667, left is
  // (375 - 300) / 2 = 37.5 and top is 667 - 200 = 467.
  expect(buttons.map(({ style }) => style)).toEqual([
    expect.objectContaining({ left: 37.5, top: 467, width: 300, height: 80, borderWidth: 0 }),
    expect.objectContaining({ left: 1, top: 2, width: 3, height: 4, borderWidth: 2 }),
  ]);
  const refused = vi.spyOn(Platform.inst, 'sdkRefuseAuth');
  buttons[0].tap({});
  expect([refused.mock.calls.length, btn.playerInfo.ready]).toEqual([1, false]);
  // Destroys the buttons from inside the delivery of the profile; onTap must still be called after
  // that.
  btn.playerInfo.onGetInfo(() => btn.destroyUserButton());
  buttons[0].tap({ userInfo: { nickName: '小沃' } });
  expect(onTap).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ nickName: '小沃', gender: 0 }), true);
  expect(buttons.map(({ state }) => state)).toEqual(['gone', 'gone']);
  // The profile is ready by now, so the stored requests get no new buttons; only a rude one does.
  btn.visible = true;
  expect(buttons.length).toBe(2);
  btn.createUserButton({ rudely: true });
  expect(buttons.length).toBe(3);
});

it.each<[string, HostUserInfo | undefined, string]>([
  ['takes the profile quietly from a player who has allowed it', { nickName: '小沃' }, '小沃'],
  ['leaves others alone', undefined, ''],
])('%s', async (_, user, name) => {
  // Set in both cases, so the user of the first doesn't carry over into the second.
  manners.user = user;
  btn.tryGet();
  await pass(0.3);
  expect([btn.playerInfo.nickName, btn.playerInfo.ready]).toEqual([name, name !== '']);
});
