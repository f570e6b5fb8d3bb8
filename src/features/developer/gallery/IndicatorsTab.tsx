/*
 * Shows avatars, status icons, guild icons, custom statuses, avatar stacks, mention badges, key
 * hints and spinners in fixed sample states. Module constants supply the sizes, statuses and
 * counts, and small helpers turn them into labelled rows, so many sections differ only in the
 * helper and flags they use. The data is made up here, including channel records built directly
 * from sample ids. The one changing value is the mention count, raised and cleared by two buttons
 * to drive the animated badge.
 */
import { i18n } from "@lingui/core";
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { type ReactNode, useState } from "react";
import { AvatarStack } from "@/avatars/AvatarStack";
import { CustomStatusDisplay } from "@/avatars/CustomStatusDisplay";
import { GroupDMAvatar } from "@/avatars/GroupDMAvatar";
import { GuildIcon } from "@/avatars/GuildIcon";
import { MockAvatar } from "@/avatars/MockAvatar";
import { StatusIcon } from "@/avatars/StatusIcon";
import { TypingIndicator } from "@/avatars/typing/TypingIndicator";
import { UserTag } from "@/avatars/UserTag";
import { ChannelType, StatusType } from "@/core/api/constants";
import { getStatusLabel } from "@/core/api/getStatusLabel";
import { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { Button } from "@/uikit/buttons/Button";
import { AnimatedMentionBadge } from "@/uikit/indicators/AnimatedMentionBadge";
import { MentionBadge } from "@/uikit/indicators/MentionBadge";
import { Spinner } from "@/uikit/indicators/Spinner";
import { KeybindHint } from "@/uikit/keybinds/KeybindHint";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import styles from "./Gallery.module.css";
import { LONG_TEXT, toastHandler } from "./samples";

/**
 * Pixel sizes that also serve as React keys and captions, so they must be distinct.
 */
const AVATAR_SIZES = [16, 24, 32, 36, 40, 48, 80];
/**
 * Sets the order in which the statuses appear; each value is also a React key, so none may be
 * repeated.
 */
const STATUSES = [StatusType.ONLINE, StatusType.IDLE, StatusType.DND, StatusType.INVISIBLE, StatusType.OFFLINE];
/**
 * Covers counts of one to four digits, so both badge sizes can be compared at each length.
 */
const COUNTS = [1, 5, 12, 99, 150, 1000, 9999];
/**
 * Needs at least ten distinct names. The largest stack asks for 5 + 5 = 10, and slice would
 * quietly return fewer if the list were shorter, which would make the "+5 badge" caption untrue.
 * The names are also React keys.
 */
const NAMES = ["Ada", "Bo", "Cleo", "Dan", "Eve", "Finn", "Gus", "Hana", "Ida", "Jo"];
/**
 * A Unicode emoji, so it has a name and no id, next to a long text. The same object feeds three of
 * the samples, while the fourth passes null to show the case without a status.
 */
const STATUS = { text: LONG_TEXT, emojiId: null, emojiName: "🌊", emojiAnimated: false, expiresAt: null };

/**
 * Builds a group DM record from sample ids alone, giving the recipients as a separate argument.
 */
const group = (id: string, recipientIds: string[]) =>
  new ChannelRecord({ id, type: ChannelType.GROUP_DM }, recipientIds);
/**
 * Called anew for each of the three rows, so the translated captions follow the current locale and
 * each row gets its own records. A row picks one caption per group: sized, online or typing. size
 * is the React key as well as the avatar size, so two groups may not share one.
 */
const getGroups = () => [
  {
    sized: "32px · 2 members",
    online: t`2 members (online)`,
    typing: t`2 members (typing)`,
    size: 32,
    channel: group("1000000000000000001", ["1000000000000000002", "1000000000000000003"]),
  },
  {
    sized: "40px · 3 members",
    online: t`3 members (online)`,
    typing: t`3 members (typing)`,
    size: 40,
    channel: group("1000000000000000004", ["1000000000000000005", "1000000000000000006", "1000000000000000007"]),
  },
];

/**
 * Makes avatars for the first count names, with the index as user id. For the cap of 3 the caller
 * asks for 3 + 5 = 8, so three can show and five are left for the overflow badge.
 */
const stackOf = (count: number, size: number) =>
  NAMES.slice(0, count).map((name, index) => <MockAvatar key={name} userId={String(index)} name={name} size={size} />);

/**
 * Puts the sample first and its caption after it. Callers that build lists set the key on this
 * wrapper, as it is the outermost element of each entry.
 */
function Labelled({ label, children }: { label: string; children: ReactNode }) {
  return (
    <span className={styles.labelled}>
      {children}
      {label}
    </span>
  );
}

/**
 * The caption stands outside the inner row element, so the row's styles lay out the samples alone.
 */
function Row({ caption, children }: { caption: string; children: ReactNode }) {
  return (
    <div>
      <span className={styles.caption}>{caption}</span>
      <div className={styles.row}>{children}</div>
    </div>
  );
}

/**
 * The status is fixed to online, so only the size and the mobile flag vary. bySize(true) fills the
 * mobile row, and the calls with false fill the two rows of ordinary avatars.
 */
const bySize = (isMobile: boolean) =>
  AVATAR_SIZES.map((size) => (
    <Labelled key={size} label={`${size}px`}>
      <MockAvatar size={size} status="online" isMobileStatus={isMobile} />
    </Labelled>
  ));

export const IndicatorsTab = observer(function IndicatorsTab() {
  // Starts at 1. "Mention me" adds one to the value of the current render and "Mark as read" sets
  // 0, so the animated badge can be seen with rising counts and with the drop to none.
  const [mentionCount, setMentionCount] = useState(1);
  // Draws one avatar for each status, with labels looked up through the shared i18n instance. The
  // typing flag defaults to false, so byStatus(48) and byStatus(48, true) give the same five
  // avatars without and with typing.
  const byStatus = (size: number, isTyping = false) =>
    STATUSES.map((status) => (
      <Labelled key={status} label={getStatusLabel(i18n, status)}>
        <MockAvatar size={size} status={status} isTyping={isTyping} />
      </Labelled>
    ));

  return (
    <>
      <SettingsTabSubsection
        title={t`Status Indicators`}
        description={t`Visual indicators showing user status, rendered using the same masked status badges as avatars: online, idle, do not disturb, invisible, and offline.`}
      >
        <Row caption={t`Single User (All Statuses)`}>
          {byStatus(40)}
          {STATUSES.map((status) => (
            <StatusIcon key={status} status={status} />
          ))}
        </Row>
        <Row caption={t`Mobile Online Status on Avatars`}>{bySize(true)}</Row>
        <Row caption={t`Different Sizes (Status Supported)`}>{bySize(false)}</Row>
      </SettingsTabSubsection>

      <SettingsTabSubsection
        title={t`Mock Avatars`}
        description={t`Mock user avatars in various sizes and all status permutations.`}
      >
        <Row caption={t`Different Sizes (Online)`}>{bySize(false)}</Row>
        <Row caption={t`All Status Types`}>{byStatus(48)}</Row>
        <Row caption={t`Typing State`}>{byStatus(48, true)}</Row>
      </SettingsTabSubsection>

      <SettingsTabSubsection
        title={t`Group DM Avatars`}
        description={t`Group DM avatars using the same status masks as regular avatars, including stacked layouts and typing states.`}
      >
        <Row caption={t`Different Sizes & Member Counts`}>
          {getGroups().map(({ sized, size, channel }) => (
            <Labelled key={size} label={sized}>
              <GroupDMAvatar channel={channel} size={size} />
            </Labelled>
          ))}
        </Row>
        <Row caption={t`Group Online Status`}>
          {getGroups().map(({ online, size, channel }) => (
            <Labelled key={size} label={online}>
              <GroupDMAvatar channel={channel} size={size} statusOverride="online" />
            </Labelled>
          ))}
        </Row>
        <Row caption={t`Group Typing States`}>
          {getGroups().map(({ typing, size, channel }) => (
            <Labelled key={size} label={typing}>
              <GroupDMAvatar channel={channel} size={size} isTyping />
            </Labelled>
          ))}
        </Row>
      </SettingsTabSubsection>

      <SettingsTabSubsection title={t`Community Icons and Tags`}>
        <div className={styles.row}>
          <GuildIcon guild={{ id: "3", name: "Dawn Patrol" }} size={44} />
          <GuildIcon guild={{ id: "4", name: "A" }} size={44} />
          <GuildIcon guild={{ id: "5", name: "The society of long names" }} size={44} />
          <UserTag />
          <UserTag system size="lg" />
        </div>
      </SettingsTabSubsection>

      <SettingsTabSubsection
        title={t`Custom Statuses`}
        description={t`A text that is cut shows whole in a tooltip; the emoji has a card.`}
      >
        <div className={styles.columns}>
          <CustomStatusDisplay customStatus={STATUS} onEmojiPress={toastHandler(t`Emoji pressed!`)} />
          <CustomStatusDisplay customStatus={STATUS} maxLines={2} />
          <CustomStatusDisplay
            customStatus={STATUS}
            showText={false}
            allowJumboEmoji
            onEdit={toastHandler(t`Editor opened!`)}
          />
          <CustomStatusDisplay customStatus={null} onEdit={toastHandler(t`Editor opened!`)} />
        </div>
      </SettingsTabSubsection>
      <SettingsTabSubsection
        title={t`Avatar Stacks`}
        description={t`Overlapping avatar groups showing multiple users with automatic overflow counts.`}
      >
        <Row caption={t`Different Sizes`}>
          {[24, 32, 40].map((size) => (
            <Labelled key={size} label={`${size}px`}>
              <AvatarStack size={size}>{stackOf(4, size)}</AvatarStack>
            </Labelled>
          ))}
        </Row>
        <Row caption={t`Max Visible Count`}>
          {[3, 5].map((most) => (
            <Labelled key={most} label={t`Show max ${most} (+5 badge)`}>
              <AvatarStack size={32} maxVisible={most}>
                {stackOf(most + 5, 32)}
              </AvatarStack>
            </Labelled>
          ))}
        </Row>
      </SettingsTabSubsection>

      <SettingsTabSubsection
        title={t`Mention Badges`}
        description={t`Notification badges showing unread mention counts in different sizes.`}
      >
        <Row caption={t`Medium Size (Default)`}>
          {COUNTS.map((count) => (
            <MentionBadge key={count} mentionCount={count} />
          ))}
        </Row>
        <Row caption={t`Small Size`}>
          {COUNTS.map((count) => (
            <MentionBadge key={count} mentionCount={count} size="small" />
          ))}
        </Row>
        <div className={styles.row}>
          <Button compact variant="secondary" onClick={() => setMentionCount(mentionCount + 1)}>
            {t`Mention me`}
          </Button>
          <Button compact variant="secondary" onClick={() => setMentionCount(0)}>
            {t`Mark as read`}
          </Button>
          <AnimatedMentionBadge mentionCount={mentionCount} />
        </div>
      </SettingsTabSubsection>

      <SettingsTabSubsection title={t`Shortcuts`}>
        <div className={styles.row}>
          <KeybindHint combo={{ key: "k", ctrlOrMeta: true }} />
          <KeybindHint combo={{ key: "ArrowUp", alt: true, shift: true }} />
          <KeybindHint action="toggle_settings" />
        </div>
      </SettingsTabSubsection>

      <SettingsTabSubsection title={t`Spinners`}>
        <div className={styles.row}>
          <Spinner size="small" />
          <Spinner />
          <Spinner size="large" />
          <TypingIndicator size={28} />
        </div>
      </SettingsTabSubsection>
    </>
  );
});
