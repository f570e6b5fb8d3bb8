import { answerWithMarkup, type MarkupRequest } from "./markupProtocol";
import { loadLanguage, renderCode } from "./renderCode";

export interface CodeSource {
  code: string;
  language: string;
}

addEventListener("message", async ({ data: { id, source } }: MessageEvent<MarkupRequest<CodeSource>>) => {
  await loadLanguage(source.language);
  answerWithMarkup(id, () => renderCode(source.code, source.language));
});
