// The whole park of a player who has come far, with the money bar; "#6" begins at that page, "#6,2" with so many species only.
import { ItemBag } from '../../src/data/items/ItemBag';
import { BuildingType } from '../../src/data/kinds';
import { ParkData } from '../../src/data/records/ParkData';
import { RpcServer } from '../../src/data/records/RpcServer';
import { VornWhere } from '../../src/data/records/VornSpeci';
import { MoneyBarDlg } from '../../src/park/home/MoneyBarDlg';
import type { VornPark } from '../../src/park/VornPark';
import { TouchInput } from '../../src/scene/TouchInput';
import { DlgMgr } from '../../src/ui/DlgMgr';
import { species, vornId } from '../../world/tables/species';
import { standUp } from './standUp';

const [first = 0, count = species.length] = location.hash.slice(1).split(',').filter(Boolean).map(Number);
const owned = species.slice(0, count).map(({ id }) => id);
const now = Date.now() / 1000;

const habitat = (type: number) => ({
  type: BuildingType.habitat,
  level: 11,
  income: 400 * type,
  lastAddTime: now,
  vorn: { type, vorns: [1, 2, 3].map((level) => ({ id: vornId(type, level), num: 1, where: VornWhere.Habitat })) },
});
const store = (level: number) => ({ type: BuildingType.store, level, income: 9000, lastAddTime: now });

const buildings = owned.flatMap((type, i) => (i % 5 === 4 && i < 14 ? [habitat(type), store(i + 2)] : [habitat(type)]));

function begin(park: VornPark): void {
  DlgMgr.fetchDlg(MoneyBarDlg);
  park.locateBuilding(first);
  const coins = () => ItemBag.me.getItemNum(ItemBag.MoneyId);
  Object.assign(window, { ready: true, park, coins, collections: 0, TouchInput });
  RpcServer.parkData.on(ParkData.Event.IncomeGet, null, () => {
    Reflect.set(window, 'collections', Reflect.get(window, 'collections') + 1);
  });
}

Object.assign(window, { ready: false });
await standUp(
  {
    _SSDScene: {
      Building: [
        { type: BuildingType.gate, level: 5, income: 240, lastAddTime: now, endTime: now + 900 },
        ...buildings,
      ],
    },
    _SSDBag: { VornTypeUnlock: owned.map((tp) => ({ tp, unlock: true })) },
  },
  begin,
);
