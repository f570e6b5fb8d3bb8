import "katex/dist/katex.min.css";
import { renderToString } from "katex";

/** TeX as markup. The text comes from strangers: it may neither load nor link anything. */
export const typesetMath = (source: string): string =>
  renderToString(source, {
    displayMode: true,
    throwOnError: false,
    errorColor: "var(--accent-danger)",
    trust: false,
    strict: false,
    output: "html",
  });
