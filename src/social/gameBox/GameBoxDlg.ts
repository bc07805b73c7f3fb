import { DlgBase } from '../../ui/DlgBase';
import { UIDocker } from '../../ui/UIDocker';
import { GameBox } from './GameBox';
import { GameBoxWrapper } from './GameBoxWrapper';

/** The box with other games. It stands there at once. */
export class GameBoxDlg2 extends DlgBase {
  constructor(component = 'GameBoxDlg2') {
    super(component);
  }

  override OnInit(): void {
    const box = this.wrapUI(GameBoxWrapper, 'gamelist');
    GameBox.me.fetchGameList().then((games) => {
      if (this.closed) return;
      box?.refresh(games);
      this.addEvent(GameBox.me, GameBox.GameListChanged, (changed: typeof games) => box?.refresh(changed));
    });
  }
}

/** The same, and it slides in. */
export class GameBoxDlg extends GameBoxDlg2 {
  constructor() {
    super('GameBoxDlg');
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Left);
    super.OnInit();
  }
}
