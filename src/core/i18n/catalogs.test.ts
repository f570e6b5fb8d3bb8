import { globSync, readFileSync } from "node:fs";
import { basename } from "node:path";
import { formatter } from "@lingui/format-po";
import { expect, test } from "vitest";
import glossary from "../../../locales/glossary.json";
import { compileMessage } from "./compileMessage";

type Token = string | [value: string, kind?: string, forms?: Record<string, Token[]>];

/** The values and element tags that a text holds, and the categories of each of its plurals. */
function readMessage(text: string) {
  const holds = new Set(text.match(/<\/?\d+\/?>/g));
  const plurals: string[][] = [];
  const visit = (token: Token) => {
    if (typeof token === "string") return;
    const [value, , forms] = token;
    holds.add(value);
    if (!forms) return;
    plurals.push(Object.keys(forms));
    Object.values(forms).flat().forEach(visit);
  };
  [compileMessage(text) as Token[]].flat().forEach(visit);
  return { holds: [...holds].sort(), plurals };
}

const readCatalog = async (file: string) =>
  formatter().parse(readFileSync(file, "utf8"), {
    sourceLocale: "en-US",
    locale: basename(file, ".po"),
    filename: file,
  });

/** The quotation marks that each language writes. */
const QUOTES: Record<string, string> = {
  ...Object.fromEntries(["ar", "el", "es-ES", "fr", "no", "ru", "uk"].map((locale) => [locale, "«»"])),
  ...Object.fromEntries(["bg", "cs", "de", "lt"].map((locale) => [locale, "„“"])),
  ...Object.fromEntries(["hr", "hu", "pl", "ro"].map((locale) => [locale, "„”"])),
  ...Object.fromEntries(["da", "fi", "sv-SE"].map((locale) => [locale, "”"])),
  ...Object.fromEntries(["ja", "zh-TW"].map((locale) => [locale, "「」"])),
  he: '"',
  nl: "",
};

test.each(globSync("locales/*.po"))(
  "%s translates every text, keeps its placeholders, and has the language's plural forms and quotation marks",
  async (file) => {
    const locale = basename(file, ".po");
    const messages = await readCatalog(file);
    const rules = new Intl.PluralRules(locale);
    // Only for counts below 200: some languages have a further category just for millions.
    const categories = new Set(["other", ...Array.from({ length: 200 }, (_, count) => rules.select(count))]);
    const foreign = [...'"„“”«»「」'].filter((sign) => !(QUOTES[locale] ?? "“”").includes(sign));
    expect(Object.keys(messages)).not.toEqual([]);
    for (const { message = "", translation = "" } of Object.values(messages)) {
      if (locale === "en-GB" && !translation) continue;
      expect(translation, `Not translated: ${message}`).toBeTruthy();
      const { holds, plurals } = readMessage(translation);
      expect(holds, translation).toEqual(readMessage(message).holds);
      for (const plural of plurals) expect(plural, translation).toEqual(expect.arrayContaining([...categories]));
      if (locale === "en-GB") continue;
      const signs = [...foreign, "..."].filter((sign) => translation.includes(sign));
      expect(signs, translation).toEqual([]);
    }
  },
);

// Buttons with a single verb that stand beside "Cancel" in a question.
const VERBS = ["Allow", "Block", "Delete", "Hide", "Remove", "Replace", "Reset", "Revoke"];

test.each(globSync("locales/*.po"))("%s has other words than for Cancel on the button that does it", async (file) => {
  const messages = Object.values(await readCatalog(file));
  const getWord = (text: string) => messages.find(({ message }) => message === text)?.translation;
  const cancel = getWord("Cancel");
  expect(VERBS.filter((verb) => cancel && getWord(verb)?.split(" ")[0] === cancel.split(" ")[0])).toEqual([]);
});

test("no language uses one word for two terms of the glossary", () => {
  const found = Object.keys(glossary.style).flatMap((locale) => {
    const terms = new Map<string, string>();
    return (glossary.terms as Record<string, string>[]).flatMap(({ term = "", means: _, ...words }) =>
      (words[locale] ?? "").split(/ \/ |, /).flatMap((word) => {
        const other = terms.get(word);
        terms.set(word, term);
        // Most languages use the same word for muting a channel and a microphone.
        return word && other && other !== term && !term.startsWith("mute")
          ? `${locale}: ${word}: ${other}, ${term}`
          : [];
      }),
    );
  });
  expect(found).toEqual([]);
});
