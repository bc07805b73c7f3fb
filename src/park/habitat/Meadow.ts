import { _Math } from '../../foundation/_Math';
import { Rect } from '../../foundation/Rect';
import { Beat, type Place } from './Beat';

/** Height of a face with what grows and sits on it. */
const face = 100;
/** Half the width of the nest's opening. */
const nestReach = 20;
/** Within this distance two are rather close. */
const elbowRoom = 240;
/** So many places are drawn for each vorn, which takes the best; and so often, since the others move, too. */
const drawn = 16;
const rounds = 8;
/** Nobody gets up for a little more sight: a part of a face. */
const worthMoving = 0.2;

/** Where the feet of a vorn may go: a field beside the sign, and a ledge above it. */
interface Room {
  field: Rect;
  ledge: Rect;
}

/** Gives each vorn of a habitat a beat of its own, as for a class photo: every face is seen, so whoever is tall stands behind. */
export class Meadow {
  /** Its opening is like a face, too: somebody may look out, and wants to be touched. */
  private readonly _nest = new Beat(nestReach, face);

  constructor(
    private readonly _field: Rect,
    private readonly _ledge: Rect,
    nest: Place,
  ) {
    this._nest.place = nest;
  }

  /** There its face is neither behind the sign nor off the page, wherever it looks. */
  roomFor({ reach }: Beat): Room {
    const { x, y, width, height } = this._field;
    const field = new Rect(x + reach, y, width - 2 * reach, height);
    const left = Math.min(this._ledge.x + reach, field.x);
    return { field, ledge: new Rect(left, this._ledge.y, field.x - left, this._ledge.height) };
  }

  /** The fewer they are, the farther each may stroll. Steps to the front and back soon hide somebody. */
  arrange(beats: readonly Beat[]): void {
    const tallFirst = beats.filter(({ isChosen }) => !isChosen).sort((a, b) => b.tall - a.tall);
    for (let round = 0; round < rounds; round += 1) for (const beat of tallFirst) this._improve(beat, beats);
    const across = this._field.width / beats.length;
    const deep = this._field.height / beats.length ** 1.5;
    for (const beat of beats) beat.spread(across, deep, partAt(this.roomFor(beat), beat.place!.x));
  }

  private _improve(beat: Beat, beats: readonly Beat[]): void {
    const others = [this._nest, ...beats.filter((one) => one !== beat && one.place)];
    const room = this.roomFor(beat);
    let least = beat.place ? lostAt(beat.place, beat, others) : Number.POSITIVE_INFINITY;
    if (beat.walker) least -= worthMoving;
    for (let i = 0; i < drawn; i += 1) {
      const place = drawPlace(room, beat);
      const lost = lostAt(place, beat, others);
      if (lost >= least) continue;
      least = lost;
      beat.place = place;
    }
  }
}

const partAt = ({ field, ledge }: Room, x: number) => (x < field.x ? ledge : field);

/** Whoever is on the page keeps to its part: on the way to the other it would pass behind the sign. */
function drawPlace(room: Room, { walker }: Beat): Place {
  const own = walker && partAt(room, walker.localX);
  const x = _Math.random_range(own ? own.left : room.ledge.left, own ? own.right : room.field.right);
  const { top, bottom } = own ?? partAt(room, x);
  return { x, y: _Math.random_range(top, bottom) };
}

/** How much of all faces is lost to sight when a vorn stands there. */
function lostAt(place: Place, beat: Beat, others: readonly Beat[]): number {
  return others.reduce((sum, other) => {
    const there = other.place!;
    return sum + (place.y < there.y ? hidden(beat, place, other, there) : hidden(other, there, beat, place));
  }, 0);
}

/**
 * How much of a face is behind another vorn, wherever both look: that of a grown one counts more. And a little for standing close,
 * or before a smaller one.
 */
function hidden(one: Beat, at: Place, front: Beat, before: Place): number {
  const beside = Math.max(0, 1 - Math.abs(at.x - before.x) / (one.reach + front.reach));
  const below = Math.max(0, (at.y - one.tall + face - (before.y - front.tall)) / face);
  const close = Math.max(0, 1 - Math.hypot(at.x - before.x, at.y - before.y) / elbowRoom);
  const taller = Math.max(0, (front.tall - one.tall) / face);
  const weight = (one.tall / face) ** 2;
  return weight * beside * below + 0.15 * close + 0.2 * taller;
}
