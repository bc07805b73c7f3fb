/** Kinds of places on a road. A movement mask only acts through `Stop`. */
export const CustomerRoadNodeFlag = {
  None: 0,
  /** An ordinary node. */
  Apex: 1,
  /** Where visitors appear and leave. */
  Entry: 2,
  End: 4,
  /** Head of the queue before the closed gate. */
  Jam: 8,
  NoJam: 7,
  NoStop: 15,
  /** A place to stand and watch; results carry it, nodes never do. */
  Stop: 256,
  All: 65535,
} as const;

/** A point of a road, and the record in which whoever walks there keeps its place. */
export class CustomerRoadNode {
  x = 0;
  y = 0;

  /** `u` is the way along the road, `v` the distance to its middle line. */
  constructor(
    public u = 0,
    public v = 0,
    public flag = 0,
  ) {}

  copyTo(dest: CustomerRoadNode): void {
    dest.x = this.x;
    dest.y = this.y;
    dest.u = this.u;
    dest.v = this.v;
    dest.flag = this.flag;
  }
}
