/** A 3D object that screens take from a pool and hand back. */
export abstract class ResourceObject {
  /** Set from the moment it is handed back until the pool gives it to somebody else; kept by the pool. */
  _recycled = false;

  /** Lets go of all that it holds for its present use. */
  abstract _gabage(): void;

  /** The pool has no room for it: ends what it owns for good. */
  abstract _dispose(): void;
}
