import { answerWithMarkup, type MarkupRequest } from "./markupProtocol";
import { renderMath } from "./renderMath";

addEventListener("message", ({ data: { id, source } }: MessageEvent<MarkupRequest<string>>) =>
  answerWithMarkup(id, () => renderMath(source)),
);
