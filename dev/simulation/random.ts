/** Random number generator. The same seed gives the same sequence. */
export class Random {
  constructor(private state: number) {}

  /** Returns a number from 0 up to 1, like `Math.random`. */
  next = (): number => {
    this.state = (this.state + 0x6d2b79f5) | 0
    let mixed = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }

  between = (least: number, most: number) => least + (most - least) * this.next()
  happens = (probability: number) => this.next() < probability
  pick = <Item>(items: readonly Item[]): Item | undefined =>
    items[Math.floor(this.next() * items.length)]
  id = () => Math.floor(this.next() * 2 ** 48).toString(36)
}
