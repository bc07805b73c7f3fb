import { TableServer } from '../../data/tables/TableServer';
import { Figure } from '../../engine/rig/Figure';
import type { Tween } from '../../engine/time/Tween';
import { _Math } from '../../foundation/_Math';
import { Cfg } from '../../foundation/Cfg';
import { Handler } from '../../foundation/Handler';
import type { GComponent } from '../../kit/GComponent';
import { Stat } from '../../link/Stat';
import { DlgMgr } from '../../ui/DlgMgr';
import type { Binding3D } from '../../ui/services';
import { UIWrapperBase } from '../../ui/UIWrapperBase';
import { BonesAnim } from '../../ui/widgets/BonesAnim';
import { BattlegroundHelper } from '../BattlegroundHelper';
import { BattleVornChooseDlg } from '../chapters/BattleVornChooseDlg';
import { Battleground } from '../fight/Battleground';
import { BattleVorn } from '../fight/BattleVorn';
import { type AttackRecord, BattleAttackType, SoldierCamp } from '../fight/kinds';
import type { Done, SoldierView } from '../fight/SoldierView';
import { BattleHpBarWrapper } from './BattleHpBarWrapper';
import { HurtEffect, HurtEffectType } from './HurtEffect';

interface Offset {
  x: number;
  y: number;
}

const walkTime = 200;
/** The transition of a blow is drawn at half its speed. */
const attackSpeed = 2;
const secondsToSecondHit = 0.2;
const secondsToSmoke = 0.2;
/** Until who has fallen is gone; the body goes in the middle of the puff. */
const secondsToPuff = 0.6;
const aboveHead: Offset = { x: 0, y: -50 };
/** The numbers jump out above the face of who is hit. */
const popupRise = 124;
/** Half the width of a long number with its marks: so much must be left to the edge of the screen. */
const popupRoom = 165;

/** What stands before a damage, and how it looks. A dodge has none. */
const hurtLooks: Partial<Record<BattleAttackType, readonly [type: HurtEffectType, mark: string]>> = {
  [BattleAttackType.normalAttack]: [HurtEffectType.Normal, ''],
  [BattleAttackType.critAttack]: [HurtEffectType.Crit, 'b '],
  [BattleAttackType.defend]: [HurtEffectType.Defend, 'd '],
};

const motions = ['born', 'attack3', 'skill', 'hit', 'dodge', 'dead'] as const;

/** Marks a blow of the type that beats the target's. */
const beatingMark = 'i';

/**
 * One of the six places on the field, and the fighter who stands there. The fight waits for the ends of what is played here,
 * so each of them is told once, and none is left out while the fighter lives.
 */
export class BattleVornWrapper extends UIWrapperBase implements SoldierView {
  homeX = 0;
  private _camp!: SoldierCamp;
  private _battleground!: Battleground;
  private _posIndex = 0;
  private _body!: GComponent;
  private _bones!: GComponent;
  private _effectNode!: GComponent;
  private _bar!: BattleHpBarWrapper;
  private _popupY = 0;
  private _field!: GComponent;
  /** Share of the field's height, which changes with the window. */
  private _homeHeight = 0;

  private _unit: BattleVorn | null = null;
  private _anim: BonesAnim | null = null;
  private _walk: Tween | null = null;
  /** Effects that last, by name. */
  private readonly _kept = new Map<string, Binding3D>();

  override onInit(camp: SoldierCamp, battleground: Battleground, posIndex: number): void {
    this._camp = camp;
    this._battleground = battleground;
    this._posIndex = posIndex;
    this._body = this.GetUIComp('vornAnim')!;
    this._bones = this.GetUIComp('bonesParent', this._body)!;
    this._effectNode = this.GetUIComp('effectNode', this._body)!;
    this._bar = this.wrapUI(BattleHpBarWrapper, 'bloodBar')!;
    this._popupY = this.height / 2 - popupRise;
    this._field = this.root.parent!.asCom!;
    this.homeX = this.x;
    this._homeHeight = this.y / this._field.height;
    this._syncMarkers();
    this.root.onClick(this, this._choose);
    this.addEvent(battleground, Battleground.Events.battleStart, this._syncMarkers);
    this.addEvent(battleground, Battleground.Events.battleClear, this._syncMarkers);
  }

  override onDestroy(): void {
    this._destroyVorn();
    this.root.offClick(this, this._choose);
  }

