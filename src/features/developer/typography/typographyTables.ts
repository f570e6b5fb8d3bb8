/**
 * Holds the sample data of the typography showcase: font families, weights, sizes, styles and
 * greetings. Two helpers build the family entries, where `suffix` completes the CSS family name
 * and `script` the name shown to the reader. An empty suffix leaves a space at the end, which
 * `trim` removes, so the first entry becomes "IBM Plex Sans". The family names must match those of
 * the loaded fonts exactly, or the browser silently uses the next font in the list.
 */
const family = (suffix: string, script: string, lang: string, sample: string) => ({
  fontFamily: `IBM Plex Sans ${suffix}`.trim(),
  name: `IBM Plex Sans ${script}`.trim(),
  lang,
  sample,
});

/** Chinese, Japanese and Korean use Noto, whose font files are split into small ranges of characters. */
const noto = (suffix: string, script: string, lang: string, sample: string) => ({
  fontFamily: `Noto Sans ${suffix} Variable`,
  name: `Noto Sans ${script}`,
  lang,
  sample,
});

/**
 * The order matters where a language occurs twice, because a lookup by language takes the first
 * entry. `fontFamily` must stay unique, as it is the key of the rendered list. Monospace entries
 * are drawn with the app's own monospace font variable, not with the family named here.
 */
export const TYPOGRAPHY_FONT_FAMILIES: readonly (ReturnType<typeof family> & { rtl?: true; mono?: true })[] = [
  family("", "", "en", "The quick brown fox jumps over the lazy dog"),
  noto("JP", "Japanese", "ja", "これは日本語のサンプルテキストです"),
  noto("KR", "Korean", "ko", "이것은 한국어 샘플 텍스트입니다"),
  noto("SC", "Simplified Chinese", "zh-CN", "这是简体中文的示例文本"),
  noto("TC", "Traditional Chinese", "zh-TW", "這是繁體中文的示例文本"),
  { ...family("Arabic", "Arabic", "ar", "هذه عينة نصية باللغة العربية"), rtl: true },
  family("Hebrew", "Hebrew", "he", "זוהי דוגמה לטקסט בעברית"),
  family("Devanagari", "Devanagari", "hi", "यह हिंदी का नमूना पाठ है"),
  family("Thai", "Thai", "th", "นี่คือข้อความตัวอย่างภาษาไทย"),
  family("Thai Looped", "Thai Looped", "th", "นี่คือข้อความตัวอย่างภาษาไทยแบบ Loop"),
  {
    fontFamily: "IBM Plex Mono",
    name: "IBM Plex Mono",
    lang: "en",
    sample: 'const hello = "World"; function example() { return true; }',
    mono: true,
  },
];

/**
 * Where a font has no face for a weight, the browser picks a near one. For 450 it tries weights up
 * to 500 first, then lighter ones, so "Text" may look the same as "Medium".
 */
export const TYPOGRAPHY_WEIGHTS = [
  { weight: 100, label: "Thin", text: "Delicate and light typography" },
  { weight: 200, label: "Extra Light", text: "Gentle and airy text display" },
  { weight: 300, label: "Light", text: "Soft and easy reading experience" },
  { weight: 400, label: "Regular", text: "Perfect for everyday content" },
  { weight: 450, label: "Text", text: "Optimized for longer reading passages" },
  { weight: 500, label: "Medium", text: "Slightly bolder emphasis" },
  { weight: 600, label: "Semi Bold", text: "Strong visual hierarchy" },
  { weight: 700, label: "Bold", text: "Powerful and attention-grabbing" },
];

/**
 * `size` is used as a CSS length, as the visible hint and as the list key, so it needs its unit
 * and may occur only once.
 */
export const TYPOGRAPHY_SCALE = [
  { size: "12px", label: "Caption", weight: 400 },
  { size: "14px", label: "Small", weight: 400 },
  { size: "16px", label: "Body", weight: 400 },
  { size: "18px", label: "Large", weight: 500 },
  { size: "20px", label: "Subtitle", weight: 500 },
  { size: "24px", label: "Heading", weight: 600 },
  { size: "30px", label: "Title", weight: 700 },
  { size: "36px", label: "Display", weight: 700 },
];

/**
 * `style` is more than a label: it is the list key, it goes in lower case into the sample
 * sentence, and the word "Italic" in it turns on slanting.
 */
export const TYPOGRAPHY_STYLE_VARIATIONS = [
  { weight: 400, size: "16px", style: "Normal" },
  { weight: 400, size: "16px", style: "Italic" },
  { weight: 600, size: "16px", style: "Semi Bold" },
  { weight: 600, size: "18px", style: "Semi Bold Large" },
  { weight: 700, size: "20px", style: "Bold Heading" },
  { weight: 700, size: "24px", style: "Bold Title" },
];

/**
 * `word` is put between double quotes in a code sample, so it must not contain any.
 */
export const CODE_WEIGHTS = [
  { title: "Light Code", weight: 300, word: "light" },
  { title: "Regular Code", weight: 400, word: "regular" },
  { title: "Medium Code", weight: 500, word: "medium" },
  { title: "Bold Code", weight: 600, word: "bold" },
];

/**
 * Each greeting stays in its own language and so isn't translated. `lang` must equal a `lang` of
 * the font families, letter for letter, for the greeting to get its font.
 */
export const WELCOMES = [
  { lang: "en", name: "English", text: "Welcome to Nembra's typography showcase" },
  { lang: "ja", name: "日本語", text: "Nembraのタイポグラフィショーケースへようこそ" },
  { lang: "ko", name: "한국어", text: "Nembra 타이포그래피 쇼케이스에 오신 것을 환영합니다" },
  { lang: "zh-CN", name: "简体中文", text: "欢迎来到 Nembra 的字体展示" },
  { lang: "zh-TW", name: "繁體中文", text: "歡迎來到 Nembra 的字體展示" },
  { lang: "ar", name: "العربية", text: "مرحبًا بك في معرض خطوط Nembra" },
  { lang: "he", name: "עברית", text: "ברוכים הבאים לתצוגת הטיפוגרפיה של Nembra" },
  { lang: "hi", name: "हिंदी", text: "Nembra के टाइपोग्राफी शोकेस में आपका स्वागत है" },
  { lang: "th", name: "ไทย", text: "ยินดีต้อนรับสู่ตัวอย่างแบบอักษรของ Nembra" },
];
