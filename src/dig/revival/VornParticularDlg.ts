import { BattlegroundHelper } from '../../battle/BattlegroundHelper';
import { BaseProperty, type IBattleProperty } from '../../battle/fight/properties';
import { TalentAffectType, TalentState } from '../../battle/talents/kinds';
import { TalentDecorator } from '../../battle/talents/TalentDecorator';
import { TalentMgr } from '../../battle/talents/TalentMgr';
import type { TalentNode } from '../../battle/talents/TalentNode';
import type { VornBase } from '../../data/tables/VornBase';
import { Cfg } from '../../foundation/Cfg';
import { Rect } from '../../foundation/Rect';
import { ttt } from '../../foundation/text';
import { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import { VornScene } from '../../park/habitat/VornScene';
import { functionSlot } from '../../park/services';
import { Scene } from '../../scene/Scene';
import { RedPacketMgr } from '../../shop/redPackets/RedPacketMgr';
import { RedPacketRewardDlg } from '../../shop/redPackets/RedPacketRewardDlg';
import { DlgBase } from '../../ui/DlgBase';
import { DlgMgr } from '../../ui/DlgMgr';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { UIDocker } from '../../ui/UIDocker';
import { VornChooseMgr } from '../VornChooseMgr';
import type { illustrationWrapper } from './illustrationWrapper';
import { VornChooseDlg } from './VornChooseDlg';

/** Only this species has a machine of its own. */
const restlessType = 100;
/** Pages of the window by what a talent has taught the vorn. */
const passivePages: Partial<Record<TalentAffectType, number>> = {
  [TalentAffectType.hitBack]: 1,
  [TalentAffectType.extraHurt]: 2,
  [TalentAffectType.critHurt]: 3,
};

/** All about one vorn of the illustration book. Who looks at an owned one for the first time lights it there. */
export class VornParticularDlg extends DlgBase {
  private _row!: VornBase;
  private _book: illustrationWrapper | null = null;
  /** Told to the book when the player comes back to it. */
  private _isNewlyLit = false;
  private _scene!: Scene;
  /** What talents add to the chance of the active skill, in percent. */
  private _skillRate = 0;
  private _passive: TalentNode | null = null;
  private _skillDesc!: GComponent;
  /** Behind the text about a skill; a tap closes both. */
  private _skillBg: GComponent | null = null;

  constructor() {
    super('VornParticularDlg');
  }

  override OnInit(): void {
    this.dock(UIDocker.Dock.Bubble);
    this._skillDesc = this.GetUIComp('skillDesc')!;
    const active = this.GetUIChild('n60')!;
    active.onClick(this, () => this._showActiveSkill(active));
    const passive = this.GetUIChild('n58')!;
    passive.onClick(this, () => this._showPassiveSkill(passive));
    this._book = DlgMgr.getDlg(VornChooseDlg)?.illuWrp ?? null;
    this._scene = new Scene(this.GetUIComp('vorn'));
  }

  override OnClose(): void {
    this._scene.root.dispose();
    this._skillBg?.dispose();
    if (!this._book?.valid) return;
    if (this._isNewlyLit) this._book.playlighten(this._row.id);
    else this._book.scrollToVorn();
  }

  setVorn(row: VornBase): void {
    this._row = row;
    this.SetText('typeName', row.name);
    this.SetText('level', ttt('等级{0}', row.level));
    this.SetIcon('badge', row.badge);
    this.SetText('popularity', String(row.lightenPopularity));
    this._showStats(new TalentDecorator(new BaseProperty(row), row));
    this._showVorn();
    this._showSkills();
    const packets = RedPacketMgr.me;
    if (packets.open && !packets.vornRedPacketIsGotOrAbandon(row.id)) this._offerRedPacket();
    else if (!VornChooseMgr.me.vornLightened(row.id)) this._lighten();
  }

  private _showStats(stats: IBattleProperty): void {
    this.SetText('atk', String(stats.attack));
    this.SetText('hp', String(stats.maxHp));
    this.SetText('spd', String(stats.speed));
    for (const rate of ['crit', 'dodge', 'defend'] as const) {
      this.SetText(rate, `${Math.floor(stats[rate] * 1000) / 10}%`);
    }
    this.SetText('fight', ttt('战{0}', BattlegroundHelper.calculatePropertyFight(stats, this._row.fightFactor)));
    const { icon, bottomBg } = BattlegroundHelper.getBattleTypeCfg(this._row.battleType)!;
    this.SetIcon('battleType', icon);
    this.SetIcon('battleTypeBg', bottomBg);
  }

  private _showVorn(): void {
    const { x, y, width, height } = this.GetUIChild('vorn')!;
    const vornZone = new Rect(x, y, width, height);
    const { SM0, SM1 } = Cfg.AICfg.ParticularVorn;
    const { type, modelScale } = this._row;
    const vorn = VornScene.create(this._scene.root, this._row, { vornZone }, type === restlessType ? SM1 : SM0);
    vorn.setLocalPosition(vornZone.centerX, vornZone.centerY);
    vorn.sceneNpc.anim.setScale(-modelScale, modelScale);
  }

  // Lighting it in the book.

  private _lighten(): void {
    this._isNewlyLit = true;
    VornChooseMgr.me.lightenVorn(this._row.id);
    NotifyMgr.me.invalidNode(NotifyNodeID.vornIllustrationTag);
  }

  /** First things first: the packet is gone once the vorn is lit. */
  private _offerRedPacket(): void {
    RedPacketMgr.me.getVornRedpacketTicket(this._row.id).then((all, tickets, vornID) => {
      if (this.closed) return;
      DlgMgr.fetchDlg(RedPacketRewardDlg, (dlg) =>
        dlg.setData(all, tickets, vornID, () => this._handlePacketSettled()),
      );
    });
  }

  private _handlePacketSettled(): void {
    if (!DlgMgr.getDlg(VornChooseDlg)) return;
    this._lighten();
    this._book?.hideRedPacketReminder(this._row.id);
  }

  // Skills.

  private _showSkills(): void {
    const { isGodVorn, skillId } = this._row;
    if (functionSlot.use.isFuncOpen(Cfg.FuncList.talent)) this._readTalents();
    this.rootComponent.getController('skill')!.page = (this._passive && passivePages[this._passive.affectType]) ?? 0;
    this.rootComponent.getController('isGod')!.page = isGodVorn ? 1 : 0;
    if (isGodVorn && skillId) this.SetIcon('n60', BattlegroundHelper.getSkillInfos(skillId)!.icon);
  }

  /** Of several that teach a passive skill, the lowest in the tree counts. */
  private _readTalents(): void {
    TalentMgr.me.traverseByType(this._row.battleType, (node) => {
      if (node.state === TalentState.cant) return true;
      if (node.level > 0 && passivePages[node.affectType]) this._passive = node;
      if (node.affectType === TalentAffectType.skill) this._skillRate += node.curFactor;
      return false;
    });
  }

  private _showActiveSkill(button: GObject): void {
    const { skillId, skillRate = 0 } = this._row;
    // A tenth of a percent is as fine as it gets; what lies beyond comes from the sum.
    const percent = Math.round((skillRate * 100 + this._skillRate) * 10) / 10;
    if (skillId) this._showSkill(button, skillId, percent);
  }

  private _showPassiveSkill(button: GObject): void {
    if (this._passive) this._showSkill(button, this._passive.affectType, this._passive.curFactor);
  }

  private _showSkill(button: GObject, key: string | number, value: number): void {
    const skill = BattlegroundHelper.getSkillInfos(key);
    if (!skill) return;
    this.SetText('title', ttt(skill.name), this._skillDesc);
    this.SetText('desc', ttt(skill.desc, value), this._skillDesc);
    this._skillDesc.x = button.x;
    this._skillDesc.visible = true;
    this._skillDesc.getTransition('t0')?.play();
    this._skillBg ??= this._makeSkillBg();
    const { rootComponent: root } = this;
    if (!this._skillBg.parent) root.addChildAt(this._skillBg, root.getChildIndex(this._skillDesc));
  }

  private _makeSkillBg(): GComponent {
    const ground = new GComponent();
    ground.opaque = true;
    ground.setSize(this.width, this.height);
    ground.onClick(this, () => {
      this._skillDesc.visible = false;
      ground.removeFromParent();
    });
    return ground;
  }
}
