import { MarkdownContent } from "@/chat/markdown/MarkdownContent";
import markup from "@/chat/markdown/markup.module.css";
import { MarkdownContext } from "@/chat/markdown/parseMarkdown";
import { classes } from "@/uikit/classes";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import styles from "./Gallery.module.css";

const MOMENT = 1618936830;
const ALERTS = { NOTE: "Helpful information", TIP: "Useful suggestion", IMPORTANT: "Critical information" };
const WARNINGS = { WARNING: "Exercise caution", CAUTION: "Potential risks" };

/** What is written, by what it shows. */
const SAMPLES: Record<string, string[]> = {
  "Text Formatting": [
    "**bold text**",
    "*italic text*",
    "***bold italic***",
    "__underline text__",
    "~~strikethrough text~~",
    "`inline code`",
    "||spoiler text||",
    "\\*escaped asterisks\\*",
  ],
  Headings: ["# Heading 1", "## Heading 2", "### Heading 3", "#### Heading 4"],
  Links: ["[Masked Link](https://example.org)", "<https://example.org>", "https://example.org"],
  Lists: [
    "- First item\n- Second item\n- Third item",
    "1. First item\n2. Second item\n3. Third item",
    "- Parent item\n  - Nested item\n  - Another nested\n- Another parent",
  ],
  Blockquotes: [
    "> Single line quote",
    "> Multi-line quote\n> Spans multiple lines",
    ">>> Multi-line quote\nContinues without > on each line\nUntil the message ends",
  ],
  "Code Blocks": [
    "```\nfunction hello() {\n  return 'Hello';\n}\n```",
    // biome-ignore lint/suspicious/noTemplateCurlyInString: the sample has the template
    "```js\nfunction greet(name) {\n  console.log(`Hello, ${name}!`);\n}\n```",
    "```py\ndef factorial(n):\n    return 1 if n <= 1 else n * factorial(n - 1)\n```",
  ],
  "Alerts / Callouts": Object.entries({ ...ALERTS, ...WARNINGS }).map(([kind, text]) => `> [!${kind}]\n> ${text} here`),
  "Special Features": [
    "-# This is subtext that appears smaller and dimmed",
    "||\nBlock spoiler content\nClick to reveal!\n||",
    "🎉 🚀 ❤️ 👍 😀",
    ":tm: :copyright: :registered:",
  ],
  "Mentions & Timestamps": ["@everyone", "@here", ...[..."tTdDfFsR"].map((style) => `<t:${MOMENT}:${style}>`)],
};

export function MarkdownTab() {
  return Object.entries(SAMPLES).map(([title, samples]) => (
    <SettingsTabSubsection key={title} title={title}>
      <div className={styles.columns}>
        {samples.map((content) => (
          <div key={content} className={classes(styles.sample, markup.markup)}>
            <MarkdownContent content={content} options={{ context: MarkdownContext.STANDARD_WITH_JUMBO }} />
          </div>
        ))}
      </div>
    </SettingsTabSubsection>
  ));
}
