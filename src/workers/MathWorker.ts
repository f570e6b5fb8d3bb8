import { renderMath } from "./renderMath";

/** "started" comes first: the time limit must not count the time that this script takes to load. */
export type MathAnswer = "started" | { markup: string | null } | { error: string };

const answer = (message: MathAnswer) => postMessage(message);

addEventListener("message", ({ data: source }: MessageEvent<string>) => {
  answer("started");
  try {
    answer({ markup: renderMath(source) });
  } catch (error) {
    answer({ error: error instanceof Error ? error.message : "" });
  }
});
