import { type Box, boxOf, type Doll, type DollSlot } from '../art/draw/doll';
import { drawColours, drawGlow, drawInk, glowReach, type Part } from '../art/draw/parts';
import type { Picture } from '../format/picture';
import type { ActionDef, RigSource, SkinDef, SlotDef } from '../format/rig';

/** How far a face's lines may reach beyond the outline that stands for them. */
const faceMargin = 5;

type Drawing = (parts: readonly Part[], line: number) => string;

/** Collects the frames of one rig. */
class Frames {
  readonly pictures: Picture[] = [];
  private rig: string;
  private line: number;

  constructor(rig: string, line: number) {
    this.rig = rig;
    this.line = line;
  }

  add(name: string, parts: readonly Part[], margin: number, draw: Drawing): SkinDef {
    const box = wholeUnits(boxOf(parts, margin));
    const picture: Picture = {
      name: `${this.rig}/${name}`,
      width: box.width,
      height: box.height,
      draw: () => `<g transform="translate(${-box.x} ${-box.y})">${draw(parts, this.line)}</g>`,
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

const single = (name: string, bone: string, skin: SkinDef): SlotDef => ({
  name,
  bone,
  skin: 'on',
  skins: { on: skin },
});

/** The ink, and the light around it, of everything in a group, one sprite a bone. */
function inkSlots(doll: Doll, group: string, frames: Frames): SlotDef[] {
  const byBone = new Map<string, Part[]>();
  for (const slot of doll.slots.filter((one) => one.group === group)) {
    const parts = (slot.skin === null ? [] : slot.skins[slot.skin]).filter((part) => !part.bare);
    if (parts.length > 0) byBone.set(slot.bone, [...(byBone.get(slot.bone) ?? []), ...parts]);
  }
  const layer = (prefix: string, margin: number, draw: Drawing, wanted: (part: Part) => boolean) =>
    [...byBone].flatMap(([bone, parts]) => {
      const name = `${prefix}_${bone}`;
      const drawn = parts.filter(wanted);
      return drawn.length > 0 ? [single(name, bone, frames.add(name, drawn, margin, draw))] : [];
    });
  return [
    ...layer('glow', doll.line * glowReach, drawGlow, (part) => Boolean(part.glow)),
    ...layer('ink', doll.line, drawInk, () => true),
  ];
}

function colourSlot(doll: Doll, slot: DollSlot, frames: Frames): SlotDef {
  const skins = Object.entries(slot.skins)
    .filter(([, parts]) => parts.length > 0)
    .map(([skin, parts]) => {
      const name = skin === 'on' ? slot.name : `${slot.name}_${skin}`;
      const bare = parts.every((part) => part.bare);
      if (slot.group !== null) return [skin, frames.add(name, parts, bare ? faceMargin : 0.5, drawColours)];
      const glows = parts.some((part) => part.glow);
      const whole: Drawing = (own, line) => drawGlow(own, line) + drawInk(own, line) + drawColours(own, line);
      return [skin, frames.add(name, parts, doll.line * (glows ? glowReach : 1), whole)];
    });
  return { name: slot.name, bone: slot.bone, skin: slot.skin, skins: Object.fromEntries(skins) };
}

/** Cuts a doll into sprites: joints vanish because one layer of ink lies below a whole group. */
export function rigOf(name: string, atlas: string, doll: Doll, actions: readonly ActionDef[]): RigSource {
  const frames = new Frames(name, doll.line);
  const inked = new Set<string>();
  const slots = doll.slots.flatMap((slot) => {
    const { group } = slot;
    const ink = group === null || inked.has(group) ? [] : inkSlots(doll, group, frames);
    if (group !== null) inked.add(group);
    return [...ink, colourSlot(doll, slot, frames)];
  });
  return { name, atlas, bones: [...doll.bones], slots, actions: [...actions], pictures: frames.pictures };
}
