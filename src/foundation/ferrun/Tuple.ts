/** Two values that belong together. */
export class Tuple2<A, B> {
  constructor(
    public value1: A,
    public value2: B,
  ) {}

  /**
   * Overwrites both fields in place, so everyone who holds this tuple sees the new pair.
   */
  set(value1: A, value2: B): void {
    this.value1 = value1;
    this.value2 = value2;
  }
}

/**
 * Stands apart from Tuple2: its `set` needs a third argument, so the type checker refuses a Tuple3
 * where a Tuple2 is expected.
 */
export class Tuple3<A, B, C> {
  constructor(
    public value1: A,
    public value2: B,
    public value3: C,
  ) {}

  set(value1: A, value2: B, value3: C): void {
    this.value1 = value1;
    this.value2 = value2;
    this.value3 = value3;
  }
}

export class Tuple4<A, B, C, D> {
  constructor(
    public value1: A,
    public value2: B,
    public value3: C,
    public value4: D,
  ) {}

  /**
   * Takes all four values at once; to change one alone, assign its field.
   */
  set(value1: A, value2: B, value3: C, value4: D): void {
    this.value1 = value1;
    this.value2 = value2;
    this.value3 = value3;
    this.value4 = value4;
  }
}

export class Tuple5<A, B, C, D, E> {
  constructor(
    public value1: A,
    public value2: B,
    public value3: C,
    public value4: D,
    public value5: E,
  ) {}

  set(value1: A, value2: B, value3: C, value4: D, value5: E): void {
    this.value1 = value1;
    this.value2 = value2;
    this.value3 = value3;
    this.value4 = value4;
    this.value5 = value5;
  }
}
