/*
 * Holds the one-line summary for each kind of audit log action, as a table from action number to a
 * function that places ready-made parts in a translated sentence. Where an optional part is
 * missing, a function switches to a sentence that does without it. The variants are written out in
 * full instead of being joined from fragments, so that each can be translated with its own word
 * order. describeUnknownAction supplies the wording for an action that has no function here.
 */
import { Plural, Trans } from "@lingui/react/macro";
import type { ReactNode } from "react";
import { AuditLogActionType as Action } from "./auditLogActions";

/**
 * The four nodes are required and go into the sentences without a check, so names have to be
 * looked up and styled beforehand. The three optional parts are tested for truthiness by the
 * sentences that use them.
 */
export interface SummaryParts {
  actor: ReactNode;
  targetMember: ReactNode;
  targetEntity: ReactNode;
  /** The target, with the name that it had at the time of the entry. */
  namedTarget: ReactNode;
  /**
   * Plain text and not a node. An empty string counts as no channel.
   */
  channel?: string;
  /**
   * Zero counts as absent and gives the sentence without a period of time.
   */
  pruneDays?: number;
  /**
   * Zero counts as absent too, and leads to the wording "multiple messages".
   */
  deletedCount?: number;
}

/**
 * The key type is any number, so the compiler doesn't report an action that has no sentence. A
 * lookup can therefore come back undefined, and the caller has to be ready for that.
 */
