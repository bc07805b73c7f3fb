import { SMDurAct } from './SMDurAct';

/** Shows another picture in one of the figure's slots. It stays there when the time is up. */
export class SMSlotSkinAct extends SMDurAct {
  protected override onExe(): void {
    super.onExe();
    this.proxy.ai_playAction('slot_skin', this, this.cfg);
  }
}
