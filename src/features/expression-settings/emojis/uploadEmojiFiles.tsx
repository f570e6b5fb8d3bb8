import { plural, t } from "@lingui/core/macro";
import { isAbortError } from "@/core/http/httpTransport";
import { rememberAccount } from "@/core/window/currentUserId";
import type { Id } from "@/core/wire/common";
import { bulkUploadGuildEmojis, type UploadFailure } from "@/stores/expressions/management/guildExpressionActions";
import { describeFormError } from "@/uikit/forms/describeFormError";
import { openConfirm } from "@/uikit/modals/dialogs";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import styles from "../ExpressionSettings.module.css";
import { EMOJI_LIMITS, nameFromFileName, prepareExpressionImage } from "../upload/prepareExpressionImage";
import { EmojiUploadModal } from "./EmojiUploadModal";
import { MAX_EMOJI_NAME } from "./editEmoji";

const MAX_EMOJIS_PER_UPLOAD = 50;

interface PreparedEmoji {
  name: string;
  image: string;
}

type Failure = UploadFailure & { image?: string };

let lastUpload = 0;

function openNotice(title: string, description: string, failures: readonly Failure[] = []) {
  const rows = failures.map(({ name, error, image }, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: names may repeat, and the list never changes
    <li key={index} className={styles.failure}>
      {/* The type in the URL may be wrong: browsers recognise an image by its content. */}
      {image && <img src={`data:image/png;base64,${image}`} alt="" className={styles.emoji} />}
      <div>
        <strong>{name}</strong>
        <p className={styles.note}>{error || t`Unknown error`}</p>
      </div>
    </li>
  ));
  const preview = rows.length > 0 && <ul className={styles.rows}>{rows}</ul>;
  void openConfirm({ title, description, preview, secondaryText: t`OK` });
}

const hasImageName = ({ name }: File) => /(^|\.)(jpe?g|png|gif|webp)$/i.test(name);

async function prepareAll(files: readonly File[]) {
  const prepared: PreparedEmoji[] = [];
  const failures: Failure[] = [];
  for (const file of files) {
    try {
      if (!hasImageName(file)) throw new Error(t`Please upload JPEG, PNG, WebP, or GIF files only.`);
      const image = await prepareExpressionImage(file, EMOJI_LIMITS);
      prepared.push({ name: nameFromFileName(file.name, MAX_EMOJI_NAME), image });
    } catch (error) {
      failures.push({ name: file.name, error: (error as Error).message });
    }
  }
  return { prepared, failures };
}

function reportResult(successCount: number, totalAttempted: number, failures: readonly Failure[]) {
  if (failures.length === 0) {
    ToastStore.success(
      plural(successCount, { one: "Successfully uploaded # emoji.", other: "Successfully uploaded # emojis." }),
    );
    return;
  }
  if (successCount > 0) ToastStore.success(t`Successfully uploaded ${successCount} of ${totalAttempted} emojis.`);
  openNotice(
    t`Some Emojis Failed to Upload`,
    t`${successCount} of ${totalAttempted} emojis uploaded successfully. The following emojis failed:`,
    failures,
  );
}

/** Lists the refused emoji. A validation error names them by their index in the request: "emojis.3.name". */
function reportRefusal(error: unknown, prepared: readonly PreparedEmoji[], unprepared: readonly Failure[]) {
  const refused = new Map<PreparedEmoji, Failure>();
  for (const [path, message] of Object.entries(describeFormError(error).fields ?? {})) {
    const emoji = prepared[Number(/^emojis\.(\d+)\./.exec(path)?.[1])];
    if (emoji) refused.set(emoji, { ...emoji, error: message });
  }
  if (refused.size === 0)
    return openNotice(t`Upload Failed`, t`Failed to upload emojis. Please try again.`, unprepared);
  openNotice(
    t`Some Emojis Failed to Upload`,
    t`${{ count: refused.size }} of ${{ total: prepared.length }} emojis were not uploaded due to validation errors. The following emojis failed:`,
    [...refused.values(), ...unprepared],
  );
}

/** Uploads up to 50 files as emoji. Files that fail are listed with the reason, and the others are still uploaded. */
export async function uploadEmojiFiles(guildId: Id, given: readonly File[], refresh: () => Promise<void>) {
  if (given.length > MAX_EMOJIS_PER_UPLOAD)
    openNotice(
      t`Too Many Files`,
      t`You can only upload up to ${MAX_EMOJIS_PER_UPLOAD} emojis at once. Only the first ${MAX_EMOJIS_PER_UPLOAD} will be processed.`,
    );
  const files = given.slice(0, MAX_EMOJIS_PER_UPLOAD);
  const count = files.filter(hasImageName).length;
  if (count === 0) return openNotice(t`Invalid File Type`, t`Please upload JPEG, PNG, WebP, or GIF files only.`);

  const key = `emoji-upload-${++lastUpload}`;
  ModalStore.push(<EmojiUploadModal count={count} />, { key });
  const isSameAccount = rememberAccount();
  const { prepared, failures } = await prepareAll(files);
  try {
    if (!isSameAccount()) return;
    if (prepared.length === 0)
      return openNotice(
        t`Failed to Prepare Emojis`,
        t`Unable to prepare any emojis for upload. The following errors occurred:`,
        failures,
      );
    const { success, failed } = await bulkUploadGuildEmojis(guildId, prepared);
    await refresh();
    const refused = failed.map((failure) => ({ ...prepared.find(({ name }) => name === failure.name), ...failure }));
    reportResult(success.length, files.length, [...failures, ...refused]);
  } catch (error) {
    if (!isAbortError(error)) reportRefusal(error, prepared, failures);
  } finally {
    ModalStore.pop(key);
  }
}
