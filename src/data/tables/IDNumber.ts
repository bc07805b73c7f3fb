/** A thing and how many of it. */
export class IDNumber {
  constructor(
    public id?: number,
    public num?: number,
  ) {}

  /** Reads "id,num"; a text without a comma changes nothing. */
  formString(text: string): void {
    const pieces = text.split(',');
    if (pieces.length < 2) return;
    this.id = Number.parseInt(pieces[0], 10);
    this.num = Number.parseInt(pieces[1], 10);
  }
}
