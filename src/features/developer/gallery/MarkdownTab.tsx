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

const TIME_STYLES = {
  t: "Short Time",
  T: "Long Time",
  d: "Short Date",
  D: "Long Date",
  f: "Default",
  F: "Full",
  s: "Short Date/Time",
  R: "Relative",
};

/** By section: each sample's label and what is written. */
const SAMPLES: Record<string, string[][]> = {
  "Text Formatting": [
    ["**bold**", "**bold text**"],
    ["*italic*", "*italic text*"],
    ["***bold italic***", "***bold italic***"],
    ["__underline__", "__underline text__"],
    ["~~strikethrough~~", "~~strikethrough text~~"],
    ["`code`", "`inline code`"],
    ["||spoiler||", "||spoiler text||"],
    ["\\*escaped\\*", "\\*escaped asterisks\\*"],
  ],
  // One message: an author's line between them would skip a heading level.
  Headings: [["#  ##  ###  ####", "# Heading 1\n## Heading 2\n### Heading 3\n#### Heading 4"]],
  Links: [
    ["[text](url)", "[Masked Link](https://example.org)"],
    ["<url>", "<https://example.org>"],
    ["url", "https://example.org"],
    ["<email>", "<hello@example.org>"],
  ],
  Lists: [
    ["Unordered", "- First item\n- Second item\n- Third item"],
    ["Ordered", "1. First item\n2. Second item\n3. Third item"],
    ["Nested", "- Parent item\n  - Nested item\n  - Another nested\n- Another parent"],
  ],
  Blockquotes: [
    ["Single line", "> Single line quote"],
    ["Multi-line", "> Multi-line quote\n> Spans multiple lines\n> Continues here"],
    ["Alternative", ">>> Multi-line quote\nContinues without > on each line\nUntil the message ends"],
  ],
  "Code Blocks": [
    ["Plain", "```\nfunction hello() {\n  return 'Hello';\n}\n```"],
    ["JavaScript", "```js\nfunction greet(name) {\n  console.log('Hello,', name);\n}\n```"],
    ["Python", "```py\ndef factorial(n):\n    return 1 if n <= 1 else n * factorial(n - 1)\n```"],
  ],
  Tables: [
    ["Basic", "| Header 1 | Header 2 |\n|----------|----------|\n| Cell 1   | Cell 2   |"],
    ["Aligned", "| Left | Center | Right |\n|:-----|:------:|------:|\n| L1   | C1     | R1    |"],
  ],
  "Alerts / Callouts": Object.entries({ ...ALERTS, ...WARNINGS }).map(([kind, text]) => [
    `[!${kind}]`,
    `> [!${kind}]\n> ${text} here`,
  ]),
  "Special Features": [
    ["Subtext", "-# This is subtext that appears smaller and dimmed"],
    ["Block Spoiler", "||\nBlock spoiler content\nClick to reveal!\n||"],
    ["Unicode Emojis", "🎉 🚀 ❤️ 👍 😀"],
    ["Shortcodes", ":tm: :copyright: :registered:"],
  ],
  "Mentions & Timestamps": [
    ["@everyone", "@everyone"],
    ["@here", "@here"],
    ...Object.entries(TIME_STYLES).map(([style, name]) => [name, `<t:${MOMENT}:${style}>`]),
  ],
};

export const MarkdownTab = observer(function MarkdownTab() {
  const author = UserStore.currentUser?.toJSON() ?? NOBODY;
  const timestamp = new Date().toISOString();
  return Object.entries(SAMPLES).map(([title, samples], section) => (
    <SettingsTabSubsection key={title} title={title}>
      <div className={styles.columns} style={getMessageListStyle()}>
        {samples.map(([label, content], index) => (
          <div key={content} className={styles.sample}>
            <code className={styles.source}>{label}</code>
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
