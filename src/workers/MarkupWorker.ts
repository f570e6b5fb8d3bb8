import { loadHighlighter } from "./loadHighlighter";

export interface MarkupSource {
  content: string;
  /** A programming language, or "tex" for a formula. */
  language: string;
}

/** "started" comes first: the time limit must not count the time that scripts take to load. */
export type MarkupAnswer = "started" | { markup: string | null } | { error: string };

addEventListener("message", async ({ data: { content, language }, ports }: MessageEvent<MarkupSource>) => {
  const answer = (message: MarkupAnswer) => ports[0]?.postMessage(message);
  try {
    const render = language === "tex" ? (await import("./renderMath")).renderMath : await loadHighlighter(language);
    answer("started");
    answer({ markup: render(content) });
  } catch (error) {
    answer({ error: error instanceof Error ? error.message : "" });
  }
});
