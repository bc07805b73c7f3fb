import { Player } from '../../data/player/Player';
import { TimerServer } from '../../foundation/TimerServer';
import { DlgBase } from '../../ui/DlgBase';
import { DlgLayer } from '../../ui/DlgLayer';
import { UIDocker } from '../../ui/UIDocker';
import { UILoader, type UIPackInfo } from '../../ui/UILoader';
import { ParkTargetMgr } from './ParkTargetMgr';

const secondsToRead = 2;
const longestWait = 1;

const path = 'UI/GameUI/ParkLevel';
const pack: UIPackInfo = {
  name: 'ParkLevel',
  path,
  resources: [
    { url: `${path}.obj`, type: 'buffer' },
    { url: `${path}_atlas0.png`, type: 'image' },
  ],
};

/** Shows the new park level for a moment. What comes with it waits until the player has seen this. */
export class ParkLevelDlg extends DlgBase {
  constructor() {
    super('ParkLevelDlg', DlgLayer.Normal, pack.name, pack.resources, false, path);
    TimerServer.me.delay(longestWait, this, this._goOnWithout);
  }

  /** So that it can open without a line, too. */
  static fetchPackage(): void {
    UILoader.me.preparePack(pack, null, null, true);
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this.SetText('n4', String(Player.level));
    const level = this.GetUIChild('n4')!;
    this.whenSeen(() => {
      this.playParticle('12', level, { x: level.width / 2, y: level.height / 2 })?.adjustUIScale();
      this.addDelayTimer(secondsToRead, this.Close);
    });
  }

  override OnClose(): void {
    this._tellLevelUp();
  }

  /** What the level brings doesn't wait for a package that doesn't come. */
  private _goOnWithout(): void {
    if (this.valid || this.closed) return;
    this.Close();
    this._tellLevelUp();
  }

  private _tellLevelUp(): void {
    ParkTargetMgr.me.event(ParkTargetMgr.Event_ParkLevelUp, {});
  }
}
