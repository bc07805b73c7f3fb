import { Euler, Matrix4, type Object3D, Quaternion, Vector3 } from 'three';

const degrees = 180 / Math.PI;
const matrix = new Matrix4();
const turn = new Quaternion();
const place = new Vector3();
const size = new Vector3();
const angles = new Euler();
const parentTurn = new Quaternion();

/**
 * Place, rotation and scale of a 3D node, in its parent's space (`local…`) and in the scene's. Angles are degrees about x, y
 * and z. A setter keeps the very object that it is given, and the getter answers that object, brought up to date; whoever
 * replaces it may use the old one again.
 */
export class Transform3D {
  private _localPosition = new Vector3();
  private _localRotation = new Quaternion();
  private _localScale = new Vector3(1, 1, 1);
  private _localEuler = new Vector3();
  private _localMatrix = new Matrix4();
  private _position = new Vector3();
  private _rotation = new Quaternion();
  private _euler = new Vector3();
  private _worldMatrix = new Matrix4();

  constructor(private readonly _object: Object3D) {}

  get localPosition(): Vector3 {
    return this._localPosition.copy(this._object.position);
  }

  set localPosition(position: Vector3) {
    this._object.position.copy(position);
    this._localPosition = position;
  }

  get localRotation(): Quaternion {
    return this._localRotation.copy(this._object.quaternion);
  }

  set localRotation(rotation: Quaternion) {
    this._object.quaternion.copy(rotation);
    this._localRotation = rotation;
  }

  get localScale(): Vector3 {
    return this._localScale.copy(this._object.scale);
  }

  set localScale(scale: Vector3) {
    this._object.scale.copy(scale);
    this._localScale = scale;
  }

  get localEuler(): Vector3 {
    return toDegrees(this._object.quaternion, this._localEuler);
  }

  set localEuler(euler: Vector3) {
    fromDegrees(euler, this._object.quaternion);
    this._localEuler = euler;
  }

  get localMatrix(): Matrix4 {
    return this._localMatrix.compose(this._object.position, this._object.quaternion, this._object.scale);
  }

  set localMatrix(local: Matrix4) {
    local.decompose(this._object.position, this._object.quaternion, this._object.scale);
    this._localMatrix = local;
  }

  get position(): Vector3 {
    return this._position.setFromMatrixPosition(this._world());
  }

  set position(position: Vector3) {
    this._object.position.copy(position).applyMatrix4(this._fromScene());
    this._position = position;
  }

  get rotation(): Quaternion {
    this._world().decompose(place, this._rotation, size);
    return this._rotation;
  }

  set rotation(rotation: Quaternion) {
    this._turnInScene(rotation);
    this._rotation = rotation;
  }

  get euler(): Vector3 {
    this._world().decompose(place, turn, size);
    return toDegrees(turn, this._euler);
  }

  set euler(euler: Vector3) {
    this._turnInScene(fromDegrees(euler, turn));
    this._euler = euler;
  }

  get worldMatrix(): Matrix4 {
    return this._worldMatrix.copy(this._world());
  }

  set worldMatrix(world: Matrix4) {
    this._fromScene().multiply(world).decompose(this._object.position, this._object.quaternion, this._object.scale);
    this._worldMatrix = world;
  }

  private _world(): Matrix4 {
    this._object.updateWorldMatrix(true, false);
    return this._object.matrixWorld;
  }

  /** From the scene's space to that of the parent; valid until the next call. */
  private _fromScene(): Matrix4 {
    const parent = this._object.parent;
    parent?.updateWorldMatrix(true, false);
    return parent ? matrix.copy(parent.matrixWorld).invert() : matrix.identity();
  }

  private _turnInScene(rotation: Quaternion): void {
    const parent = this._object.parent;
    this._object.quaternion.copy(rotation);
    if (parent) this._object.quaternion.premultiply(parent.getWorldQuaternion(parentTurn).invert());
  }
}

function toDegrees(rotation: Quaternion, out: Vector3): Vector3 {
  angles.setFromQuaternion(rotation);
  return out.set(angles.x, angles.y, angles.z).multiplyScalar(degrees);
}

function fromDegrees({ x, y, z }: Vector3, out: Quaternion): Quaternion {
  return out.setFromEuler(angles.set(x / degrees, y / degrees, z / degrees));
}
