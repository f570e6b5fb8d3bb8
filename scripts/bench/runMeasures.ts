// Runs the measures of one built file in a separate process, so that files don't affect each other.
import type { Measure } from "./Measure.ts";

console.info = () => {}; // the client's log would bury the figures

const { measures } = (await import(process.argv[2]!)) as { measures: Measure[] };
let missed = 0;
for (const { name, baseline, goal, run } of measures.filter(({ name }) => name.includes(process.argv[3] ?? ""))) {
  const taken = await run();
  const ratio = taken.measured / taken.baseline;
  const isMet = ratio <= goal;
  if (!isMet) missed++;
  console.log(
    `${isMet ? "✓" : "✗"} ${ratio.toFixed(2)} × ${baseline}, goal ${goal} ×: ${name} (${taken.measured.toPrecision(3)} to ${taken.baseline.toPrecision(3)})`,
  );
}
process.exit(missed ? 1 : 0);
