import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { TalentAffectType, TalentState } from '../../battle/talents/kinds';
import { TalentMgr } from '../../battle/talents/TalentMgr';
import type { TalentNode } from '../../battle/talents/TalentNode';
import { TableServer } from '../../data/tables/TableServer';
import type { VornBase } from '../../data/tables/VornBase';
import { Promise5T3 } from '../../foundation/Promise5';
import { find, habitat, openScreens, play, read, vorn } from '../../park/dialogs/fixture';
import { functionSlot } from '../../park/services';
import { RedPacketMgr } from '../../shop/redPackets/RedPacketMgr';
import { RedPacketRewardDlg } from '../../shop/redPackets/RedPacketRewardDlg';
import { DlgMgr } from '../../ui/DlgMgr';
import { pass } from '../../ui/fixture';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { VornChooseMgr } from '../VornChooseMgr';
import { VornChooseDlg } from './VornChooseDlg';
import { VornParticularDlg } from './VornParticularDlg';

const row = (id = vorn(1)) => TableServer.vornTable.getVorn(id)!;
const isLit = (id = vorn(1)) => Boolean(VornChooseMgr.me.vornLightened(id));
const skillPage = (dlg: VornParticularDlg) => dlg.rootComponent.getController('skill')!.pageName;
let told: string[];

/** The book lies open; it tells what it is asked to show. */
function openBook(): void {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  play([habitat({ [vorn(1)]: 1 })]);
  VornChooseMgr.me.setVornLightenData();
  DlgMgr.fetchDlg(VornChooseDlg);
  const dlg = DlgMgr.getDlg(VornChooseDlg)!;
  dlg.handleRightToggle();
  told = [];
  vi.spyOn(dlg.illuWrp!, 'playlighten').mockImplementation((id) => void told.push(`light ${id}`));
  vi.spyOn(dlg.illuWrp!, 'scrollToVorn').mockImplementation(() => void told.push('next'));
}

function look(vornBase: VornBase = row()): VornParticularDlg {
  DlgMgr.fetchDlg(VornParticularDlg, (dlg) => dlg.setVorn(vornBase));
  return DlgMgr.getDlg(VornParticularDlg)!;
}

function leave(dlg: VornParticularDlg): void {
  dlg.Close();
  pass(1);
}

beforeEach(() => {
  for (const id of [NotifyNodeID.vornChooseTag, NotifyNodeID.vornIllustrationTag]) NotifyMgr.me.regNode(id, () => '');
});

afterEach(() => vi.restoreAllMocks());

it('the first look at a vorn lights it, and the book shows that afterwards', () => {
  openBook();
  const dlg = look();
  expect([isLit(), told]).toEqual([true, []]);
  leave(dlg);
  leave(look());
  expect(told).toEqual([`light ${vorn(1)}`, 'next']);
});

it('rates are cut to a tenth of a percent', () => {
  openBook();
  const dlg = look(Object.assign(Object.create(row()), { critRate: 0.1239, dodgeRate: 0, defendRate: 0.2 }));
  expect(read(dlg, 'crit', 'dodge', 'defend', 'level')).toEqual(['12.3%', '0%', '20%', '等级1']);
});

it('tells of the last passive skill that talents have taught, once there are talents', () => {
  openBook();
  const { hitBack, critHurt, extraHurt, skill } = TalentAffectType;
  const node = (affectType: number, level: number, state: TalentState = TalentState.has) =>
    ({ affectType, level, state, curFactor: 4 }) as TalentNode;
  vi.spyOn(TalentMgr.me, 'traverseByType').mockImplementation((_, visit) => {
    for (const one of [node(hitBack, 1), node(critHurt, 2), node(extraHurt, 0), node(skill, 1)]) visit(one);
  });
  const early = look();
  expect([skillPage(early), find(early, 'n58').shown]).toEqual(['none', false]);
  leave(early);
  functionSlot.fill({ isFuncOpen: () => true });
  const dlg = look();
  expect(skillPage(dlg)).toBe('critHurt');
  find(dlg, 'n58').event('click');
  expect(read(dlg, 'skillDesc/title', 'skillDesc/desc')).toEqual(['会心一击', '暴击伤害提高4%。']);
  leave(dlg);
  const holy = look(row(vorn(100)));
  find(holy, 'n60').event('click');
  // 35 of its own, and 4 by the talent.
  expect(read(holy, 'skillDesc/desc')).toEqual(['有39%的机会喷出火焰，烧到所有对手。']);
});

it('a red packet comes first; the vorn is lit when that is settled', () => {
  openBook();
  vi.spyOn(RedPacketMgr.me, 'open', 'get').mockReturnValue(true);
  vi.spyOn(RedPacketMgr.me, 'getVornRedpacketTicket').mockImplementation(
    (id) => new Promise5T3((resolve) => resolve(900, 500, id)),
  );
  const dlg = look();
  expect([isLit(), openScreens()]).toEqual([false, 'VornChooseDlg VornParticularDlg RedPacketRewardDlg']);
  const packet = DlgMgr.getDlg(RedPacketRewardDlg)!;
  expect(read(packet, 'liquan', 'abandonBtn')).toEqual(['500', '-']);
  pass(3.1);
  find(packet, 'abandonBtn').event('click');
  pass(1);
  expect([isLit(), RedPacketMgr.me.vornRedPacketIsGotOrAbandon(vorn(1))]).toEqual([true, true]);
  leave(dlg);
  expect(told).toEqual([`light ${vorn(1)}`]);
});

it('a vorn whose packet was settled before the game broke off can still be lit', () => {
  openBook();
  vi.spyOn(RedPacketMgr.me, 'open', 'get').mockReturnValue(true);
  RedPacketMgr.me.setVornGotRedPacket(vorn(1));
  look();
  expect([isLit(), openScreens()]).toEqual([true, 'VornChooseDlg VornParticularDlg']);
});
