import type { AttackRecord } from './kinds';

/** Runs at most once; a late or a second call does no harm. */
export type Done = () => void;

/**
 * A fighter as one sees it, on its place of the field. The fight waits for nothing but the callbacks given here, so the view
 * sets its pace. A fighter may fall on its way, struck back by its target: whoever takes its place finds that where it belongs.
 */
export interface SoldierView {
  readonly x: number;
  readonly y: number;
  /** Where it stands between its hands. */
  readonly homeX: number;
  readonly homeY: number;
  /** 0 to 2. */
  readonly posIndex: number;
  /** In front of all others. */
  goTop(): void;
  doIdle(): void;
  /** Its side has won. */
  doCheer(): void;
  doWalk(x: number, y: number, onDone: Done): void;
  /** Looks back, until it stands idle again. */
  reverseScale(): void;
  doAttack(onHit: Done, onDodge: Done, onOver: Done): void;
  doSkill(onHit: Done, onOver: Done): void;
  /** Without the flames that cross the field. */
  doSkill2(onHit: Done, onOver: Done): void;
  /** A blocked blow may never be over. */
  doHit(record: AttackRecord, onOver: Done, effect?: string, ignoreSide?: boolean): void;
  doDodge(onOver: Done): void;
  doHitBack(hurt: number, onOver: Done): void;
  doAddBlood(hp: number): void;
  /** With `keep` it lasts until `removeParticle`. */
  _playParticle(
    name: string,
    offset?: { x: number; y: number },
    keep?: boolean,
    track?: string,
    ignoreSide?: boolean,
  ): void;
  removeParticle(name: string): void;
}
