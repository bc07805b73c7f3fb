/** Whose keys sign a player's requests, by name; the oldest ends when there are too many. */
export type Logins = Record<string, unknown>;

const atMost = 3;

/** Lets another login play, and answers its name. */
export function addLogin(logins: Logins): string {
  const names = Object.keys(logins).map(Number);
  const name = String(Math.max(0, ...names) + 1);
  logins[name] = null;
  for (const old of names.sort((a, b) => a - b).slice(0, 1 - atMost)) delete logins[old];
  return name;
}
