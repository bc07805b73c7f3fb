import type { Battleground } from '../battle/fight/Battleground';
import { BattleBuffName } from '../battle/fight/buffs';
import { SoldierCamp } from '../battle/fight/kinds';
import { UiButton } from '../kit/UiButton';
import { DlgBase } from '../ui/DlgBase';

const switches = [
  ['myInvincible', SoldierCamp.friend, BattleBuffName.Invincible],
  ['otherInvincible', SoldierCamp.enemy, BattleBuffName.Invincible],
  ['myHuge', SoldierCamp.friend, BattleBuffName.HugeHurt],
] as const;

/** Lets developers decide a battle while it goes on. */
export class BattleGMPanel extends DlgBase {
  private _battleground: Battleground | null = null;

  constructor() {
    super('battleGMDlg');
  }

  override OnGetBGAlpha(): number {
    return 0;
  }

  override OnInit(): void {
    for (const [name, camp, buff] of switches) {
      const button = this.GetButton(name)!;
      this.addEvent(button, UiButton.CHANGED, () => {
        if (button.selected) this._battleground?.addBuffs(camp, buff);
        else this._battleground?.removeBuffs(camp, buff);
      });
    }
  }

  setBattleground(battleground: Battleground): void {
    this._battleground = battleground;
  }
}
