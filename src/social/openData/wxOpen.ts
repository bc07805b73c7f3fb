import { Cfg } from '../../foundation/Cfg';
import { VersionCheck } from '../../link/VersionCheck';
import { type HostOpenData, wxObject } from '../../platform/minigame/MiniGameHost';
import { Open } from '../../platform/Open';
import { wxOpenGUI } from './wxOpenGUI';

/** Talks to the host's own script, which draws what only it may read. It never answers. */
export class wxOpen extends Open {
  readonly openContext = findContext();
  /** The script draws on it, and the game shows parts of it. */
  readonly shareCanvas = this.openContext?.canvas ?? null;

  private _openGUI: wxOpenGUI | null = null;

  override init(): void {
    this._openGUI = new wxOpenGUI();
    this._openGUI.init(this);
    this.postMsg('init', { vc: Cfg.SystemCfg?.versionCode, test: VersionCheck.isTest });
  }

  override get openGUI(): wxOpenGUI | null {
    return this._openGUI;
  }

  /** A record is sent as it is, with the command written into it. */
  override postMsg(cmd: string, msg?: unknown): void {
    const isRecord = typeof msg === 'object' && msg !== null;
    const message = isRecord ? Object.assign(msg, { _sys_command: cmd }) : { _sys_command: cmd, value: msg };
    try {
      this.openContext?.postMessage(message);
    } catch (error) {
      // Friends are no reason for a login to fail.
      console.error('openDataContext:', error);
    }
  }

  /** Calls a function of an object that the script has. */
  override rpc(callee: string, func: string, argsOfJson: Record<string, unknown> = {}): void {
    this.postMsg('rpc', Object.assign(argsOfJson, { _sys_callee: callee, _sys_func: func }));
  }
}

function findContext(): HostOpenData | null {
  try {
    return wxObject()?.getOpenDataContext?.() ?? null;
  } catch (error) {
    console.error('openDataContext:', error);
    return null;
  }
}
