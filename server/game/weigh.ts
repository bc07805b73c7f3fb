/** Twice what years of play leave. More would keep everybody else waiting while it is read. */
export const heaviest = 100_000;

/** The game's own values lie seven deep. What lies much deeper can't be written down again. */
const deepest = 100;

const [quote, backslash, comma, colon] = Buffer.from('"\\,:');
const [openList, openRecord, closeList, closeRecord] = Buffer.from('[{]}');

/**
 * How many values and names a text of JSON holds, before anybody reads it: on them it depends how long that takes, and little on
 * their length. Those that lie too deep count as endless.
 */
export function weigh(json: Buffer): number {
  let values = 1;
  let depth = 0;
  let isInText = false;
  for (let i = 0; i < json.length; i += 1) {
    const letter = json[i];
    if (isInText) {
      if (letter === backslash) i += 1;
      else if (letter === quote) isInText = false;
    } else if (letter === quote) isInText = true;
    else if (letter === comma || letter === colon) values += 1;
    else if (letter === openList || letter === openRecord) {
      values += 1;
      depth += 1;
      if (depth > deepest) return Number.POSITIVE_INFINITY;
    } else if (letter === closeList || letter === closeRecord) depth -= 1;
  }
  return values;
}
