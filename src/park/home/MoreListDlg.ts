/*
 * Fills the list of further functions from one table and opens the door of the button that is
 * tapped. OnInit looks up each table entry among the list's children, decides whether it shows,
 * and hands the rest to bindEntry. A tap on a button goes through _open, which opens the door and
 * closes the list; a tap on the background goes through _leave, which plays the opening transition
 * backwards first.
 */
import { AppSetting } from '../../foundation/AppSetting';
import { Cfg } from '../../foundation/Cfg';
import { Handler } from '../../foundation/Handler';
import { Occlude } from '../../foundation/Occlude';
import { GameDataKey } from '../../foundation/storageKeys';
import { Stat } from '../../link/Stat';
import { StorageEntry } from '../../link/store/StorageEntry';
import { PlatformType } from '../../platform/host';
import { Platform } from '../../platform/Platform';
import { DlgBase } from '../../ui/DlgBase';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { functionSlot } from '../services';
import { bindEntry, type Entry } from './entry';
import { type HomeDoors, homeDoorSlot } from './services';

/**
 * The door's name replaces Entry's open, which OnInit builds from it.
 */
interface MoreEntry extends Omit<Entry, 'open'> {
  door: keyof HomeDoors;
  /** Asked each time the list opens. */
  isShown?: () => boolean;
}

const { TrackName } = Stat;

/**
 * The keys are the names of the buttons in the list component; an entry without such a child is
 * skipped.
 */
const entries: Record<string, MoreEntry> = {
  sevenDayBtn: {
    door: 'sevenDays',
    // Wrapped in a function so that the slot is asked when the list opens, not while this module
    // loads.
    isShown: () => isOpen('sign'),
    dot: NotifyNodeID.sevenDay,
    guide: 'sevenDay',
    track: TrackName.LoginBtn,
  },
  collectionBtn: {
    door: 'collections',
    isShown: () => isOpen('collection'),
    dot: NotifyNodeID.collection,
    guide: 'collect',
    track: TrackName.CollectionBtn,
  },
  mailBtn: { door: 'mail', dot: NotifyNodeID.mail },
  settingBtn: { door: 'settings' },
  inviteBtn: {
    door: 'invite',
    isShown: () => isOpen('inviteFriend') && !AppSetting.isReview && !Platform.isAndroid && !Platform.isIOS,
    dot: NotifyNodeID.invite,
    track: TrackName.InviteBtn,
  },
  serviceBtn: {
    door: 'contact',
    isShown: () => Occlude.notOccluded(Cfg.Occ.service),
    dot: NotifyNodeID.serviceBtn,
  },
  shopBtn: { door: 'shop', guide: 'shopBtn', track: TrackName.ShopBtn },
  talentBtn: { door: 'talents', isShown: () => isOpen('talent'), dot: NotifyNodeID.talent, guide: 'talentBtn' },
  miniGameBtn: {
    door: 'miniGame',
    // A value never stored reads as false, so the button shows until AppGuide is set.
    isShown: () =>
      Platform.type === PlatformType.WX &&
      isOpen('myMiniGame') &&
      !StorageEntry.remote.getValue(GameDataKey.AppGuide, false),
    dot: NotifyNodeID.myMiniGame,
  },
};

function isOpen(name: string): boolean {
  return functionSlot.use.isFuncOpen(Cfg.FuncList[name]);
}

/** The functions that have no button of their own on the home screen. Whichever is chosen, the list goes. */
export class MoreListDlg extends DlgBase {
  constructor() {
    super('MoreListDlg');
  }

  override OnGetBGAlpha(): number {
    return 0;
  }

  override OnInit(): void {
    const list = this.GetUIComp('moreListCom')?.getChild('moreList')?.asList;
    // Takes door and isShown out, so that only dot, guide and track go on to bindEntry.
    for (const [name, { door, isShown, ...entry }] of Object.entries(entries)) {
      const button = list?.getChild(name);
      if (!button) continue;
      // Entries without a condition are shown.
      button.visible = isShown?.() ?? true;
      bindEntry(this, button, { ...entry, open: () => this._open(door) });
    }
    // Comes after the loop, when the visibility of the buttons is settled.
    list?.resizeToFit();
    this.leaveBy(this.GetUIChild('backGround'), this._leave);
    this.OnDockOut();
  }

  /** Also when it is asked for on its way out: then it stays. */
  override OnDockOut(): void {
    this.GetTransition('pop')?.play();
  }

  private _open(door: keyof HomeDoors): void {
    homeDoorSlot.use[door]();
    this.Close();
  }

  private _leave(): void {
    this._restFinger();
    // Blocks further taps while the list folds away; Close runs only when the transition is done.
    this.window.touchable = false;
    this.GetTransition('pop')?.playReverse({ done: Handler.create(this, this.Close) });
  }
}
