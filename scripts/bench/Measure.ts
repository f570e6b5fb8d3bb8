import { setFlagsFromString } from "node:v8";
import { runInNewContext } from "node:vm";

export interface Measure {
  name: string;
  /** What the figure is compared with, as in "JSON.parse of the same events". */
  baseline: string;
  /** The highest allowed ratio of the figure to the baseline. */
  goal: number;
  run: () => Promise<Result>;
}

/** A measured figure and its baseline, in the same unit. */
export interface Result {
  measured: number;
  baseline: number;
}

/** Runs both functions in turns, so that other load affects them alike, and returns the median time of each. */
export function takeTurns(runs: number, measured: (run: number) => void, baseline: (run: number) => void): Result {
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
  return { measured: getMedian(times.measured), baseline: getMedian(times.baseline) };
}

/** Returns the heap bytes that the result of `fill` retains. */
export function measureMemory(fill: () => unknown): number {
  setFlagsFromString("--expose-gc");
  const collect: () => void = runInNewContext("gc");
  collect();
  const before = process.memoryUsage().heapUsed;
  const kept = fill();
  collect();
  const after = process.memoryUsage().heapUsed;
  // Reading `kept` here prevents an earlier garbage collection of it.
  return kept === undefined ? 0 : after - before;
}

export const getMedian = (values: readonly number[]): number => values.toSorted((a, b) => a - b)[values.length >> 1]!;
