/** Why a request isn't answered. The code goes to the game, which shows it or acts on it. */
export class Refusal extends Error {
  constructor(readonly code: string) {
    super(code);
  }
}
