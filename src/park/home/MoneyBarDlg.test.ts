/*
 * Tests the money bar against a real park, with time moved on by pass(). Before each test openHome
 * builds the park and the bar, and flyPlainly fixes the flights: half a second in the air, a tenth
 * of a second between icons, four icons for coins. The expected numbers follow from these timings,
 * so changing the fixture changes them too. The tests mostly compare the texts on the bar with the
 * bag, the popularity or the stamina behind them.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { book } from '../../data/booking';
import { ItemBag } from '../../data/items/ItemBag';
import { BuildingType } from '../../data/kinds';
import { Player } from '../../data/player/Player';
import { RpcServer } from '../../data/records/RpcServer';
import { VornWhere } from '../../data/records/VornSpeci';
import { RewardVO } from '../../data/rewards';
import { parkTargetSlot } from '../../data/services';
import { Event } from '../../engine/tree/Event';
import { GameDataKey } from '../../foundation/storageKeys';
import { StorageEntry } from '../../link/store/StorageEntry';
import { DlgMgr } from '../../ui/DlgMgr';
import { pass } from '../../ui/fixture';
import { habitat, vorn } from '../dialogs/fixture';
import { VornPark } from '../VornPark';
import { flyPlainly, openHome } from './fixture';
import { ItemFly } from './ItemFly';
import { MoneyBarDlg } from './MoneyBarDlg';
import { PopularRuleDlg } from './PopularRuleDlg';

const here = { x: 300, y: 900 };
let bar: MoneyBarDlg;
const titles = (...names: string[]) => names.map((name) => bar.GetUIChild(name)!.text);

beforeEach(() => {
  bar = openHome();
  flyPlainly(4);
});
afterEach(() => vi.restoreAllMocks());

it('shows what the player has, and what was still flying when the game ended', () => {
  bar.Close();
  ItemBag.me.addItem(ItemBag.MoneyId, 45_600);
  // Stands for 12 diamonds that never landed. The reopened bar collects them in OnInit before it
  // wraps its counters, so they are in the first number shown.
  StorageEntry.remote.setValue(GameDataKey.MissingItemOnFly, { 1: { id: ItemBag.DiamondId, num: 12 } });
  DlgMgr.fetchDlg(MoneyBarDlg);
  bar = DlgMgr.getDlg(MoneyBarDlg)!;
  expect(titles('money', 'diamond', 'popularBtn')).toEqual(['45600', '12', String(Player.popular)]);
  ItemBag.me.removeItem(ItemBag.MoneyId, 45_000);
  expect(titles('money')).toEqual(['600']);
});

it.each<[string, () => void]>([
  ['booked', () => void ItemFly.flyGain(book({ gain: [RewardVO.item(ItemBag.MoneyId, 103)] })[0], here)],
  [
    'paid out by their building',
    () => void ItemFly.flyCoin(103, here, null, () => ItemBag.me.addItem(ItemBag.MoneyId, 103)),
  ],
])('counts each landing, and ends on what is in the bag: coins that were %s', (_, flyMore) => {
  // Ten coins on four icons land as 2, 2, 2 and a last one without an amount, at 0.5, 0.6, 0.7 and
  // 0.8 seconds. The 103 coins start at 0.16 and land in shares of 25 from 0.66 on, so the two
  // flights interleave.
  ItemFly.flyGain(book({ gain: [RewardVO.item(ItemBag.MoneyId, 10)] })[0], here);
  pass(0.16);
  flyMore();
  const steps: string[] = [];
  // Fifty frames of 0.02 cover one second, up to 1.16, past the last landing at 0.96. Only changes
  // of the text are noted.
  for (let frame = 0; frame < 50; frame += 1) {
    pass(0.02);
    if (titles('money')[0] !== steps.at(-1)) steps.push(...titles('money'));
  }
  // Shares of 2 and of 25. When the first flight ends, the coins of the second aren't in the bag yet, but have been seen to land.
  expect(steps).toEqual(['0', '2', '4', '29', '31', '56', '81', '113']);
});

it('counts what is bought while coins still land', () => {
  ItemBag.me.addItem(ItemBag.MoneyId, 500);
  ItemFly.flyGain(book({ gain: [RewardVO.item(ItemBag.MoneyId, 40)] })[0], here);
  // Just past the first landing: 500 and one share of 10. The purchase takes 300 off at once, and
  // the other 30 still arrive, which makes 240.
  pass(0.52);
  expect(titles('money')).toEqual(['510']);
  ItemBag.me.removeItem(ItemBag.MoneyId, 300);
  expect(titles('money')).toEqual(['210']);
  pass(1);
  expect(titles('money')).toEqual(['240']);
});

it('lets popularity fly from the vorn that brings it', () => {
  const popular = vi.spyOn(Player, 'popular', 'get');
  const before = Player.popular;
  const meet = (rise: number) => {
    popular.mockReturnValue(before + rise);
    VornPark.me.event(VornPark.Event.NewVornInHabitat, here);
  };
  const fly = vi.spyOn(ItemFly, 'flyPopularIcon');
  meet(30);
  // The same total again is a rise of 0 and starts no second flight.
  meet(30);
  // Still short of the half second that the bar waits before the icon leaves.
  pass(0.4);
  expect([fly.mock.calls.length, ...titles('popularBtn')]).toEqual([0, String(before)]);
  pass(1);
  expect([fly.mock.calls.map(([rise]) => rise), ...titles('popularBtn')]).toEqual([[30], String(before + 30)]);
  // A fall from 30 to 10 flies nothing but becomes the new base, so the following 15 counts as a
  // rise of 5.
  meet(10);
  meet(15);
  pass(2);
  expect([fly.mock.calls.map(([rise]) => rise), ...titles('popularBtn')]).toEqual([[30, 5], String(before + 15)]);
});

it('knows of vorns that come and go where nobody looks', () => {
  bar.Close();
  const gate = { type: BuildingType.gate, level: 1 };
  const habitats = [1, 2, 3, 4, 5, 6].map((species) => habitat({ [vorn(species)]: 1 }, {}, { level: 9 }));
  bar = openHome({
    _SSDScene: { Building: [gate, ...habitats] },
    _SSDBag: { VornTypeUnlock: [{ tp: 6, unlock: true }] },
  });
  flyPlainly(1);
  const before = Player.popular;
  RpcServer.vornData.addVorn(vorn(6, 2), 1);
  // Longer than the half second after which the bar reads the popularity again once the number of
  // vorns has changed. That reading follows falls too, as the move to the nest shows.
  pass(3);
  expect([Player.popular > before, ...titles('popularBtn')]).toEqual([true, String(Player.popular)]);
  RpcServer.vornData.transferVorn(vorn(6, 2), 1, VornWhere.Habitat, VornWhere.Nest);
  pass(3);
  expect([Player.popular, ...titles('popularBtn')]).toEqual([before, String(before)]);
});

it('counts down to the next point of stamina, over the screens that want it', () => {
  const { powerData } = RpcServer;
  const look = () => ['power', 'n21', 'powerTime'].map((name) => bar.GetUIChild(name)!).map((one) => one.visible);
  expect(look()).toEqual([false, false, false]);
  bar.powerBarVis = true;
  bar.popularVis = false;
  expect(look()).toEqual([true, true, true]);
  expect(bar.GetUIChild('popularBtn')!.shown).toBe(false);
  powerData.addPower(99);
  expect(bar.GetUIChild('powerTime')!.alpha).toBe(0);
  // Leaves exactly one point missing, whatever the current number: 120 of 100 would use 21 and
  // keep 99.
  powerData.usePower(powerData.curPower - powerData.maxPower + 1);
  const wait = powerData.recoverRemainTime;
  // The countdown writes its text on its first tick, a second after stamina drops below the
  // maximum.
  pass(1.01);
  expect(titles('power')).toEqual([`${powerData.maxPower - 1}/${powerData.maxPower}`]);
  expect([bar.GetUIChild('powerTime')!.alpha, ...titles('powerTime')]).toEqual([
    1,
    expect.stringMatching(/^\d+分\d+秒$/),
  ]);
  // Together with the second already passed, this is more than the wait for the missing point. At
  // the maximum the time turns transparent, though its visible flag stays set.
  pass(wait);
  expect(bar.GetUIChild('powerTime')!.alpha).toBe(0);
});

it('shows what it is asked for, also when that lies open below something else', () => {
  const press = (name: string) => bar.GetButton(name)!.displayObject.event(Event.CLICK);
  // The level rules open over the popularity rules, so the third press has to bring an open dialog
  // forward.
  for (const name of ['popularBtn', 'showLevel', 'popularBtn']) press(name);
  const { window } = DlgMgr.getDlg(PopularRuleDlg)!;
  expect(window.parent!.getChildIndex(window)).toBe(window.parent!.numChildren - 1);
});

it('writes the park level a little smaller when it gets long', () => {
  // The size runs from 38 down to 36 over three digits and is rounded down: one digit gives 37.33,
  // so 37; two give 36.67, so 36. Longer numbers are capped at 36.
  expect([9, 10, 100, 1000].map((level) => bar.getFontSizeForCashValue(level))).toEqual([37, 36, 36, 36]);
  parkTargetSlot.fill({ parkLevel: () => 12 });
  bar.refreshLevel();
  expect([...titles('showLevel'), bar.GetButton('showLevel')!.titleSize]).toEqual(['12', 36]);
});
