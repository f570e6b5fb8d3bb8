import { t } from "@lingui/core/macro";
import type { FetchedList } from "@/core/http/FetchedList";
import type { Id } from "@/core/wire/common";
import type { Emoji } from "@/core/wire/expressions";
import { deleteGuildEmoji, updateGuildEmoji } from "@/stores/expressions/management/guildExpressionActions";
import { openConfirm } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { canPurge } from "../canPurge";

export const MAX_EMOJI_NAME = 32;

export interface ListedEmoji {
  guildId: Id;
  emoji: Emoji;
  list: FetchedList<Emoji>;
}

function refuse(message: string, cause?: unknown): never {
  ToastStore.error(message);
  throw new Error(message, { cause });
}

/** Shows the new name at once. On failure, restores the old one, tells the user and throws to keep the editor open. */
export async function renameEmoji({ guildId, emoji, list }: ListedEmoji, text: string): Promise<void> {
  const name = text.replace(/\W/g, "");
  if (name.length < 2) refuse(t`Emoji name must be at least 2 characters long`);
  if (name.length > MAX_EMOJI_NAME) refuse(t`Emoji name must be at most 32 characters long`);
  if (name === emoji.name) return;
  const replace = (from: string, to: string) =>
    list.update((all) =>
      all.map((other) => (other.id === emoji.id && other.name === from ? { ...other, name: to } : other)),
    );
  replace(emoji.name, name);
  try {
    await updateGuildEmoji(guildId, emoji.id, name);
  } catch (error) {
    replace(name, emoji.name);
    refuse(t`Failed to update emoji name. Reverted to the previous name.`, error);
  }
}

export const confirmDeleteEmoji = ({ guildId, emoji: { id, name }, list }: ListedEmoji) =>
  openConfirm({
    title: t`Delete Emoji`,
    description: t`Are you sure you want to delete :${name}:? This action cannot be undone.`,
    primaryText: t`Delete`,
    checkboxLabel: canPurge(guildId) && t`Purge this emoji from storage and CDN`,
    async onPrimary(purge) {
      await deleteGuildEmoji(guildId, id, purge);
      list.update((all) => all.filter((other) => other.id !== id));
    },
  });
