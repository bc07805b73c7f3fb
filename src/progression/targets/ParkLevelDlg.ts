import { Player } from '../../data/player/Player';
import { DlgBase } from '../../ui/DlgBase';
import { DlgLayer } from '../../ui/DlgLayer';
import { UIDocker } from '../../ui/UIDocker';
import { ParkTargetMgr } from './ParkTargetMgr';

const secondsToRead = 2;

const path = 'UI/GameUI/ParkLevel';
const resources = [
  { url: `${path}.obj`, type: 'buffer' as const },
  { url: `${path}_atlas0.png`, type: 'image' as const },
];

/** Shows the new park level for a moment. What comes with it waits until the player has seen this. */
export class ParkLevelDlg extends DlgBase {
  constructor() {
    super('ParkLevelDlg', DlgLayer.Normal, 'ParkLevel', resources, false, path);
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this.SetText('n4', String(Player.level));
    const level = this.GetUIChild('n4')!;
    this.playParticle('12', level, { x: level.width / 2, y: level.height / 2 })?.adjustUIScale();
    this.addDelayTimer(secondsToRead, this.Close);
  }

  override OnClose(): void {
    ParkTargetMgr.me.event(ParkTargetMgr.Event_ParkLevelUp, {});
  }
}
