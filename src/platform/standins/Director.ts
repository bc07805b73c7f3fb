/** What happens at a host, and how it may end: first as most players would have it. */
export const matters = {
  login: ['ok', 'failed'],
  video: ['watched', 'closed', 'none'],
  share: ['sent', 'back', 'cancelled'],
  confirm: ['yes', 'no'],
} as const;

export type Matter = keyof typeof matters;
export type EndOf<M extends Matter> = (typeof matters)[M][number];

/** Who decides how things end: a panel beside the game, or a test. */
export interface Director {
  decide<M extends Matter>(matter: M, about: string, done: (end: EndOf<M>) => void): void;
}

/** Ends everything at once, as a test wants it. */
export class Script implements Director {
  /** What was asked, with what it was about. */
  readonly asked: string[] = [];

  constructor(readonly ends: { [M in Matter]?: EndOf<M> } = {}) {}

  decide<M extends Matter>(matter: M, about: string, done: (end: EndOf<M>) => void): void {
    this.asked.push(`${matter}: ${about}`);
    done(this.ends[matter] ?? matters[matter][0]);
  }
}
