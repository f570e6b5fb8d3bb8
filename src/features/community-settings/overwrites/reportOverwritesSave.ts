import { t } from "@lingui/core/macro";
import { listUnsyncedAccess } from "@/stores/channels/unsyncedAccess";
import { alertFailure } from "@/uikit/modals/alertFailure";
import { openConfirm } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import type { OverwriteDrafts } from "./OverwriteDrafts";
import { describeLostRights } from "./overwriteLocks";

const TIME_TO_READ = 8000;

/** Waits for `request` and shows its outcome. `notes` are added to the toast after a success. */
export async function reportOverwritesSave(
  request: Promise<unknown>,
  text: string,
  notes: readonly string[] = [],
): Promise<void> {
  try {
    await request;
    if (notes.length === 0) ToastStore.success(text);
    else ToastStore.createToast({ type: "success", children: [text, ...notes].join("\n"), timeout: TIME_TO_READ });
  } catch (error) {
    alertFailure(
      error,
      t`Failed to update channel permissions`,
      t`We couldn't save your channel permission changes at this time.`,
    );
  }
}

export async function saveAccess(drafts: OverwriteDrafts): Promise<void> {
  const { guild, channel } = drafts;
  // Read before saving: afterwards, synced channels differ from their category for a moment.
  const notes = guild && channel?.isGuildCategory() ? listUnsyncedAccess(guild.id, channel) : [];
  const save = () => reportOverwritesSave(drafts.save(), t`Channel access updated`, notes);
  const loss = channel && describeLostRights(channel, drafts.overwrites);
  if (loss)
    await openConfirm({ title: t`Save Changes`, description: loss, primaryText: t`Save Changes`, onPrimary: save });
  else await save();
}
