import { _Math } from '../../foundation/_Math';
import { Rect } from '../../foundation/Rect';
import { Beat, type Place } from './Beat';

/** Height of a face with what grows and sits on it. */
const face = 100;
/** Half the width of the nest's opening. */
const nestReach = 20;
/** The buttons of the home screen hang above the sign: who is taller would have its head behind them. */
const headroom = 260;
/** Within this distance two are rather close. */
const elbowRoom = 240;
/** So many places are drawn for each vorn, which takes the best; and so often, since the others move, too. */
const drawn = 8;
const rounds = 4;
/** Who then still hides more than this, or is hidden, looks on for a better place, up to so many rounds in all. */
const bearable = 0.6;
const mostRounds = 16;
/** Nobody gets up for a little more sight: a part of a face. */
const worthMoving = 0.2;
/** For a stroll it may be hidden a little more, for a while. */
const worthStrolling = 0.3;
/** The ledge is for those who find no good place in the field. */
const cornered = 0.1;
/** Each strolls so far to either side at least. */
const stride = 30;

/** Where the feet of a vorn may go: a field beside the sign, and a ledge above it. */
interface Room {
  field: Rect;
  ledge: Rect;
}

/** Gives each vorn of a habitat a beat of its own, as for a class photo: every face is seen, so whoever is tall stands behind. */
export class Meadow {
  /** Its opening is like a face, too: somebody may look out, and wants to be touched. */
  private readonly _nest = new Beat(nestReach, face, face);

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

  arrange(beats: readonly Beat[]): void {
    const tallFirst = beats.filter(({ isChosen }) => !isChosen).sort((a, b) => b.tall - a.tall);
    const isWell = (beat: Beat) => this._lostAt(beat.place!, beat, this._othersOf(beat, beats), bearable) < bearable;
    for (let round = 0; round < mostRounds; round += 1) {
      for (const beat of tallFirst) if (round < rounds || !isWell(beat)) this._improve(beat, beats);
    }
    for (const beat of beats) this._bound(beat, beats);
  }

  private _improve(beat: Beat, beats: readonly Beat[]): void {
    const others = this._othersOf(beat, beats);
    const room = this.roomFor(beat);
    const priceOf = ({ x }: Place) => (x < room.field.x ? cornered : 0);
    let least = beat.place ? this._lostAt(beat.place, beat, others) + priceOf(beat.place) : Number.POSITIVE_INFINITY;
    if (beat.walker) least -= worthMoving;
    for (let i = 0; i < drawn; i += 1) {
      const place = drawPlace(room, beat);
      const lost = this._lostAt(place, beat, others, least) + priceOf(place);
      if (lost >= least) continue;
      least = lost;
      beat.place = place;
    }
  }

  /**
   * To the sides it strolls as far as that hides hardly anybody. Steps to the front and back soon hide somebody: the more they are,
   * the fewer.
   */
  private _bound(beat: Beat, beats: readonly Beat[]): void {
    const others = this._othersOf(beat, beats);
    const { x, y } = beat.place!;
    const { left, right, top, bottom } = partAt(this.roomFor(beat), x);
    const most = this._lostAt({ x, y }, beat, others) + worthStrolling;
    const endOf = (step: number) => {
      let end = x + step;
      while (end > left && end < right && this._lostAt({ x: end + step, y }, beat, others) <= most) end += step;
      return _Math.clamp(left, right, end);
    };
    const [from, to] = [endOf(-stride), endOf(stride)];
    const deep = this._field.height / beats.length ** 1.5;
    const [back, front] = [_Math.clamp(top, bottom, y - deep), _Math.clamp(top, bottom, y + deep)];
    beat.vornZone.setTo(from, back, to - from, front - back);
  }

  private _othersOf(beat: Beat, beats: readonly Beat[]): Beat[] {
    return [this._nest, ...beats.filter((one) => one !== beat && one.place)];
  }

  /** How much of all faces is lost to sight when a vorn stands there. Nobody wants to know it exactly beyond `most`. */
  private _lostAt(place: Place, beat: Beat, others: readonly Beat[], most = Number.POSITIVE_INFINITY): number {
    let sum = 0;
    for (const other of others) {
      const there = other.place!;
      const isBehind = beat.isSought === other.isSought ? place.y < there.y : other.isSought;
      const [one, at, front, before] = isBehind ? [beat, place, other, there] : [other, there, beat, place];
      sum += hidden(one, at, front, before);
      // Nobody has to keep away from the nest.
      if (other !== this._nest) sum += crowded(one, at, front, before);
      if (sum >= most) break;
    }
    return sum;
  }
}

const partAt = ({ field, ledge }: Room, x: number) => (x < field.x ? ledge : field);

/** Whoever is on the page keeps to its part: on the way to the other it would pass behind the sign. */
function drawPlace(room: Room, { walker, tall }: Beat): Place {
  const own = walker && partAt(room, walker.localX);
  const { left } = own ?? (tall > headroom ? room.field : room.ledge);
  const x = _Math.random_range(left, own ? own.right : room.field.right);
  const { top, bottom } = own ?? partAt(room, x);
  return { x, y: _Math.random_range(top, bottom) };
}

/** How much of a face is behind another vorn, wherever both look: that of a grown one counts more. */
function hidden(one: Beat, at: Place, front: Beat, before: Place): number {
  const beside = Math.max(0, 1 - Math.abs(at.x - before.x) / (one.reach + front.reach));
  const top = at.y - one.tall;
  // Who is sought stands before others even where its feet are above their faces.
  const below = Math.max(0, Math.min(top + face - (before.y - front.cover), before.y - top) / face);
  const weight = Math.max(1, (one.tall / face) ** 2);
  return weight * beside * below;
}

/** A little is lost, too, where two stand close, or a tall one before a smaller one. */
function crowded(one: Beat, at: Place, front: Beat, before: Place): number {
  const close = Math.max(0, 1 - Math.hypot(at.x - before.x, at.y - before.y) / elbowRoom);
  const taller = Math.max(0, (front.cover - one.tall) / face);
  return 0.15 * close + 0.2 * taller;
}
