// The home screen and the money bar over a young park. "home" in the console lets things fly and popups open.
import { book } from '../../src/data/booking';
import { BuildingType } from '../../src/data/kinds';
import { VornWhere } from '../../src/data/records/VornSpeci';
import { RewardType, RewardVO } from '../../src/data/rewards';
import { engine } from '../../src/engine/Engine';
import { AppSetting } from '../../src/foundation/AppSetting';
import { frameClock } from '../../src/foundation/FrameClock';
import { find, open } from '../../src/hand/find';
import { GeneralRewardDlg } from '../../src/park/home/GeneralRewardDlg';
import { GeneralRewardMuchDlg } from '../../src/park/home/GeneralRewardMuchDlg';
import { ItemFly } from '../../src/park/home/ItemFly';
import { MainDlg } from '../../src/park/home/MainDlg';
import { MoneyBarDlg } from '../../src/park/home/MoneyBarDlg';
import type { VornPark } from '../../src/park/VornPark';
import { FuncMgr } from '../../src/progression/functions/FuncMgr';
import { DlgMgr } from '../../src/ui/DlgMgr';
import { item } from '../../world/tables/items';
import { vornId } from '../../world/tables/species';
import { standUp } from './standUp';

const now = Date.now() / 1000;
const types = [4, 1, 2];
const habitat = (type: number) => ({
  type: BuildingType.habitat,
  level: 3,
  income: 820,
  lastAddTime: now,
  vorn: { type, vorns: [1, 2, 3].map((level) => ({ id: vornId(type, level), num: 1, where: VornWhere.Habitat })) },
});

const rewards = [
  new RewardVO(item.coin, 12_500, RewardType.Item),
  new RewardVO(item.diamond, 20, RewardType.Item),
  new RewardVO(402, 1, RewardType.Item),
  new RewardVO(vornId(2, 1), 2, RewardType.Vorn),
];

const home = {
  find,
  open,
  engine,
  frameClock,
  ItemFly,
  /** Opens the popup with a few rewards. */
  reward: () => GeneralRewardDlg.show(book({ gain: rewards })),
  /** Opens the one with many. */
  manyRewards: () => {
    const gain = [...rewards, ...rewards];
    DlgMgr.fetchDlg(GeneralRewardMuchDlg, (dlg) => dlg.fillData(gain, '探索完成', () => book({ gain })));
  },
  get bar() {
    return DlgMgr.getDlg(MoneyBarDlg)!;
  },
  get main() {
    return DlgMgr.getDlg(MainDlg)!;
  },
};

function begin(park: VornPark): void {
  new FuncMgr();
  AppSetting.onlineGm = true;
  DlgMgr.fetchDlg(MainDlg);
  DlgMgr.fetchDlg(MoneyBarDlg);
  park.locateBuilding(1);
  Object.assign(window, { ready: true, home, park });
}

Object.assign(window, { ready: false });
await standUp(
  {
    _SSDScene: {
      Building: [
        { type: BuildingType.gate, level: 5, income: 240, lastAddTime: now, endTime: now + 900 },
        ...types.map(habitat),
      ],
    },
    _SSDBag: { VornTypeUnlock: types.map((tp) => ({ tp, unlock: true })) },
    _pr_itembag: {
      version: 1,
      items: [
        { id: item.coin, num: 45_600 },
        { id: item.diamond, num: 126 },
      ],
    },
  },
  begin,
);
