/** Nothing can be read or kept for now. The store has told so by itself. */
export class Unreachable extends Error {}
