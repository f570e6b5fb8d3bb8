import { i18n, type MessageDescriptor, type MessageOptions, type Messages } from "@lingui/core";
import { createAtom } from "mobx";
import { getPage } from "../shell/environment";
import { AppStorage } from "../storage/AppStorage";
import { compileMessage } from "./compileMessage";
import { DEFAULT_LOCALE, type Locale, SUPPORTED_LOCALES } from "./locales";

const STORAGE_KEY = "locale";
const RIGHT_TO_LEFT: ReadonlySet<Locale> = new Set(["ar", "he"] as const);

const isSupported = (code: string): code is Locale => (SUPPORTED_LOCALES as readonly string[]).includes(code);

/** The supported language that comes nearest to any locale text, such as "pt_br" or "de-AT". */
export function normalizeLocale(input: string | null | undefined): Locale {
  const [first = "", ...rest] = (input ?? "").trim().split(/[-_]+/).filter(Boolean);
  const language = first.toLowerCase();
  const code = [language, ...rest.map((piece) => piece.toUpperCase())].join("-");
  if (isSupported(code)) return code;
  if (language === "en") return DEFAULT_LOCALE;
  return SUPPORTED_LOCALES.find((candidate) => candidate.split("-")[0] === language) ?? DEFAULT_LOCALE;
}

/** Keeps punctuation and numbers at the ends of an English text in place on a right-to-left page. */
const isolateEnglish = (text: string) => (/^[^a-z]|[^a-z]$/i.test(text) ? `\u2066${text}\u2069` : text);

type Values = Record<string, unknown>;

/** `<Trans>` finds its tags in the formatted text. An invisible character keeps a name like "<b>" from being a tag. */
const hideTags = (values: Values = {}): Values =>
  Object.fromEntries(
    Object.entries(values).map(([name, value]) => [
      name,
      typeof value === "string" && !/^<\d+\/>$/.test(value) ? value.replaceAll("<", "<\u2060") : value,
    ]),
  );

/** How many formatted texts are cached. Formatting is slow, and lists show the same texts many times. */
const TEXTS_KEPT = 1000;
const texts = new Map<string, string>();
i18n.on("change", () => texts.clear());

// Makes text lookups observable, so that observers rerun when the language changes.
const language = createAtom("language");
const lookUp = i18n._.bind(i18n);
i18n._ = i18n.t = ((source: string | MessageDescriptor, values?: Values, options?: MessageOptions) => {
  language.reportObserved();
  // `<Trans>` passes the id of a message, the macros pass a descriptor.
  if (typeof source === "string") return formatMessage({ id: source, message: options?.message }, values, options);
  let key = source.id;
  for (const name in source.values) key += `\0${source.values[name]}`;
  const known = texts.get(key);
  if (known !== undefined) return known;
  if (texts.size > TEXTS_KEPT) texts.clear();
  const text = formatMessage(source);
  texts.set(key, text);
  return text;
}) as typeof i18n._;

function formatMessage(text: MessageDescriptor, values?: Values, options?: MessageOptions): string {
  const isTranslated = Object.hasOwn(i18n.messages, text.id);
  const shown = lookUp(text.id, text.values ?? hideTags(values), { ...options, message: text.message });
  return isTranslated || !RIGHT_TO_LEFT.has(i18n.locale as Locale) ? shown : isolateEnglish(shown);
}

i18n.setMessagesCompiler(compileMessage);
// English needs no catalog: its texts are in the code. They also stand in for missing translations.
i18n.loadAndActivate({ locale: DEFAULT_LOCALE, messages: {} });

/** Browsers differ in the digits they use for Arabic. The interface always uses Latin ones. */
const getFormat = (code: Locale): string => (code === "ar" ? "ar-u-nu-latn" : code);

/** Returns the locale for `Intl`, which formats dates and numbers. */
export const getFormatLocale = (): string => getFormat(getLocale());

/** The language the interface is in. */
export function getLocale(): Locale {
  language.reportObserved();
  return i18n.locale as Locale;
}

export const isPageRightToLeft = (): boolean => RIGHT_TO_LEFT.has(getLocale());

const catalogs = import.meta.glob<Messages>("../../../locales/*.po", { query: "?catalog", import: "default" });

function loadFont(code: Locale) {
  import("./fonts/scriptFonts")
    .then(({ scriptFonts }) => scriptFonts[code]?.())
    .catch((error) => console.warn("The font of this language didn't load", error));
}

let latestRequest = 0;

/** Loads the language nearest to `locale`, shows the interface in it, and stores it. The latest call wins. */
export async function activateLocale(locale: string | null | undefined): Promise<Locale> {
  const code = normalizeLocale(locale);
  const request = ++latestRequest;
  if (code !== i18n.locale) {
    if (getPage()) loadFont(code);
    const messages = (await catalogs[`../../../locales/${code}.po`]?.()) ?? {};
    if (request !== latestRequest) return code;
    i18n.loadAndActivate({ locale: code, locales: getFormat(code), messages });
    language.reportChanged();
  }
  // This also runs if `code` was active already: `early.ts` has set `lang` to the stored language, whose catalog may
  // have failed to load.
  const root = getPage()?.document.documentElement;
  const dir = RIGHT_TO_LEFT.has(code) ? "rtl" : "ltr";
  // Setting `lang` restyles the whole page, even if the value stays the same.
  if (root && (root.lang !== code || root.dir !== dir)) Object.assign(root, { lang: code, dir });
  AppStorage.setItem(STORAGE_KEY, code);
  return code;
}

let start: Promise<typeof i18n> | undefined;

/** Activates the language to start in. Later calls return the result of the first one. */
export function initI18n(explicit?: string): Promise<typeof i18n> {
  start ??= (async () => {
    try {
      const [preferred] = getPage()?.navigator.languages ?? [];
      await activateLocale(explicit || AppStorage.getItem(STORAGE_KEY) || preferred || getPage()?.navigator.language);
    } catch (error) {
      console.error("Failed to initialize i18n, falling back to default locale", error);
      await activateLocale(DEFAULT_LOCALE);
    }
    return i18n;
  })();
  return start;
}
