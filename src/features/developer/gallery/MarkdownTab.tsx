/*
 * Renders samples of markup with the same row component as messages of the chat, each beside a
 * label that shows or names its syntax. The samples are grouped in sections, and every one is
 * wrapped in a MessageRecord of its own that belongs to one made-up channel. The author is the
 * current user where there is one, and a made-up user otherwise. The list of samples is built anew
 * on each render, so its translated titles and labels are looked up at that time.
 */
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { getMessageListStyle } from "@/chat/messages/list/getMessageListStyle";
import { MessageRow } from "@/chat/messages/row/MessageRow";
import { ChannelType } from "@/core/api/constants";
import { PublicEnv } from "@/core/instance/PublicEnv";
import { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { MessageRecord } from "@/stores/messages/MessageRecord";
import { UserStore } from "@/stores/users/UserStore";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import styles from "./Gallery.module.css";

/**
 * One record serves all samples; its id is also the channel_id of each message, so that message
 * and channel agree.
 */
const CHANNEL = new ChannelRecord({ id: "1", type: ChannelType.GUILD_TEXT, name: "markdown-preview" });
/**
 * Takes the place of the current user's JSON as author, so it has to offer the fields that
 * MessageRecord expects of a user.
 */
const NOBODY = {
  id: "2",
  username: "MarkdownUser",
  discriminator: "0000",
  global_name: "Markdown Preview User",
  avatar: null,
  avatar_color: null,
  flags: 0,
};

/**
 * Read once, when the module loads, and then written into the samples of links. The contact stands
 * between angle brackets as an email address.
 */
const { PUBLIC_WEBSITE_URL: WEBSITE, PUBLIC_SUPPORT_CONTACT: CONTACT } = PublicEnv;
/**
 * Shared by all timestamp samples, so that they differ in nothing but the style letter, as in
 * <t:1618936830:R>.
 */
const MOMENT = 1618936830;
/**
 * The key becomes the tag and the text its body: NOTE gives the label [!NOTE] and a quote whose
 * second line is "Helpful information here".
 */
const ALERTS = { NOTE: "Helpful information", TIP: "Useful suggestion", IMPORTANT: "Critical information" };
/**
 * Spread after ALERTS, so these two come last in the section: object keys like these keep the
 * order in which they were added.
 */
const WARNINGS = { WARNING: "Exercise caution", CAUTION: "Potential risks" };

/**
 * The keys are the style letters put into the markup, and their case matters: t and T are two
 * styles. The names are translated inside a function, so they follow the language active at the
 * call and not the one at load. The order here is the order on the page.
 */
const getTimeStyles = () => ({
  t: t`Short Time`,
  T: t`Long Time`,
  d: t`Short Date`,
  D: t`Long Date`,
  f: t`Default`,
  F: t`Full`,
  s: t`Short Date/Time`,
  R: t`Relative`,
});

/** The samples by section, each with its label and its markup. */
const getSamples = (): { title: string; samples: string[][] }[] => [
  {
    title: t`Text Formatting`,
    samples: [
      ["**bold**", "**bold text**"],
      ["*italic*", "*italic text*"],
      ["***bold italic***", "***bold italic***"],
      ["__underline__", "__underline text__"],
      ["~~strikethrough~~", "~~strikethrough text~~"],
      ["`code`", "`inline code`"],
      ["||spoiler||", "||spoiler text||"],
      ["\\*escaped\\*", "\\*escaped asterisks\\*"],
    ],
  },
  // The headings share one message, so that each is one level below the previous one in the page's outline.
  { title: t`Headings`, samples: [["#  ##  ###  ####", "# Heading 1\n## Heading 2\n### Heading 3\n#### Heading 4"]] },
  {
    title: t`Links`,
    samples: [
      ["[text](url)", `[Masked Link](${WEBSITE})`],
      ["<url>", `<${WEBSITE}>`],
      ["url", WEBSITE],
      ["<email>", `<${CONTACT}>`],
    ],
  },
  {
    title: t`Lists`,
    samples: [
      [t`Unordered`, "- First item\n- Second item\n- Third item"],
      [t`Ordered`, "1. First item\n2. Second item\n3. Third item"],
      [t`Nested`, "- Parent item\n  - Nested item\n  - Another nested\n- Another parent"],
    ],
  },
  {
    title: t`Blockquotes`,
    samples: [
      [t`Single line`, "> Single line quote"],
      [t`Multi-line`, "> Multi-line quote\n> Spans multiple lines\n> Continues here"],
      [t`Alternative`, ">>> Multi-line quote\nContinues without > on each line\nUntil the message ends"],
    ],
  },
  {
    title: t`Code Blocks`,
    samples: [
      [t`Plain`, "```\nfunction hello() {\n  return 'Hello';\n}\n```"],
      ["JavaScript", "```js\nfunction greet(name) {\n  console.log('Hello,', name);\n}\n```"],
      ["Python", "```py\ndef factorial(n):\n    return 1 if n <= 1 else n * factorial(n - 1)\n```"],
    ],
  },
  {
    title: t`Tables`,
    samples: [
      [t`Basic`, "| Header 1 | Header 2 |\n|----------|----------|\n| Cell 1   | Cell 2   |"],
      [t`Aligned`, "| Left | Center | Right |\n|:-----|:------:|------:|\n| L1   | C1     | R1    |"],
    ],
  },
  {
    title: t`Alerts / Callouts`,
    samples: Object.entries({ ...ALERTS, ...WARNINGS }).map(([kind, text]) => [
      `[!${kind}]`,
      `> [!${kind}]\n> ${text} here`,
    ]),
  },
  {
    title: t`Special Features`,
    samples: [
      [t`Subtext`, "-# This is subtext that appears smaller and dimmed"],
      [t`Block Spoiler`, "||\nBlock spoiler content\nClick to reveal!\n||"],
      [t`Unicode Emojis`, "🎉 🚀 ❤️ 👍 😀"],
      [t`Shortcodes`, ":tm: :copyright: :registered:"],
    ],
  },
  {
    title: t`Mentions & Timestamps`,
    samples: [
      ["@everyone", "@everyone"],
      ["@here", "@here"],
      ...Object.entries(getTimeStyles()).map(([style, name]) => [name, `<t:${MOMENT}:${style}>`]),
    ],
  },
];

export const MarkdownTab = observer(function MarkdownTab() {
  const author = UserStore.currentUser?.toJSON() ?? NOBODY;
  // Taken once per render, so all samples carry the same time.
  const timestamp = new Date().toISOString();
  // The ids are put together from the section, a zero and the index: the fourth sample of the
  // first section gets "103", the tenth of the last gets "1009". The markup itself serves as React
  // key, so two samples of one section must not have the same content.
  return getSamples().map(({ title, samples }, section) => (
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
