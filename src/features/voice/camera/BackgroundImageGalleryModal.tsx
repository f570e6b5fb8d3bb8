/*
 * Lets the user pick no background, blur or a stored custom one, and add files with the picker or
 * by dropping them. A choice is written to the voice settings and closes the modal. Uploads go
 * through `addBackground`, which also selects the new background, and the modal closes only if
 * that succeeds. Without premium, a new file takes the place of the one shown, so `confirmReplace`
 * asks first.
 */
import { plural, t } from "@lingui/core/macro";
import { DropIcon } from "@phosphor-icons/react/dist/csr/Drop";
import { ProhibitIcon } from "@phosphor-icons/react/dist/csr/Prohibit";
import { UploadSimpleIcon } from "@phosphor-icons/react/dist/csr/UploadSimple";
import { observer } from "mobx-react-lite";
import type { DragEvent } from "react";
import { useState } from "react";
import { openConfirm } from "@/uikit/modals/dialogs";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { classes } from "@/uikit/styles/classes";
import { openFilePicker } from "@/uikit/util/openFilePicker";
import { updateVoiceSettings, VoiceSettingsStore } from "@/voice/settings/VoiceSettingsStore";
import { PremiumCard } from "../PremiumCard";
import { BackgroundItem } from "./BackgroundItem";
import { addBackground, BACKGROUND_TYPES, getMaxBackgrounds, hasRoomForBackground } from "./backgroundActions";
import styles from "./Camera.module.css";
import { CustomBackgroundItem } from "./CustomBackgroundItem";

export const BackgroundImageGalleryModal = observer(function BackgroundImageGalleryModal() {
  const close = useCloseModal();
  // A count, because moving the pointer between children also fires `dragenter` and `dragleave`.
  const [dragDepth, setDragDepth] = useState(0);
  const { hasPremium, backgroundImages, backgroundImageId } = VoiceSettingsStore;
  const maxBackgroundImages = getMaxBackgrounds();
  // With three stored backgrounds and a limit of 1, only the newest is shown. `toSorted` makes a
  // copy, so the array in the store keeps its order.
  const customs = backgroundImages
    .toSorted((one, other) => other.createdAt - one.createdAt)
    .slice(0, maxBackgroundImages);
  // Counts what is shown, not what is stored, so three stored backgrounds without premium read "1
  // / 1".
  const backgroundCount = customs.length;

  // The id is "none", "blur" or that of a custom background.
  function select(id: string) {
    updateVoiceSettings({ backgroundImageId: id });
    close();
  }
  // `addBackground` shows its own errors, so after a failure the modal just stays open for another
  // try.
  async function upload(file: File | undefined) {
    if (file && (await addBackground(file))) close();
  }
  async function pick() {
    // The limit is checked before the picker opens, so nobody chooses a file in vain. If the
    // picker returns an empty list, the first item is undefined and `upload` does nothing.
    if (hasRoomForBackground()) await upload((await openFilePicker({ accept: BACKGROUND_TYPES.join(",") }))[0]);
  }
  // The caller decides what follows the confirmation: a drop passes on the file it already has,
  // while the replace button passes `pick`, so the file is chosen afterwards.
  const confirmReplace = (replace: () => Promise<void>) =>
    void openConfirm({
      title: t`Replace Background?`,
      description: t`You can only have one custom background on the free tier. Uploading a new one will replace your existing background.`,
      primaryText: t`Replace`,
      primaryVariant: "primary",
      onPrimary: () => void replace(),
    });
  // Browsers accept a drop only if the default of `dragover` is prevented, which is why that event
  // uses this wrapper without a handler. Preventing the default of `drop` keeps the browser from
  // opening the file itself.
  const onDrag = (handle?: (event: DragEvent) => void) => (event: DragEvent) => {
    event.preventDefault();
    event.stopPropagation();
    handle?.(event);
  };

  return (
    <ModalRoot size="medium">
      <ModalHeader title={t`Choose Background`} />
      <ModalContent>
        <section
          className={classes(styles.content, styles.gallery)}
          aria-label={t`Background selection area with drag and drop support`}
          onDragEnter={onDrag(() => setDragDepth((depth) => depth + 1))}
          onDragLeave={onDrag(() => setDragDepth((depth) => depth - 1))}
          onDragOver={onDrag()}
          onDrop={onDrag((event) => {
            // A drop ends the drag without a final `dragleave`, so the count would stay above 0
            // and the overlay would remain.
            setDragDepth(0);
            // Only the first file is used. It is taken out at once, because the event's drag data
            // is no longer available when the user confirms later.
            const [file] = event.dataTransfer.files;
            if (file && !hasPremium && backgroundCount > 0) confirmReplace(() => upload(file));
            else void upload(file);
          })}
        >
          <div className={styles.grid}>
            <BackgroundItem isSelected={backgroundImageId === "none"} onClick={() => select("none")}>
              <ProhibitIcon size={24} weight="bold" />
              {t`No Background`}
              <small>{t`Show your actual background`}</small>
            </BackgroundItem>
            <BackgroundItem isSelected={backgroundImageId === "blur"} onClick={() => select("blur")}>
              <DropIcon size={24} weight="bold" />
              {t`Blur`}
              <small>{t`Blur your background`}</small>
            </BackgroundItem>
            {(hasPremium || backgroundCount === 0) && (
              <BackgroundItem aria-description={t`Upload Custom Background`} onClick={() => void pick()}>
                <UploadSimpleIcon size={24} weight="bold" />
                {hasPremium ? t`Upload` : t`Upload Custom Background`}
                <small>{hasPremium ? t`Add a custom background` : t`Click or drag and drop`}</small>
              </BackgroundItem>
            )}
            {customs.map(({ id }) => (
              <CustomBackgroundItem
                key={id}
                id={id}
                onSelect={() => select(id)}
                onReplace={hasPremium ? undefined : () => confirmReplace(pick)}
              />
            ))}
          </div>
          <div className={styles.note}>
            <p>
              {plural(backgroundCount, {
                one: `${backgroundCount} / ${maxBackgroundImages} custom background`,
                other: `${backgroundCount} / ${maxBackgroundImages} custom backgrounds`,
              })}
            </p>
            <p>{t`Supported: JPG, PNG, GIF, WebP, MP4. Max size: 10MB.`}</p>
          </div>
          <PremiumCard
            title={t`Unlock More Backgrounds with Orvanite`}
          >{t`Upgrade to store up to 15 custom backgrounds and unlock HD video quality, higher frame rates, and more.`}</PremiumCard>
          {dragDepth > 0 && <div className={classes(styles.notice, styles.drop)}>{t`Drop to upload background`}</div>}
        </section>
      </ModalContent>
    </ModalRoot>
  );
});
