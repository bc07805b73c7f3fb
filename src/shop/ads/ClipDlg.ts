import { RpcServer } from '../../data/records/RpcServer';
import { TableServer } from '../../data/tables/TableServer';
import type { VornBase } from '../../data/tables/VornBase';
import { random } from '../../foundation/random';
import { ttt } from '../../foundation/text';
import { DlgBase } from '../../ui/DlgBase';
import { DlgLayer } from '../../ui/DlgLayer';
import { DlgMgr } from '../../ui/DlgMgr';
import { AnimMgr } from '../../walkers/AnimMgr';

const secondsToWatch = 3;
/** How far the actor walks. */
const stageWidth = 480;

/** Where there are no videos, one of the player's vorns takes a walk, and the reward is for watching it. */
export class ClipDlg extends DlgBase {
  private _ended: ((watched: boolean) => void) | null = null;
  private _isWatched = false;

  constructor() {
    super('ClipDlg', DlgLayer.Topest);
  }

  /** Calls back once, with whether the player has stayed to the end. */
  static show(ended: (watched: boolean) => void): void {
    DlgMgr.createDlg(ClipDlg, (dlg) => {
      dlg._ended = ended;
    });
  }

  override OnInit(): void {
    const vorn = chooseActor();
    this.SetText('words', ttt('{0}出来散步了', vorn.name));
    const actor = this.GetUIComp('actor')!;
    const { res, scale } = TableServer.animTable.getAnim(vorn.model)!;
    const figure = this.loadBonesAnim(res, actor.container, 1);
    figure.scale(scale, scale);
    figure.playByName(AnimMgr.walk, true);
    this.tweenTo(actor, { x: actor.x + stageWidth }, secondsToWatch);
    const time = this.GetProgress('time')!;
    time.value = 0;
    this.tweenTo(time, { value: time.max }, secondsToWatch, null, null, this._finish);
  }

  /** The screen below is dark already. */
  override OnGetBGAlpha(): number {
    return 0.4;
  }

  /** Only the button breaks it off: a stray tap shouldn't cost the reward. */
  override OnBgClickClose(): boolean {
    return false;
  }

  override OnClose(): void {
    this._ended?.(this._isWatched);
  }

  private _finish(): void {
    this._isWatched = true;
    this.Close();
  }
}

/** Any of the player's vorns; who has none yet sees the first one that there is. */
function chooseActor(): VornBase {
  const { vornTable } = TableServer;
  const owned = RpcServer.vornData.getOwnIdsInHabitat();
  const id = owned[Math.floor(random() * owned.length)];
  return vornTable.getVorn(id) ?? vornTable.vornDic.values()[0];
}
