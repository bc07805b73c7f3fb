import { type Box, boxOf, type Doll, type DollSlot } from '../art/draw/doll';
import { drawColours, drawGlow, drawInk, glowReach, type Part } from '../art/draw/parts';
import type { Picture } from '../format/picture';
import type { ActionDef, RigSource, SkinDef, SlotDef } from '../format/rig';

/** How far a face's lines may reach beyond the outline that stands for them. */
const faceMargin = 5;
/** A soft inner line lies half outside the part, for three quarters of a line's width. */
const marginOf = (parts: readonly Part[], line: number) => {
  if (parts.every((part) => part.bare)) return faceMargin;
  return parts.some((part) => part.soft) ? line * 0.75 + 0.5 : 0.5;
};

type Drawing = (parts: readonly Part[], line: number) => string;

/** Collects the frames of one rig. */
class Frames {
  readonly pictures: Picture[] = [];
  private _rig: string;
  private _line: number;

  constructor(rig: string, line: number) {
    this._rig = rig;
    this._line = line;
  }

  add(name: string, parts: readonly Part[], margin: number, draw: Drawing): SkinDef {
    // Curves swing out beyond their points; the atlas leaves out what stays empty.
    const box = wholeUnits(boxOf(parts, margin + 3));
    const picture: Picture = {
      name: `${this._rig}/${name}`,
      width: box.width,
      height: box.height,
      density: 2,
      draw: () => `<g transform="translate(${-box.x} ${-box.y})">${draw(parts, this._line)}</g>`,
    };
    this.pictures.push(picture);
    return { frame: picture.name, x: box.x, y: box.y };
  }
}

/** Frames begin and end on whole units, so that no edge is blurred. */
function wholeUnits({ x, y, width, height }: Box): Box {
  const left = Math.floor(x);
  const top = Math.floor(y);
  return { x: left, y: top, width: Math.ceil(x + width) - left, height: Math.ceil(y + height) - top };
}

/** The parts of a slot under a skin; slots that don't know it go on showing their first one. */
const partsUnder = (slot: DollSlot, skin: string): readonly Part[] =>
  slot.skins[skin] ?? (slot.skin === null ? [] : slot.skins[slot.skin]);

/** One sprite a bone of the wanted parts of all slots, with the skins that these slots have. */
function layer(
  prefix: string,
  slots: readonly DollSlot[],
  wanted: (part: Part) => boolean,
  frame: (name: string, parts: readonly Part[]) => SkinDef,
): SlotDef[] {
  const members = slots.filter((slot) => Object.values(slot.skins).flat().some(wanted) && slot.skin !== null);
  return [...new Set(members.map((slot) => slot.bone))].map((bone) => {
    const own = members.filter((slot) => slot.bone === bone);
    const names = [...new Set(own.flatMap((slot) => Object.keys(slot.skins)))];
    const name = `${prefix}_${bone}`;
    const skins = names.map((skin) => {
      const parts = own.flatMap((slot) => partsUnder(slot, skin)).filter(wanted);
      return [skin, frame(names.length > 1 ? `${name}_${skin}` : name, parts)];
    });
    return { name, bone, skin: own[0].skin, skins: Object.fromEntries(skins) };
  });
}

function colourSlot(doll: Doll, slot: DollSlot, frames: Frames): SlotDef {
  const skins = Object.entries(slot.skins)
    .filter(([, parts]) => parts.length > 0)
    .map(([skin, parts]) => {
      const name = skin === 'on' ? slot.name : `${slot.name}_${skin}`;
      if (slot.group !== null) return [skin, frames.add(name, parts, marginOf(parts, doll.line), drawColours)];
      const whole: Drawing = (own, line) => drawInk(own, line) + drawColours(own, line);
      return [skin, frames.add(name, parts, doll.line, whole)];
    });
  const first = slot.skin !== null && slot.skins[slot.skin].length > 0 ? slot.skin : null;
  return { name: slot.name, bone: slot.bone, skin: first, skins: Object.fromEntries(skins) };
}

/** Cuts a doll into sprites: all light first, then group by group one layer of ink below the colours, so that joints vanish. */
export function rigOf(name: string, atlas: string, doll: Doll, actions: readonly ActionDef[]): RigSource {
  const frames = new Frames(name, doll.line);
  const glowFrame = (bone: string, parts: readonly Part[]) => frames.add(bone, parts, doll.line * glowReach, drawGlow);
  const inkFrame = (bone: string, parts: readonly Part[]) => frames.add(bone, parts, doll.line, drawInk);
  const inked = new Set<string | null>([null]);
  const slots = doll.slots.flatMap((slot) => {
    const { group } = slot;
    const first = !inked.has(group);
    inked.add(group);
    const members = first ? doll.slots.filter((one) => one.group === group) : [];
    return [...layer('ink', members, (part) => !part.bare, inkFrame), colourSlot(doll, slot, frames)];
  });
  const glows = layer('glow', doll.slots, (part) => Boolean(part.glow), glowFrame);
  return {
    name,
    atlas,
    bones: [...doll.bones],
    slots: [...glows, ...slots],
    actions: [...actions],
    pictures: frames.pictures,
  };
}
