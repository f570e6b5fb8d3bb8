export interface ExponentialBackoffOptions {
  /** Milliseconds. The first delay, and the lower limit for later ones. */
  minDelay: number;
  maxDelay: number;
  factor?: number;
  /** Spreads the delays, so that many clients don't return in the same instant. */
  jitter?: boolean | null;
  jitterFactor?: number;
}

/** Computes the growing delays between repeated attempts. */
export class ExponentialBackoff {
  private attempts = 0;
  private readonly minDelay: number;
  private readonly maxDelay: number;
  private readonly factor: number;
  private readonly jitterFactor: number;

  constructor({ minDelay, maxDelay, factor = 2, jitter, jitterFactor = 0.25 }: ExponentialBackoffOptions) {
    if (minDelay <= 0) throw new Error("minDelay must be greater than 0");
    if (maxDelay < minDelay) throw new Error("maxDelay must be greater than or equal to minDelay");
    if (factor <= 1) throw new Error("factor must be greater than 1");
    if (jitterFactor < 0 || jitterFactor > 1) throw new Error("jitterFactor must be between 0 and 1");
    this.minDelay = minDelay;
    this.maxDelay = maxDelay;
    this.factor = factor;
    this.jitterFactor = (jitter ?? true) ? jitterFactor : 0;
  }

  static create(minDelay: number, maxDelay: number): ExponentialBackoff {
    return new ExponentialBackoff({ minDelay, maxDelay });
  }

  /** Counts one more attempt, and returns how many milliseconds to wait before it. */
  next(): number {
    this.attempts++;
    const base = Math.min(this.minDelay * this.factor ** (this.attempts - 1), this.maxDelay);
    const offset = base * this.jitterFactor * (Math.random() * 2 - 1);
    return Math.min(Math.max(base + offset, this.minDelay), this.maxDelay);
  }

  reset(): void {
    this.attempts = 0;
  }
}
