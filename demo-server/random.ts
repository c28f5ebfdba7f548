/** Chance that repeats itself: the same name gives the same row of numbers at every start. */
export class Random {
  private state = 2_166_136_261;

  constructor(name: string) {
    for (const letter of name) this.state = Math.imul(this.state ^ letter.charCodeAt(0), 16_777_619);
  }

  next(): number {
    this.state = (this.state + 0x6d2b79f5) | 0;
    let value = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state);
    value = (value + Math.imul(value ^ (value >>> 7), 61 | value)) ^ value;
    return ((value ^ (value >>> 14)) >>> 0) / 4_294_967_296;
  }

  /** A whole number from `low` to `high`, both included. */
  int = (low: number, high: number) => low + Math.floor(this.next() * (high - low + 1));
  chance = (share: number) => this.next() < share;
  pick = <T>(list: readonly T[]): T => list[this.int(0, list.length - 1)]!;

  some<T>(list: readonly T[], count: number): T[] {
    const left = [...list];
    return Array.from({ length: Math.min(count, left.length) }, () => left.splice(this.int(0, left.length - 1), 1)[0]!);
  }
}