  get isEmpty(): boolean {
    return !this._unit;
  }

  get posIndex(): number {
    return this._posIndex;
  }

  get homeY(): number {
    return this._homeHeight * this._field.height;
  }

  // Who stands here.

  setBattleVorn(unit: BattleVorn): void {
    if (this._unit) return;
    this._unit = unit;
    unit.sceneVorn = this;
    this.addEvent(unit, BattleVorn.Events.hpChange, this._handleHp);
    this.addEvent(unit, BattleVorn.Events.dead, this._die);
    this.addEvent(unit, BattleVorn.Events.destroy, this._release);
    this._showFigure(unit);
    this._showBar(unit);
    if (unit.isMyself) this._play('born');
    this._syncMarkers();
  }

  private _showFigure(unit: BattleVorn): void {
    const { modelScale } = Cfg.BattleCfg;
    const shadow = this.GetUIChild('shadow', this._body);
    if (shadow) shadow.width = unit.shadowWidth;
    this._anim = this._bones.container.addChild(new BonesAnim());
    this._anim.on(Figure.STOPPED, this, this._standAgain);
    this._anim.load(TableServer.animTable.getAnim(unit.model)?.res ?? '', 1);
    this._anim.playByName('idle', true);
    this._body.setScale(unit.isMyself ? modelScale : -modelScale, modelScale);
    this._bones.alpha = 1;
  }

  private _showBar(unit: BattleVorn): void {
    this.SetIcon('typeIcon', BattlegroundHelper.getBattleTypeCfg(unit.battleType)?.icon ?? '', 'bloodBar');
    this._bar.max = unit.maxHp;
    this._bar.setValueWithoutAnim(unit.hp);
    this._bar.y = -unit.hpBarHeight;
  }

  private _syncMarkers(): void {
    const isEmpty = this.isEmpty;
    const arrow = this._camp === SoldierCamp.friend ? this.GetUIChild('arrow') : null;
    if (arrow) arrow.visible = isEmpty && !this._battleground.isFighting;
    this._bar.visible = !isEmpty;
    const shadow = this.GetUIChild('shadow', this._body);
    if (shadow) shadow.visible = !isEmpty;
  }

  private _handleHp(hp: number): void {
    this._bar.visible = true;
    this._bar.value = hp;
  }

  private _die(): void {
    this._anim?.playByName('dead', false);
    this.addDelayTimer(secondsToPuff, () => {
      this._bar.visible = false;
      this._playParticle('faint');
    });
    this._play('dead', () => this._destroyVorn());
  }

  private _destroyVorn(): void {
    const unit = this._unit;
    this._release();
    unit?.destroy();
  }

  /** The place is free again, and back where it belongs. */
  private _release(): void {
    const unit = this._unit;
    if (!unit) return;
    this._unit = null;
    for (const type of Object.values(BattleVorn.Events)) this.removeEvent(unit, type);
    this._walk = this.clearTween(this._walk);
    // Whoever comes next mustn't fade away in its stead.
    for (const name of motions) {
      const motion = this._body.getTransition(name);
      if (motion?.playing) motion.stop(true);
    }
    const anim = this._anim;
    this._anim = null;
    anim?.destroy();
    this.setXY(this.homeX, this.homeY);
    this._syncMarkers();
  }

  /** Lets the player choose who stands here, between the fights. */
  private _choose(): void {
    if (this._camp !== SoldierCamp.friend || this._battleground.isFighting) return;
    Stat.track(`${Stat.TrackName.BattleChooseArrow}_${this._battleground.levelId}`);
    DlgMgr.fetchDlg(BattleVornChooseDlg, (dlg) => {
      this._battleground.placeIsChooseIndex = this._posIndex;
      dlg.setDataSource(this._battleground.sortedAwaitSoldiers);
    });
  }

  // What the fight asks for.

  goTop(): void {
    this._field.addChild(this.root);
  }

  doIdle(): void {
    // The window may have changed on its way back.
    this.setXY(this.homeX, this.homeY);
    this._bar.visible = !this.isEmpty;
    this.revertScale();
    this._act('idle', true);
  }

  doCheer(): void {
    this._act('cheer');
  }

