import { observer } from "mobx-react-lite";
import { getMessageListStyle } from "@/chat/messages/list/getMessageListStyle";
import { MessageRow } from "@/chat/messages/row/MessageRow";
import { ChannelType } from "@/core/api/constants";
import { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { MessageRecord } from "@/stores/messages/MessageRecord";
import { UserStore } from "@/stores/users/UserStore";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import styles from "./Gallery.module.css";

const CHANNEL = new ChannelRecord({ id: "1", type: ChannelType.GUILD_TEXT, name: "markdown-preview" });
const NOBODY = {
  id: "2",
  username: "MarkdownUser",
  discriminator: "0000",
  global_name: "Markdown Preview User",
  avatar: null,
  avatar_color: null,
  flags: 0,
};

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
  Headings: ["# Heading 1\n## Heading 2\n### Heading 3\n#### Heading 4"],
  Links: ["[Masked Link](https://example.org)", "<https://example.org>", "https://example.org", "<hello@example.org>"],
  Lists: [
    "- First item\n- Second item\n- Third item",
    "1. First item\n2. Second item\n3. Third item",
    "- Parent item\n  - Nested item\n  - Another nested\n- Another parent",
  ],
  Blockquotes: [
    "> Single line quote",
    "> Multi-line quote\n> Spans multiple lines\n> Continues here",
    ">>> Multi-line quote\nContinues without > on each line\nUntil the message ends",
  ],
  "Code Blocks": [
    "```\nfunction hello() {\n  return 'Hello';\n}\n```",
    // biome-ignore lint/suspicious/noTemplateCurlyInString: the sample has the template
    "```js\nfunction greet(name) {\n  console.log(`Hello, ${name}!`);\n}\n```",
    "```py\ndef factorial(n):\n    return 1 if n <= 1 else n * factorial(n - 1)\n```",
  ],
  Tables: [
    "| Header 1 | Header 2 |\n|----------|----------|\n| Cell 1   | Cell 2   |",
    "| Left | Center | Right |\n|:-----|:------:|------:|\n| L1   | C1     | R1    |",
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

export const MarkdownTab = observer(function MarkdownTab() {
  const author = UserStore.currentUser?.toJSON() ?? NOBODY;
  const timestamp = new Date().toISOString();
  return Object.entries(SAMPLES).map(([title, samples], section) => (
    <SettingsTabSubsection key={title} title={title}>
      <div className={styles.columns} style={getMessageListStyle()}>
        {samples.map((content, index) => (
          <div key={content} className={styles.sample}>
            <code className={styles.source}>{content}</code>
            <MessageRow
              channel={CHANNEL}
              message={
                new MessageRecord({ id: `${section + 1}0${index}`, channel_id: CHANNEL.id, author, content, timestamp })
              }
              isPreview
            />
          </div>
        ))}
      </div>
    </SettingsTabSubsection>
  ));
});
