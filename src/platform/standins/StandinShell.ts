import { frameClock } from '../../foundation/FrameClock';
import type { NativeFuncCaller } from '../native/NativeFuncCaller';
import type { Conch, NativeBridge } from '../native/shell';
import type { Director } from './Director';

const pause = 50;

/** Facts of the device, as the shell's runtime names them. */
export interface ShellDevice {
  os: 'android' | 'ios';
  /** "width*height", in any order. */
  resolution: string;
  devicename?: string;
  phonemodel?: string;
  osversion?: string;
}

/**
 * Plays the native shell: its runtime, and the bridge with the methods that the game calls. What a call is answered with is
 * the shell's own call of a function of the game, by name.
 */
export class StandinShell implements NativeBridge {
  /** Everything that the game has called, with its arguments. */
  readonly calls: [method: string, ...args: unknown[]][] = [];
  readonly conch: Conch;
  /** What the iOS shell keeps for the game. */
  readonly kept = new Map<string, unknown>();
  /** Methods that this shell lacks. */
  readonly missing = new Set<string>();
  version = 6;
  channel = 'standin';

  constructor(
    private readonly _director: Director,
    readonly device: ShellDevice,
    /** What the shell makes from the device. */
    readonly appOpenId: unknown,
  ) {
    this.conch = {
      config: {
        getDeviceInfo: () => JSON.stringify(device),
        getAppVersion: () => '2.0',
        getRuntimeVersion: () => 'standin',
      },
      loadingView: { loading: () => {} },
    };
  }

  /** Makes the bridge of this device's system, and of no other. */
  createClass(name: string): NativeBridge | null {
    return name === (this.device.os === 'android' ? 'demo.JSBridge' : 'JSBridge') ? this : null;
  }

  call(method: string, ...args: unknown[]): unknown {
    this.calls.push([method, ...args]);
    if (this.missing.has(method)) return `no method ${method}`;
    // iOS counts the arguments in the name.
    const answer = this._answers[method.replace(/:$/, '')];
    if (answer) frameClock.later(pause, answer);
    if (method === 'setRequisiteData:and:') this.kept.set(String(args[0]), args[1]);
    return undefined;
  }

  callWithBack(callback: (answer: unknown) => void, method: string, ...args: unknown[]): void {
    this.calls.push([method, ...args]);
    const answers: Record<string, unknown> = {
      getChannelName: this.channel,
      getASVersion: this.version,
      'getRequisiteData:': this.kept.get(String(args[0])),
    };
    frameClock.later(pause, () => callback(answers[method]));
  }

  /** The functions of the game that a shell may call; none before the game has asked for the bridge. */
  get game(): typeof NativeFuncCaller {
    return Reflect.get(globalThis, 'NativeFuncCaller');
  }

  private readonly _answers: Record<string, (() => void) | undefined> = {
    loadBannerAd: () => this.game.loadBannerBack(true),
    loadRewardAd: () => this.game.loadRewardAdBack(true),
    showRewardAd: () => this._showVideo(),
    getAppOpenID: () => this.game.getAppOpenId(this.appOpenId),
    getPhoneUniqueID: () => this.game.getPhoneUniqueID({ id: this.appOpenId, mac: '' }),
    postChannel: () => this.game.getChannel(this.channel),
  };

  private _showVideo(): void {
    this.game.showSucCallback();
    // 0 is an error, 2 a success, and 3 a video that was skipped.
    const states = { none: 0, watched: 2, closed: 3 };
    this._director.decide('video', '激励视频', (end) => this.game.videoShowCallback(states[end], ''));
  }
}
