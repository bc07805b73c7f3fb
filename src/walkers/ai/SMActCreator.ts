import type { AiState } from '../../../world/tables/types';
import { SMAct } from './SMAct';
import { SMProxyAct } from './SMProxyAct';
import { SMSlotSkinAct } from './SMSlotSkinAct';
import type { SMState } from './SMState';
import { SMWalkAct } from './SMWalkAct';

/** Makes acts by their names. A name without a class of its own is the proxy's affair. */
export class SMActCreator {
  static readonly NormalAct = { Actor: 'actor', Walk: 'walk', Blink: 'blink', SlotSkin: 'slot_skin' } as const;

  static create(actName: string, _cfg: AiState, state: SMState, args?: unknown[]): SMAct {
    return SMAct.create<SMAct>(classOf(actName), state, args);
  }
}

function classOf(actName: string): new () => SMAct {
  if (actName === SMActCreator.NormalAct.Walk) return SMWalkAct;
  return actName === SMActCreator.NormalAct.SlotSkin ? SMSlotSkinAct : SMProxyAct;
}
