import { BuildingType } from '../data/kinds';
import { Rectangle } from '../foundation/geometry';
import type { GObject } from '../kit/GObject';
import type { Building } from '../park/Building';
import { BuildingScene } from '../park/BuildingScene';
import { VornPark } from '../park/VornPark';
import { descend, type Place, placeOf, toPage } from './place';

/** What a player taps to open a building, by its path on the page. */
const doors = new Map<string, string[]>([
  ['gate', ['ticketLobby', 'build']],
  ['store', ['store', 'build']],
  ['habitat', ['board', 'board']],
]);

/**
 * "gate", "habitat/1" and "store/0" are what opens the building, counted from 0; "habitat/1/home" is something else on its
 * page. A page that is too far away to be drawn is told with its place, so that one knows where to turn. "visitor/name" is what
 * some visitor in sight has to offer.
 */
export function findInPark([kind, ...rest]: string[]): Place | null {
  if (!VornPark.me) return null;
  if (kind === 'visitor') return findOnVisitors(rest);
  const index = kind === 'gate' ? 0 : Number(rest.shift());
  const building = buildingAt(kind, index);
  if (!building) return null;
  const page = pageOf(building);
  if (!page) return farAway(building);
  const object = descend(page, rest.length ? rest : doors.get(kind)!);
  return object ? placeOf(object) : null;
}

function findOnVisitors(names: string[]): Place | null {
  const visitors = VornPark.me.customerNode.sprite.asCom!.children;
  const places = visitors.flatMap((visitor) => descend(visitor, names) ?? []).map(placeOf);
  return places.find(({ touchable }) => touchable) ?? null;
}

function buildingAt(kind: string, index: number): Building | null {
  let found: Building | null = null;
  VornPark.me.traverseBuilding((building) => {
    if (doors.has(kind) && BuildingType[kind as 'gate'] === building.type && building.typeIndex === index)
      found = building;
  });
  return found;
}

function pageOf(building: Building): GObject | null {
  let page: GObject | null = null;
  VornPark.me.scene.traverseComponents(BuildingScene, (scene) => {
    if (scene.building === building) page = scene.node.sprite;
  });
  return page;
}

function farAway({ x, y, width, height }: Building): Place {
  const { scene } = VornPark.me;
  const box = new Rectangle(scene.scene2stageX(x), scene.scene2stageY(y), width, height);
  return { ...toPage(box), visible: false, touchable: false, text: '' };
}
