import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import { DisabledOperation } from "@/core/api/constants";
import type { Invite } from "@/core/wire/invites";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import type { InviteLimits } from "@/stores/invites/inviteActions";
import { createChannelInvite, getInviteLink } from "@/stores/invites/inviteActions";
import { getInviteCapability } from "@/stores/invites/inviteCapability";
import { useForm } from "@/uikit/forms/useForm";
import { WarningAlert } from "@/uikit/indicators/WarningAlert";
import { CopyLinkSection } from "@/uikit/inputs/CopyLinkSection";
import { useEscape } from "@/uikit/layers/useEscape";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import styles from "../invites.module.css";
import { RecipientList } from "../recipients/RecipientList";
import { InviteLinkSettings } from "./InviteLinkSettings";
import { InviteValidity } from "./InviteValidity";

const DEFAULT_LIMITS: InviteLimits = { max_age: 604_800, max_uses: 0, temporary: false };

/** Offers an invite link to send, copy or change. Creates one when it opens, unless the community has a vanity URL. */
export const InviteLinkViews = observer(function InviteLinkViews({
  channel,
  guild,
}: {
  channel: ChannelRecord;
  guild: GuildRecord;
}) {
  const { vanityUrlCode } = getInviteCapability(channel.id, guild.id);
  const [invite, setInvite] = useState<Invite>();
  const [isEditing, setIsEditing] = useState(false);
  const form = useForm({
    initialValues: DEFAULT_LIMITS,
    async onSubmit(_, limits) {
      setInvite(await createChannelInvite(channel.id, limits));
      setIsEditing(false);
    },
  });
  const { failure } = form;
  useEscape(isEditing, () => setIsEditing(false));

  const createFirst = useEffectEvent(() => void (invite || form.submit()));
  useEffect(() => {
    if (!vanityUrlCode) createFirst();
  }, [vanityUrlCode]);

  // The focused button has disappeared with the link's settings, so the button that opens them takes the focus.
  const editButton = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    if (!isEditing) editButton.current?.focus();
  }, [isEditing]);

  const code = vanityUrlCode ?? invite?.code;
  const link = code ? getInviteLink(code) : "";
  const guildName = guild.name;
  const arePaused =
    guild.features.has("INVITES_DISABLED") || Boolean(guild.disabledOperations & DisabledOperation.INVITES);
  const channelName = channel.name;

  function renderValidity() {
    if (vanityUrlCode) return t`This invite link never expires.`;
    if (!invite) return failure ? null : t`Creating a link...`;
    return (
      <>
        <InviteValidity invite={invite} />{" "}
        <button ref={editButton} type="button" className={styles.textButton} onClick={() => setIsEditing(true)}>
          {t`Edit invite link`}
        </button>
      </>
    );
  }

  return (
    <>
      {isEditing ? (
        <InviteLinkSettings form={form} onCancel={() => setIsEditing(false)} />
      ) : (
        <ModalHeader title={t`Invite friends to ${guildName}`}>
          <p className={styles.destination}>
            <Trans>
              Recipients will be taken to <ChannelIcon channel={channel} size={16} /> <strong>{channelName}</strong>
            </Trans>
          </p>
          {arePaused && (
            <WarningAlert className={styles.warning}>{t`Invites to this community are paused.`}</WarningAlert>
          )}
        </ModalHeader>
      )}
      {/* Stays mounted, to remember who has been invited. */}
      <div style={{ display: isEditing ? "none" : "contents" }}>
        <RecipientList
          content={form.isSubmitting ? "" : link}
          sendLabel={t`Invite`}
          failureText={t`Failed to send invite`}
        />
        <footer className={styles.linkFooter}>
          <CopyLinkSection
            label={t`or send an invite link to a friend:`}
            placeholder={t`Invite link`}
            link={link}
            footer={renderValidity()}
          />
          {!link && failure && (
            <WarningAlert className={styles.warning} link={{ label: t`Retry`, onClick: () => void form.submit() }}>
              {failure}
            </WarningAlert>
          )}
        </footer>
      </div>
    </>
  );
});
