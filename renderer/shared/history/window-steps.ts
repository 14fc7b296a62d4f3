export interface Arrival {
  /** The address took the place of the former one. */
  isReplaced: boolean;
  /** The number of the navigation that this one comes back to. */
  restored?: number | undefined;
}

/**
 * The window's own history, which tells nobody what lies in it. Whoever has gone back to the first page has been on
 * others, too, but one more step back would lead out of the client.
 */
export class WindowSteps {
  private readonly addresses: string[];
  private place = 0;
  /** By the number of the navigation, which the router notes at each step. */
  private readonly places = new Map<number, number>();

  constructor(address: string) {
    this.addresses = [address];
  }

  /** Where one step back leads. */
  before(): string | undefined {
    return this.addresses[this.place - 1];
  }

  arrive(navigation: number, address: string, { isReplaced, restored }: Arrival): void {
    const known = restored === undefined ? undefined : this.places.get(restored);
    if (known !== undefined) this.place = known;
    // The router leaves out a step to the same address
    else if (!isReplaced && address !== this.addresses[this.place]) this.place++;
    this.addresses[this.place] = address;
    this.places.set(navigation, this.place);
  }
}
