import { Matrix4, Quaternion, Vector3 } from 'three';

// Values that change every frame are used again instead of made anew. Whoever fetches one gives it back at most once.

export class Vec3Pool {
  private static readonly s_pool: Vector3[] = [];

  static fetch(x?: number, y?: number, z?: number): Vector3 {
    return Vec3Pool.fetchWild().set(x || 0, y || 0, z || 0);
  }

  /** Holds whatever it held before. */
  static fetchWild(): Vector3 {
    return Vec3Pool.s_pool.pop() ?? new Vector3();
  }

  static fetchZero(): Vector3 {
    return Vec3Pool.fetchWild().set(0, 0, 0);
  }

  static fetchOne(): Vector3 {
    return Vec3Pool.fetchWild().set(1, 1, 1);
  }

  static gabage(v: Vector3 | null | undefined): null {
    if (v) Vec3Pool.s_pool.push(v);
    return null;
  }
}

export class MatrixPool {
  private static readonly s_pool: Matrix4[] = [];

  static fetchIdentity(): Matrix4 {
    return MatrixPool.fetchWild().identity();
  }

  /** Holds whatever it held before. */
  static fetchWild(): Matrix4 {
    return MatrixPool.s_pool.pop() ?? new Matrix4();
  }

  static gabage(mat: Matrix4 | null | undefined): null {
    if (mat) MatrixPool.s_pool.push(mat);
    return null;
  }
}

export class QuaternionPool {
  private static readonly s_pool: Quaternion[] = [];

  static fetchIdentity(): Quaternion {
    return QuaternionPool.fetchWild().identity();
  }

  /** Holds whatever it held before. */
  static fetchWild(): Quaternion {
    return QuaternionPool.s_pool.pop() ?? new Quaternion();
  }

  static gabage(q: Quaternion | null | undefined): null {
    if (q) QuaternionPool.s_pool.push(q);
    return null;
  }
}
