import { RpcServer } from '../../data/records/RpcServer';
import { VornWhere } from '../../data/records/VornSpeci';
import { DigFragmentMgr } from '../../dig/DigFragmentMgr';
import { isPlayable } from '../../dig/presets';
import { VornChooseMgr } from '../../dig/VornChooseMgr';
import { Cfg } from '../../foundation/Cfg';
import { GameDataKey } from '../../foundation/storageKeys';
import { StorageEntry } from '../../link/store/StorageEntry';
import { ParkTargetMgr } from '../targets/ParkTargetMgr';
import { placeOfStep, type SavedStep } from './GuideBook';

/**
 * Where a guide that was left is to be taken up. The saved step tells what the player was shown last, but the park may have
 * come further since: fossils that were set in have become a vorn. Null when there is nothing left to show.
 */
export function whereToResume({ name, step }: SavedStep): number | null {
  if (name === Cfg.GuideName.Dig) return digStep(step);
  if (name === Cfg.GuideName.Active) return firstVornStep();
  if (name === Cfg.GuideName.Park) return parkStep();
  // It speaks of the free hire of the day.
  if (name === Cfg.GuideName.Explore && RpcServer.exploreData.explorerHireTimesToday > 0) return null;
  return step;
}

/** The first step that a guide has for this player: who owns a bomb needs no shop, only to be told how it is used. */
export function whereToBegin(name: string): number {
  return name === Cfg.GuideName.UseBoom && DigFragmentMgr.me.boomNum > 0 ? placeOfStep(name, 'place') : 0;
}

/** On the board only while there is one: it comes back with the game, without the stones that are broken. */
function digStep(step: number): number | null {
  const { breakStone, breakSecondStone } = Cfg.SelfTriggerGuideStep.Dig;
  const isOver = RpcServer.digData.allDigCount > 0;
  if (step < breakStone) return isOver ? null : step;
  const dig: unknown = StorageEntry.remote.getValue(GameDataKey.CurCfgLevel, null);
  if (!isPlayable(dig)) return isOver ? null : 0;
  const stones = dig.cfg.distribution.flat().filter((cell) => cell?.needGuide && cell.stone);
  return stones.length === 1 ? breakSecondStone : breakStone;
}

function firstVornStep(): number | null {
  const { breakEgg, dragScene } = Cfg.SelfTriggerGuideStep.Active;
  const { vornData } = RpcServer;
  if (vornData.getVornSpeciNum(VornWhere.Box)) return breakEgg;
  if (vornData.getVornSpeciNum()) return dragScene;
  return VornChooseMgr.me.haveCanActiveVorn() ? 0 : null;
}

function parkStep(): number | null {
  if (ParkTargetMgr.me.parkLevel) return null;
  return RpcServer.parkData.ticketLobby.endTime ? placeOfStep(Cfg.GuideName.Park, 'targets') : 0;
}
