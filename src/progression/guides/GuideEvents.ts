import { BoomRuleDlg } from '../../dig/screen/BoomRuleDlg';
import { Cfg } from '../../foundation/Cfg';
import { TimerServer } from '../../foundation/TimerServer';
import { Building } from '../../park/Building';
import { VornPark } from '../../park/VornPark';
import { DlgMgr } from '../../ui/DlgMgr';
import { followUp } from './order';

/** So long the player has to slide to the page; then the camera goes there by itself. */
const patience = 5;
/** The same when the camera rests there already: the player should still see what it is about. */
const glance = 1;

/** What happens in the park while a step is shown, and when the player has ended it. */
export class GuideEvents {
  /** The page that the player should come to. */
  private _awaited: { building: Building; arrived: () => void } | null = null;
  private _autoDragTimer: number | null = null;
  private _locksSlider = false;

  /** `passed` is told which step the game has passed, `start` which guide follows. */
  constructor(
    private readonly _passed: (guide: string, step: number) => void,
    private readonly _start: (guide: string) => void,
  ) {}

  /** A step with that event is being shown. */
  begin(event: string | undefined): void {
    if (event === undefined) return;
    const { vornEggOut, habitatGuide, sceneSlideShield } = Cfg.GuideStartEvt;
    if (event === vornEggOut) this._await(0, this._onVornEggOut);
    else if (event === habitatGuide) this._await(1, this._onGuideHabitatDlg);
    else if (event === sceneSlideShield) this._lockSlider();
  }

  /** The player has ended a step with that event, and the next one is shown. */
  end(event: string | undefined): void {
    if (event === undefined) return;
    const { startActiveGuide, showBoomRule } = Cfg.GuideStartEvt;
    if (event === startActiveGuide) this._start(followUp(Cfg.GuideName.Dig)!);
    else if (event === showBoomRule) DlgMgr.fetchDlg(BoomRuleDlg);
  }

  /** Whatever the step had begun is over, however it ended. */
  undo(): void {
    this._autoDragTimer = TimerServer.me.destroy(this._autoDragTimer);
    this._awaited?.building.off(Building.EventBase.SceneFocusChanged, this, this._handleFocus);
    this._awaited = null;
    if (this._locksSlider) VornPark.me.setSliderEnable(true);
    this._locksSlider = false;
  }

  private _lockSlider(): void {
    this._locksSlider = true;
    VornPark.me.setSliderEnable(false);
  }

  private _await(index: number, arrived: () => void): void {
    const building = VornPark.me.getBuilding(index)!;
    this._awaited = { building, arrived };
    building.on(Building.EventBase.SceneFocusChanged, this, this._handleFocus);
    const isThere = VornPark.me.curBuildingIndex === index;
    this._autoDragTimer = TimerServer.me.delay(isThere ? glance : patience, this, this._slideThere);
  }

  private _handleFocus(_building: Building, focused: boolean): void {
    if (focused) this._awaited?.arrived.call(this);
  }

  private _slideThere(): void {
    const awaited = this._awaited!;
    awaited.building.off(Building.EventBase.SceneFocusChanged, this, this._handleFocus);
    this._lockSlider();
    VornPark.me.locateBuilding(awaited.building.index, false, null, null, () => {
      // Skipped on the way.
      if (this._awaited === awaited) awaited.arrived.call(this);
    });
  }

  private _onVornEggOut(): void {
    this._passed(Cfg.GuideName.Active, Cfg.SelfTriggerGuideStep.Active.dragScene);
    this._start(followUp(Cfg.GuideName.Active)!);
  }

  private _onGuideHabitatDlg(): void {
    this._passed(Cfg.GuideName.GateHabitat, Cfg.SelfTriggerGuideStep.GateHabitat.dragHabitat);
  }
}