  doWalk(x: number, y: number, onDone?: Done, duration = walkTime): void {
    this._walk = this.clearTween(this._walk);
    this._act('walk', true);
    // Who has fallen stays where it is, but its hand still ends.
    const target = this._unit?.isDead ? { x: this.x, y: this.y } : { x, y };
    this._walk = this.tweenTo(this.root, target, duration / 1000, null, null, onDone);
  }

  reverseScale(): void {
    this._anim?.scale(-1, 1);
  }

  revertScale(): void {
    this._anim?.scale(1, 1);
  }

  doAttack(onHit: Done, onDodge: Done, onOver: Done): void {
    // Beside the target's bar, which is what counts now.
    this._bar.visible = false;
    const transition = this._body.getTransition('attack3')!;
    transition.timeScale = attackSpeed;
    transition.setHook('attack', this, onHit);
    transition.setHook('dodge', this, onDodge);
    this._act('attack');
    this._play('attack3', onOver);
  }

  /** The fire of the skill falls on the whole field. */
  doSkill(onHit: Done, onOver: Done): void {
    const field = this._field.getChild('effectNode');
    if (field) {
      this.playParticle('26-2', field);
      this.addDelayTimer(secondsToSmoke, () => this.playParticle('26-1', field));
    }
    this.doSkill2(onHit, onOver);
  }

  doSkill2(onHit: Done, onOver: Done): void {
    this._body.getTransition('skill')?.setHook('hitpoint', this, onHit);
    this._act('cheer');
    this._play('skill', onOver);
  }

  /** What is blocked moves nobody, and is over at once. */
  doHit({ atkType, hurt, extraHurt, isRestrain }: AttackRecord, onOver: Done, effect = '27', ignoreSide = false): void {
    const look = hurtLooks[atkType];
    if (look) this._popHurt(look[0], `${isRestrain ? beatingMark : ''}${look[1]}-${hurt}`);
    if (extraHurt) this.addDelayTimer(secondsToSecondHit, () => this._popHurt(HurtEffectType.Normal, `-${extraHurt}`));
    if (atkType === BattleAttackType.defend) {
      this._playParticle('29', aboveHead);
      onOver();
      return;
    }
    if (atkType === BattleAttackType.critAttack) this._shakeField();
    this._takeBlow(effect, ignoreSide, onOver);
  }

  doDodge(onOver: Done): void {
    this._popHurt(HurtEffectType.Miss);
    this._play('dodge', onOver);
  }

  doHitBack(hurt: number, onOver: Done): void {
    this._popHurt(HurtEffectType.Normal, `-${hurt}`);
    this._takeBlow('27', false, onOver);
  }

  doAddBlood(hp: number): void {
    this._playParticle('32', undefined, false, 'track');
    this._popHurt(HurtEffectType.Blood, `+${hp}`);
  }

  _playParticle(name: string, offset?: Offset, keep = false, track = '', ignoreSide = false): void {
    const binding = this.playParticle(name, this._effectNode, offset, undefined, null, track);
    if (!binding) return;
    if (!ignoreSide && this._camp === SoldierCamp.enemy) binding.scaleX *= -1;
    if (keep && !this._kept.has(name)) this._kept.set(name, binding);
  }

  removeParticle(name: string): void {
    const binding = this._kept.get(name);
    this._kept.delete(name);
    if (binding) this.unbindObj3D(binding);
  }

  private _takeBlow(effect: string, ignoreSide: boolean, onOver: Done): void {
    this._playParticle(effect, undefined, false, '', ignoreSide);
    this._act('hit');
    this._play('hit', onOver);
  }

  /** Over all fighters, where the place is now: the attacker mustn't hide it. */
  private _popHurt(type: HurtEffectType, text?: string): void {
    const x = _Math.clamp(popupRoom, this._field.width - popupRoom, this.x);
    HurtEffect.pop(type, this._field, text, x, this.y + this._popupY);
  }

  private _shakeField(): void {
    this._field.getChild('field')?.asCom?.getTransition('shake')?.play();
  }

  /** The figure's own motion. A fallen one does nothing any more. */
  private _act(action: string, loop = false): void {
    if (!this._unit?.isDead) this._anim?.playByName(action, loop);
  }

  private _standAgain(): void {
    this._act('idle', true);
  }

  /** The motion of the whole body. */
  private _play(name: (typeof motions)[number], onOver?: Done): void {
    this._body.getTransition(name)!.play({ done: onOver ? Handler.create(this, onOver) : null });
  }
}
