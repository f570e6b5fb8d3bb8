import "katex/dist/katex.min.css";
import MathWorker from "@/workers/MathWorker?worker";
import { inMarkupWorker } from "./inMarkupWorker";

/** Returns the markup of a TeX formula, or null if it is too large or too slow to show. */
export const typesetMath = inMarkupWorker<string>(MathWorker);
