import { setFlagsFromString } from "node:v8";
import { runInNewContext } from "node:vm";

export interface Measure {
  name: string;
  /** What the figure is compared with, as in "JSON.parse of the same events". */
  baseline: string;
  /** At most so many times the baseline. */
  goal: number;
  run: () => Promise<Taken>;
}

/** Both in the same unit. */
export interface Taken {
  measured: number;
  baseline: number;
}

/** Runs both in turns, so that other load affects them alike, and takes the median of each. */
export function takeTurns(runs: number, measured: (run: number) => void, baseline: (run: number) => void): Taken {
  const times = { measured: [] as number[], baseline: [] as number[] };
  const take = (task: (run: number) => void, run: number) => {
    const start = performance.now();
    task(run);
    return performance.now() - start;
  };
  for (let run = 0; run < runs; run++) {
    times.baseline.push(take(baseline, run));
    times.measured.push(take(measured, run));
  }
  return { measured: takeMiddle(times.measured), baseline: takeMiddle(times.baseline) };
}

/** Heap bytes retained by the result of `fill`. */
export function measureMemory(fill: () => unknown): number {
  setFlagsFromString("--expose-gc");
  const collect: () => void = runInNewContext("gc");
  collect();
  const before = process.memoryUsage().heapUsed;
  const kept = fill();
  collect();
  const after = process.memoryUsage().heapUsed;
  // Read afterwards, so that it can't be thrown away before.
  return kept === undefined ? 0 : after - before;
}

export const takeMiddle = (values: readonly number[]): number => values.toSorted((a, b) => a - b)[values.length >> 1]!;
