import { t } from "@lingui/core/macro";
import { PublicEnv } from "@/core/instance/PublicEnv";
import { DEFAULT_OPENROUTER_MODEL } from "@/core/settings/AccessibilityStore";
import { getPage } from "@/core/shell/environment";

const TIMEOUT = 120_000;

interface Completion {
  error?: { message?: unknown };
  choices?: { text?: unknown; message?: { content?: unknown } }[];
}

/** Sends the prompt directly to the AI service, with the user's own API key, but no session token and no cookies. */
export async function requestAiCompletion(request: { apiKey: string; model: string; prompt: string }): Promise<string> {
  const apiKey = request.apiKey.trim();
  const prompt = request.prompt.trim();
  if (!apiKey) throw new Error(t`OpenRouter API key is empty.`);
  if (!prompt) throw new Error(t`Prompt is empty.`);
  if (!PublicEnv.PUBLIC_AI_ENDPOINT) throw new Error(t`The AI assistant isn't set up for this app.`);

  const response = await fetch(`${PublicEnv.PUBLIC_AI_ENDPOINT}/api/v1/chat/completions`, {
    method: "POST",
    credentials: "omit",
    signal: AbortSignal.timeout(TIMEOUT),
    headers: {
      "Content-Type": "application/json",
      Authorization: `Bearer ${apiKey}`,
      "HTTP-Referer": getPage()?.location.origin ?? "",
      "X-Title": "Nembra",
    },
    body: JSON.stringify({
      model: request.model.trim() || DEFAULT_OPENROUTER_MODEL,
      messages: [{ role: "user", content: prompt }],
      temperature: 0.7,
      max_tokens: 700,
    }),
  }).catch(() => {
    // The browser's own error can quote a refused header, which contains the key.
    throw new Error(t`OpenRouter could not be reached. Check your connection and your API key.`);
  });
  const body: Completion = (await response.json().catch(() => null)) ?? {};
  if (!response.ok) {
    const message = asText(body.error?.message)?.replaceAll(apiKey, "***");
    throw new Error(message || t`OpenRouter request failed (${{ status: response.status }})`);
  }
  const answer = readAnswer(body).trim();
  if (!answer) throw new Error(t`OpenRouter returned an empty response.`);
  return answer;
}

const asText = (value: unknown) => (typeof value === "string" ? value : undefined);

function readAnswer({ choices }: Completion): string {
  const choice = choices?.[0];
  const content = choice?.message?.content;
  const parts: ({ text?: unknown; content?: unknown } | null)[] = Array.isArray(content) ? content : [];
  return (
    asText(choice?.text) ??
    asText(content) ??
    parts.map((part) => asText(part?.text) ?? asText(part?.content) ?? "").join("")
  );
}
