import type { ComponentDef } from '../../world/format/screen';
import { gameUi } from '../../world/screens/game';
import { FrameClock } from '../foundation/FrameClock';
import type { Battleground } from './fight/Battleground';
import { BattleVorn } from './fight/BattleVorn';
import { type AttackRecord, BattleAttackType, SoldierCamp } from './fight/kinds';
import type { Done, SoldierView } from './fight/SoldierView';
import type { BattleScreens } from './services';

const walkTime = 200;
const attackSpeed = 2;
const placesOfASide = 3;

interface Result {
  isWin: boolean;
  save: () => void;
  close: () => void;
}

/** For tests and `scripts/battles.ts`: fights run on it as on the screen, in the same time, but nobody sees them. */
export class UnseenField implements BattleScreens {
  readonly clock = new FrameClock(0);
  /** How the fight has ended, until `goOn`. */
  result: Result | null = null;
  /** All that the fighters were asked to show. */
  log: string[] = [];
  /** Seconds of motions that shall take another time than on the screen. */
  readonly paces: Record<string, number> = {};
  private _places: UnseenPlace[] = [];
  private _battleground: Battleground | null = null;

  constructor() {
    this.clock.onError = (error) => {
      throw error;
    };
  }

  openField(battleground: Battleground): void {
    this._battleground = battleground;
    this._places = Object.values(SoldierCamp).flatMap((camp) =>
      Array.from({ length: placesOfASide }, (_, i) => new UnseenPlace(this, camp, i)),
    );
    battleground.on('soldierAdd', this, (unit: BattleVorn, position?: number) => {
      const places = this._places.filter(({ camp }) => camp === unit.camp);
      const place = position === undefined ? places.find((one) => !one.unit) : places[position];
      place?.take(unit);
    });
  }

  closeField(): void {
    for (const place of this._places) place.release();
  }

  showResult(isWin: boolean, save: () => void, close: () => void): void {
    this.result = { isWin, save, close };
  }

  /** Lets the fighters fight; answers how many seconds it took. */
  fightOut(longest = 300): number {
    const start = this.clock.now;
    this._battleground?.startBattle();
    while (!this.result) {
      if (this.clock.now - start > longest * 1000) throw new Error(`Nobody has won after ${longest} s`);
      this.clock.step(1000 / 60);
    }
    return (this.clock.now - start) / 1000;
  }

  /** The player has seen the result. */
  goOn(): void {
    const { result } = this;
    this.result = null;
    result?.save();
    result?.close();
  }
}

/** One of the six places. */
class UnseenPlace implements SoldierView {
  x: number;
  readonly y = 0;
  readonly homeX: number;
  readonly homeY = 0;
  unit: BattleVorn | null = null;
  private _stopWalk: (() => void) | null = null;

  constructor(
    private readonly _field: UnseenField,
    readonly camp: SoldierCamp,
    readonly posIndex: number,
  ) {
    this.homeX = (camp === SoldierCamp.friend ? 150 : 570) + posIndex;
    this.x = this.homeX;
  }

  take(unit: BattleVorn): void {
    if (this.unit) throw new Error('Somebody stands there already');
    this.unit = unit;
    unit.sceneVorn = this;
    unit.on(BattleVorn.Events.dead, this, () => this._play('dead', {}, () => this.unit === unit && this.release()));
    unit.on(BattleVorn.Events.destroy, this, this._leave);
  }

  release(): void {
    const { unit } = this;
    this._leave();
    unit?.destroy();
  }

  private _leave(): void {
    this.unit?.offAllCaller(this);
    this.unit = null;
    this._stopWalk?.();
    this.x = this.homeX;
  }

  goTop(): void {
    this._tell('acts');
  }

  doIdle(): void {}

  doCheer(): void {}

  doWalk(x: number, _y: number, onDone: Done): void {
    this._stopWalk?.();
    this._stopWalk = this._field.clock.later(walkTime, () => {
      this.x = x;
      onDone();
    });
  }

  reverseScale(): void {}

  doAttack(onHit: Done, onDodge: Done, onOver: Done): void {
    this._play('attack3', { attack: onHit, dodge: onDodge }, onOver, attackSpeed);
  }

  doSkill(onHit: Done, onOver: Done): void {
    this._tell(`skill ${this.unit?.skillId}`);
    this._play('skill', { hitpoint: onHit }, onOver);
  }

  doSkill2(onHit: Done, onOver: Done): void {
    this.doSkill(onHit, onOver);
  }

  doHit({ atkType, hurt, extraHurt }: AttackRecord, onOver: Done): void {
    const how = Object.entries(BattleAttackType).find(([, type]) => type === atkType)![0];
    this._tell(`${how} ${hurt}${extraHurt ? ` + ${extraHurt}` : ''}`);
    if (atkType === BattleAttackType.defend) onOver();
    else this._play('hit', {}, onOver);
  }

  doDodge(onOver: Done): void {
    this._tell('dodge');
    this._play('dodge', {}, onOver);
  }

  doHitBack(hurt: number, onOver: Done): void {
    this._tell(`hitBack ${hurt}`);
    this._play('hit', {}, onOver);
  }

  doAddBlood(hp: number): void {
    this._tell(`heal ${hp}`);
  }

  _playParticle(name: string): void {
    this._tell(`effect ${name}`);
  }

  removeParticle(name: string): void {
    this._tell(`no effect ${name}`);
  }

  private _tell(what: string): void {
    this._field.log.push(`${this.camp === SoldierCamp.friend ? 'friend' : 'enemy'} ${this.posIndex}: ${what}`);
  }

  /** In the time that the real one takes. */
  private _play(name: string, hooks: Record<string, Done>, onOver: Done | (() => unknown), speed = 1): void {
    const { labels = [], tracks } = motion(name);
    const { clock, paces } = this._field;
    for (const { name: label, at } of labels) if (hooks[label]) clock.later((at * 1000) / speed, hooks[label]);
    const end = paces[name] ?? Math.max(...tracks.flatMap(({ keys }) => keys.map(({ at }) => at)));
    clock.later((end * 1000) / speed, () => void onOver());
  }
}

function motion(name: string) {
  const body = gameUi.components.find((one: ComponentDef) => one.name === 'BattleBody')!;
  return body.transitions!.find((one) => one.name === name)!;
}
