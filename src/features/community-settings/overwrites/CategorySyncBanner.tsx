import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { ArrowsClockwiseIcon } from "@phosphor-icons/react/dist/csr/ArrowsClockwise";
import { observer } from "mobx-react-lite";
import { whenEventsReceived } from "@/core/http/whenEventsReceived";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { updatePermissionOverwrites } from "@/stores/channels/channelActions";
import { isSyncedWith } from "@/stores/channels/overwrites";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { Button } from "@/uikit/buttons/Button";
import { WarningAlert } from "@/uikit/indicators/WarningAlert";
import { openConfirm } from "@/uikit/modals/dialogs";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./CategorySyncBanner.module.css";
import { describeLostRights, getSyncLockReason } from "./overwriteLocks";
import { reportOverwritesSave } from "./reportOverwritesSave";

/** Shows whether the channel has the same overwrites as its category, and offers to copy them. */
export const CategorySyncBanner = observer(function CategorySyncBanner({ channel }: { channel: ChannelRecord }) {
  const parent = ChannelStore.getChannel(channel.parentId);
  const guild = GuildStore.getGuild(channel.guildId);
  if (!parent?.isGuildCategory() || !guild) return null;

  const { id: parentId, name } = parent;
  if (isSyncedWith(channel, parent)) {
    return (
      <div className={styles.synced}>
        <ArrowsClockwiseIcon size={16} weight="bold" aria-hidden />
        <p>
          <Trans>
            This channel is synced with the parent category <strong>{name}</strong>.
          </Trans>
        </p>
      </div>
    );
  }

  async function copyOverwrites() {
    await whenEventsReceived();
    const overwrites = ChannelStore.getChannel(parentId)?.permissionOverwrites.values() ?? [];
    await updatePermissionOverwrites(
      channel.id,
      [...overwrites].map((overwrite) => overwrite.toJSON()),
    );
  }
  const confirmSync = () =>
    void openConfirm({
      title: t`Sync with Category`,
      description: [
        t`The channel's own access overrides will be replaced by those of its category.`,
        describeLostRights(channel, parent.permissionOverwrites.values()),
      ]
        .filter(Boolean)
        .join(" "),
      primaryText: t`Sync with Category`,
      onPrimary: () => reportOverwritesSave(copyOverwrites(), t`Channel synced with parent category`),
    });
  const lockReason = getSyncLockReason(guild, channel, parent);
  return (
    <WarningAlert
      actions={
        <Tooltip text={lockReason ?? ""}>
          <div>
            <Button compact variant="secondary" disabled={Boolean(lockReason)} onClick={confirmSync}>
              {t`Sync with Category`}
            </Button>
          </div>
        </Tooltip>
      }
    >
      <Trans>
        This channel is not synced with the parent category <strong>{name}</strong>.
      </Trans>
    </WarningAlert>
  );
});