export const summarySentences: Record<number, (parts: SummaryParts) => ReactNode> = {
  [Action.GUILD_UPDATE]: ({ actor }) => <Trans>{actor} updated the community settings.</Trans>,
  [Action.CHANNEL_CREATE]: ({ actor, namedTarget }) => (
    <Trans>
      {actor} created the channel {namedTarget}.
    </Trans>
  ),
  [Action.CHANNEL_UPDATE]: ({ actor, namedTarget }) => (
    <Trans>
      {actor} updated the channel {namedTarget}.
    </Trans>
  ),
  // Uses the name from the time of the entry, because a deleted channel may no longer be found by
  // its id.
  [Action.CHANNEL_DELETE]: ({ actor, namedTarget }) => (
    <Trans>
      {actor} deleted the channel {namedTarget}.
    </Trans>
  ),
  // The target of an overwrite is whoever the permissions apply to. The channel is a second piece
  // of information, which is why it arrives as a part of its own and may be missing.
  [Action.CHANNEL_OVERWRITE_CREATE]: ({ actor, targetEntity, channel }) =>
    channel ? (
      <Trans>
        {actor} added channel permissions for {targetEntity} in {channel}.
      </Trans>
    ) : (
      <Trans>
        {actor} added channel permissions for {targetEntity}.
      </Trans>
    ),
  [Action.CHANNEL_OVERWRITE_UPDATE]: ({ actor, targetEntity, channel }) =>
    channel ? (
      <Trans>
        {actor} updated channel permissions for {targetEntity} in {channel}.
      </Trans>
    ) : (
      <Trans>
        {actor} updated channel permissions for {targetEntity}.
      </Trans>
    ),
  [Action.CHANNEL_OVERWRITE_DELETE]: ({ actor, targetEntity, channel }) =>
    channel ? (
      <Trans>
        {actor} removed channel permissions for {targetEntity} in {channel}.
      </Trans>
    ) : (
      <Trans>
        {actor} removed channel permissions for {targetEntity}.
      </Trans>
    ),
  // From here to BOT_ADD the target is a person or a bot, so these sentences take targetMember
  // instead of namedTarget.
  [Action.MEMBER_KICK]: ({ actor, targetMember }) => (
    <Trans>
      {actor} kicked {targetMember}.
    </Trans>
  ),
  [Action.MEMBER_BAN_ADD]: ({ actor, targetMember }) => (
    <Trans>
      {actor} banned {targetMember}.
    </Trans>
  ),
  [Action.MEMBER_BAN_REMOVE]: ({ actor, targetMember }) => (
    <Trans>
      {actor} unbanned {targetMember}.
    </Trans>
  ),
  [Action.MEMBER_UPDATE]: ({ actor, targetMember }) => (
    <Trans>
      {actor} updated {targetMember}.
    </Trans>
  ),
  [Action.MEMBER_ROLE_UPDATE]: ({ actor, targetMember }) => (
    <Trans>
      {actor} updated roles for {targetMember}.
    </Trans>
  ),
  // Ignores the channel part even when it is set. MEMBER_MOVE is the voice action that shows one.
  [Action.MEMBER_DISCONNECT]: ({ actor, targetMember }) => (
    <Trans>
      {actor} disconnected {targetMember} from voice.
    </Trans>
  ),
  [Action.BOT_ADD]: ({ actor, targetMember }) => (
    <Trans>
      {actor} added the bot {targetMember}.
    </Trans>
  ),
  [Action.ROLE_CREATE]: ({ actor, namedTarget }) => (
    <Trans>
      {actor} created the role {namedTarget}.
    </Trans>
  ),
  [Action.ROLE_UPDATE]: ({ actor, namedTarget }) => (
    <Trans>
      {actor} updated the role {namedTarget}.
    </Trans>
  ),
  [Action.ROLE_DELETE]: ({ actor, namedTarget }) => (
    <Trans>
      {actor} deleted the role {namedTarget}.
    </Trans>
  ),
  // With a channel the sentence ends in "for" and its name, and without one it stops after the
  // invite. The same choice is made for updated and deleted invites.
  [Action.INVITE_CREATE]: ({ actor, namedTarget, channel }) =>
    channel ? (
      <Trans>
        {actor} created the invite {namedTarget} for {channel}.
      </Trans>
    ) : (
      <Trans>
        {actor} created the invite {namedTarget}.
      </Trans>
    ),
  [Action.INVITE_UPDATE]: ({ actor, namedTarget, channel }) =>
    channel ? (
      <Trans>
        {actor} updated the invite {namedTarget} for {channel}.
      </Trans>
    ) : (
      <Trans>
        {actor} updated the invite {namedTarget}.
      </Trans>
    ),
  // getEntryDetails still lists the former settings of a deleted invite below this sentence,
  // whereas it drops the changes of a deleted channel, webhook, emoji or sticker.
  [Action.INVITE_DELETE]: ({ actor, namedTarget, channel }) =>
    channel ? (
      <Trans>
        {actor} deleted the invite {namedTarget} for {channel}.
      </Trans>
    ) : (
      <Trans>
        {actor} deleted the invite {namedTarget}.
      </Trans>
    ),
  [Action.WEBHOOK_CREATE]: ({ actor, namedTarget }) => (
    <Trans>
      {actor} created the webhook {namedTarget}.
    </Trans>
  ),
  [Action.WEBHOOK_UPDATE]: ({ actor, namedTarget }) => (
    <Trans>
      {actor} updated the webhook {namedTarget}.
    </Trans>
  ),
  [Action.WEBHOOK_DELETE]: ({ actor, namedTarget }) => (
    <Trans>
      {actor} deleted the webhook {namedTarget}.
    </Trans>
  ),
  [Action.EMOJI_CREATE]: ({ actor, namedTarget }) => (
    <Trans>
      {actor} added the emoji {namedTarget}.
    </Trans>
  ),
  [Action.EMOJI_UPDATE]: ({ actor, namedTarget }) => (
    <Trans>
      {actor} updated the emoji {namedTarget}.
    </Trans>
  ),
  [Action.EMOJI_DELETE]: ({ actor, namedTarget }) => (
    <Trans>
      {actor} deleted the emoji {namedTarget}.
    </Trans>
  ),
  // The target isn't used here or for pins, so the channel is the only detail about the message
  // that the sentence can give.
  [Action.MESSAGE_DELETE]: ({ actor, channel }) =>
    channel ? (
      <Trans>
        {actor} deleted a message in {channel}.
      </Trans>
    ) : (
      <Trans>{actor} deleted a message.</Trans>
    ),
  [Action.MESSAGE_PIN]: ({ actor, channel }) =>
    channel ? (
      <Trans>
        {actor} pinned a message in {channel}.
      </Trans>
    ) : (
      <Trans>{actor} pinned a message.</Trans>
    ),
  [Action.MESSAGE_UNPIN]: ({ actor, channel }) =>
    channel ? (
      <Trans>
        {actor} unpinned a message in {channel}.
      </Trans>
    ) : (
      <Trans>{actor} unpinned a message.</Trans>
    ),
  [Action.STICKER_CREATE]: ({ actor, namedTarget }) => (
    <Trans>
      {actor} added the sticker {namedTarget}.
    </Trans>
  ),
  [Action.STICKER_UPDATE]: ({ actor, namedTarget }) => (
    <Trans>
      {actor} updated the sticker {namedTarget}.
    </Trans>
  ),
  [Action.STICKER_DELETE]: ({ actor, namedTarget }) => (
    <Trans>
      {actor} deleted the sticker {namedTarget}.
    </Trans>
  ),
  // A value of 7 gives "pruned members inactive for 7 days" with the period in bold. The explicit
  // space is needed because JSX drops whitespace at a line break, and for the same reason the full
  // stop on its own line follows the bold text directly.
  [Action.MEMBER_PRUNE]: ({ actor, pruneDays }) =>
    pruneDays ? (
      <Trans>
        {actor} pruned members inactive for{" "}
        <strong>
          <Plural value={pruneDays} one="# day" other="# days" />
        </strong>
        .
      </Trans>
    ) : (
      <Trans>{actor} pruned inactive members.</Trans>
    ),
  // Without a known destination the sentence still says that the member changed channels, but not
  // where to.
  [Action.MEMBER_MOVE]: ({ actor, targetMember, channel }) =>
    channel ? (
      <Trans>
        {actor} moved {targetMember} to {channel}.
      </Trans>
    ) : (
      <Trans>
        {actor} moved {targetMember} to another voice channel.
      </Trans>
    ),
  // Count and channel can each be missing, which makes four sentences. A count of 12 with the
  // channel "general" gives "deleted 12 messages in general", and with neither known the text is
  // "deleted multiple messages".
  [Action.MESSAGE_BULK_DELETE]({ actor, deletedCount, channel }) {
    if (!deletedCount)
      return channel ? (
        <Trans>
          {actor} deleted multiple messages in {channel}.
        </Trans>
      ) : (
        <Trans>{actor} deleted multiple messages.</Trans>
      );
    // Only the variant with a channel has a space after the bold count, since in the other the
    // full stop has to follow at once.
    return channel ? (
      <Trans>
        {actor} deleted{" "}
        <strong>
          <Plural value={deletedCount} one="# message" other="# messages" />
        </strong>{" "}
        in {channel}.
      </Trans>
    ) : (
      <Trans>
        {actor} deleted{" "}
        <strong>
          <Plural value={deletedCount} one="# message" other="# messages" />
        </strong>
        .
      </Trans>
    );
  },
};

/**
 * Says only that something was done to the target, because there is no wording for the action
 * itself. It takes the same parts as the functions in the table, so a caller can use it in place
 * of a missing one.
 */
export const describeUnknownAction = ({ actor, targetEntity }: SummaryParts) => (
  <Trans>
    {actor} performed an audit action on {targetEntity}.
  </Trans>
);
