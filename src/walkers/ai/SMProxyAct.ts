import { SMAct } from './SMAct';

/** Leaves everything to the proxy, which knows the action by its name. */
export class SMProxyAct extends SMAct {
  protected override onExe(): void {
    this.proxy.ai_playAction(this.actName, this, this.cfg, null, this._handleDone, this);
  }

  protected override onComplete(byCancel: boolean): void {
    if (byCancel) this.proxy.ai_cancelAction();
  }

  private _handleDone(): void {
    this.complete(true);
  }
}
