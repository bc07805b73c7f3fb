import { format_string } from '../foundation/text';

/** Names of files, and back from each to the first one. */
export class Names {
  readonly to = new Map<string, string>();
  readonly from = new Map<string, string>();

  set(name: string, other: string): void {
    this.to.set(name, other);
    this.from.set(other, name);
  }

  /** Takes over what another list says; where both name a file, the other one holds. */
  add(other: Names): this {
    for (const [name, path] of other.to) this.to.set(name, path);
    for (const [path, name] of other.from) this.from.set(path, name);
    return this;
  }
}

// A regular expression would need Unicode's tables, which some phones' engines come without.
const isControl = (character: string) => character < ' ' || (character >= '\x7f' && character < '\xa0');

/** Only what lies below the folder of the resources: lists come from outside, and their paths become addresses. */
export function isInside(path: string): boolean {
  return (
    !/^\/|^[a-z][a-z\d+.-]*:|\\/i.test(path) &&
    !Array.from(path).some(isControl) &&
    !path.split(/[/?#]/).some((part) => /^(\.|%2e){2}$/i.test(part))
  );
}

/** The files that came with the program. Their names there have no "res/" before them. */
export function parsePackagedList(text: string): Names {
  const [head, ...lines] = text.split('\n');
  const names = new Names();
  if (!head.startsWith('MLIST')) {
    console.error(`local_cdn.zip head invalid: ${head}`);
    return names;
  }
  for (const line of lines.map((line) => line.trim())) if (line) names.set(line, `res/${line}`);
  return names;
}

/** Which version of each file is the present one; an error is a text. */
export function parseVersionList(name: string, text: string): Names | string {
  const [head, ...lines] = text.split('\n');
  const [kind, , listName] = head.split(' ');
  if (listName === undefined) return '[verlist] header invalid';
  if (kind !== 'MVER') return `[verlist] header flat invalid: ${kind}`;
  if (listName !== name) return format_string('[verlist] md5 invalid: {0} != {1}', listName, name);

  const names = new Names();
  for (const [index, line] of lines.entries()) {
    if (!line) continue;
    const colon = line.indexOf(':');
    const path = line.slice(0, colon).trim();
    const versioned = line.slice(colon + 1).trim();
    if (colon < 0 || !path || !versioned || !isInside(path) || !isInside(versioned)) {
      return format_string('[verlist] content error at line {0}\n{1}', index + 2, line);
    }
    if (names.to.has(path)) return format_string('[verlist] file duplicated: {0} line({1})', path, index + 2);
    names.set(path, versioned);
  }
  return names;
}
