import { useLingui } from "@lingui/react/macro";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { ClipboardIcon } from "@phosphor-icons/react/dist/csr/Clipboard";
import { useEffect, useState } from "react";
import { Logger } from "@/core/util/Logger";
import { classes } from "@/uikit/styles/classes";
import { afterPaint } from "@/uikit/util/afterPaint";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import styles from "./CodeBlockRenderer.module.css";
import type { CodeBlockNode } from "./parser/MarkdownNode";
import { renderMarkup } from "./renderMarkup";
import { useMathBudget } from "./useMathBudget";

const log = new Logger("CodeBlock");
const COPIED_MS = 2000;

/** A code block with a copy button. LaTeX is shown as a formula. */
export function CodeBlockRenderer({ node }: { node: CodeBlockNode }) {
  const { t } = useLingui();
  const [isCopied, setIsCopied] = useState(false);
  const isMath = /^(la)?tex$/i.test(node.language ?? "");
  const { markup: loaded, failure } = useMarkup(node, isMath);
  const hasRoom = useMathBudget(isMath && loaded ? loaded.length : 0);
  const markup = isMath && !hasRoom ? null : loaded;

  async function handleCopy() {
    if (!(await copyToClipboard(node.content))) return;
    setIsCopied(true);
    setTimeout(() => setIsCopied(false), COPIED_MS);
  }

  const label = isCopied ? t`Copied` : t`Copy code`;
  // The markup is safe: `renderMarkup` escapes the user's text.
  const content =
    markup === null
      ? { children: failure ? t`Error rendering LaTeX: ${failure}` : node.content }
      : { dangerouslySetInnerHTML: { __html: markup } };
  return (
    <div className={styles.block}>
      <button
        type="button"
        data-small
        className={classes(styles.copy, isCopied && styles.copied)}
        aria-label={label}
        title={label}
        onClick={() => void handleCopy()}
      >
        {isCopied ? <CheckIcon size={16} weight="bold" /> : <ClipboardIcon size={16} />}
      </button>
      {isMath && markup !== null ? (
        // biome-ignore lint/a11y/noNoninteractiveTabindex: a wide formula scrolls like the long lines below
        <div className={styles.math} tabIndex={0} {...content} />
      ) : (
        // biome-ignore lint/a11y/noNoninteractiveTabindex: long lines scroll, and Safari lets keys do that only with a tab stop
        <pre className={styles.pre} tabIndex={0}>
          <code>
            {/* Chromium parses markup faster in a span than directly in a code element. */}
            <span {...content} />
          </code>
        </pre>
      )}
    </div>
  );
}

interface Markup {
  markup: string | null;
  failure?: string;
}

const PLAIN: Markup = { markup: null };
/** Caches the markup: a block that is rendered again, for example after a channel switch, has its colours at once. */
const known = new WeakMap<CodeBlockNode, Markup>();

/** Returns highlighted code or a formula. `markup` is null until that is loaded, and if the language is unknown. */
function useMarkup(node: CodeBlockNode, isMath: boolean): Markup {
  const [, redraw] = useState(0);
  useEffect(() => {
    const { content, language } = node;
    if (!language || known.has(node)) return;
    let isCurrent = true;
    const finish = (result: Markup) => {
      known.set(node, result);
      if (isCurrent) redraw((count) => count + 1);
    };
    const load = () =>
      Promise.all([
        renderMarkup({ content, language: isMath ? "tex" : language }),
        isMath && import("katex/dist/katex.min.css"),
      ]);
    // Only after the first paint, so that this download doesn't delay the first messages.
    const firstPaint = new Promise<void>((resolve) => afterPaint(resolve));
    firstPaint.then(load).then(
      ([markup]) => finish({ markup }),
      (error: unknown) => {
        log.error(isMath ? "Failed to typeset LaTeX:" : "Syntax highlighting error:", error);
        const failure = error instanceof Error && error.message ? error.message : "Unknown error";
        finish({ markup: null, failure: isMath ? failure : undefined });
      },
    );
    return () => {
      isCurrent = false;
    };
  }, [node, isMath]);
  return known.get(node) ?? PLAIN;
}
