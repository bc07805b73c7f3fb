import { pageFolder } from '../../engine/host/network';
import { deviceStore } from '../../engine/host/storage';
import { Text } from '../../engine/text/Text';
import { AppSetting } from '../../foundation/AppSetting';
import { newLoginCode } from '../browser/loginCode';
import { readEnvelope, toEnvelope } from '../envelope';
import { type Matter, matters } from './Director';
import { Panel } from './Panel';
import { type Manners, StandinHost } from './StandinHost';
import { StandinOpenData } from './StandinOpenData';
import { StandinShell } from './StandinShell';
import { StandinToutiao } from './StandinToutiao';
import { shelf } from './shelf';

const everything = Object.keys(matters) as Matter[];

const poses: Record<string, (() => void) | undefined> = {
  wx: () => poseAsMiniGame('wx', 'WeChat', StandinHost),
  qq: () => poseAsMiniGame('qq', 'QQ', StandinHost),
  tt: () => poseAsMiniGame('tt', 'Toutiao', StandinToutiao),
  native: poseAsShell,
};

/**
 * Lets the page pose as the host that its address names: "?host=wx", "qq", "tt" or "native". A panel beside the game then
 * plays the host's part. To be called before the game looks where it is.
 */
export function chooseHost(): void {
  const pose = poses[new URLSearchParams(location.search).get('host') ?? ''];
  if (!pose) return;
  // A host's games know these from their build; here all of it comes from where the page comes from.
  AppSetting.weburl = pageFolder();
  AppSetting.resourceUrl = pageFolder();
  Text.defaultFont = 'Noto Sans SC';
  pose();
}

function poseAsMiniGame(name: 'wx' | 'qq' | 'tt', title: string, Host: typeof StandinHost): void {
  // These hosts give the game the whole screen, on tablets, too.
  if (innerWidth / innerHeight <= 3 / 4) gameBox().style.width = '100vw';
  const code = playerCode();
  const user = { nickName: '小沃', gender: 2, city: '彭浦', province: '上海', country: '中国' };
  const device = windowSize();
  // Where phones with a notch have it. The folded panel lies there, too.
  const menuButton = { left: device.windowWidth - 94, top: 50, width: 88, height: 32 };
  const manners: Manners = { code, user, reportsShares: name === 'tt', device, menuButton };
  const tellVisible = (visible: boolean) => host.tellVisible(visible);
  const panel = new Panel(title, everything, tellVisible);
  if (name === 'wx') manners.openData = showOpenData(panel);
  const host: StandinHost = new Host(name, panel, manners);
  Object.assign(globalThis, { wx: host, [name]: host });
  document.addEventListener('visibilitychange', () => tellVisible(!document.hidden));
  document.addEventListener('pointerup', ({ clientX, clientY }) => {
    const { left, top } = gameBox().getBoundingClientRect();
    host.event('touchEnd', { changedTouches: [{ clientX: clientX - left, clientY: clientY - top }] });
  });
}

/** The last thing that the game has said to the script for friends, and the canvas that both share. */
function showOpenData(panel: Panel): StandinOpenData {
  const canvas = Object.assign(document.createElement('canvas'), { width: 0, height: 0 });
  const line = document.createElement('code');
  panel.addView('开放数据域', line, canvas);
  return new StandinOpenData(canvas, (message) => {
    line.textContent = JSON.stringify(message);
  });
}

function poseAsShell(): void {
  // The shell fills the whole screen; the game itself keeps its shape there.
  gameBox().style.width = '100vw';
  const { screenWidth, screenHeight } = windowSize();
  const device = { os: 'android', resolution: `${screenWidth}*${screenHeight}`, devicename: 'Standin 1' } as const;
  const code = playerCode();
  const tellVisible = (visible: boolean) => shell.game?.setVisible(visible);
  const panel = new Panel('Android', ['video'], tellVisible);
  const shell: StandinShell = new StandinShell(panel, device, code.replace('laya_', ''));
  Object.assign(globalThis, { conch: shell.conch, PlatformClass: shell });
  deviceStore.backing = shelf('native').backing;
  // A prepared player goes by the whole code, and not by the id of a device.
  if (code.startsWith('play_')) deviceStore.write('code', toEnvelope(code));
  document.addEventListener('visibilitychange', () => tellVisible(!document.hidden));
}

/** The browser's own player, so that a prepared one is played here, too. */
function playerCode(): string {
  const key = '_login_code';
  const known = readEnvelope(deviceStore.read(key), '');
  if (known) return String(known);
  const code = newLoginCode();
  deviceStore.write(key, toEnvelope(code));
  return code;
}

function gameBox(): HTMLElement {
  return document.getElementById('game')!;
}

function windowSize() {
  const { clientWidth: width, clientHeight: height } = gameBox();
  return { windowWidth: width, windowHeight: height, screenWidth: width, screenHeight: height };
}
