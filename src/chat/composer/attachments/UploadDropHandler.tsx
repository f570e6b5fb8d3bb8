import { observer } from "mobx-react-lite";
import { useEffect, useEffectEvent, useState } from "react";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { SlowmodeStore } from "@/stores/drafts/SlowmodeStore";
import { LayerManager } from "@/uikit/layers/LayerManager";
import { useEscape } from "@/uikit/layers/useEscape";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";
import { onDemand } from "@/uikit/util/onDemand";
import { chooseFiles, getFiles, handleUploadFiles } from "./uploadFiles";

const UploadDropModal = onDemand(() => import("./UploadDropModal"));

/**
 * Returns whether the pasted files are only a picture of the pasted text: spreadsheets copy cells as text and as a
 * picture. A text that contains the file's name doesn't count, because some systems add the names of copied files. An
 * address doesn't count either, because Safari adds that of a copied picture.
 */
function isPictureOfText(data: DataTransfer): boolean {
  const text = data.getData("text/plain").trim();
  if (text === "" || data.types.includes("text/uri-list")) return false;
  return [...data.files].every(({ type, name }) => type.startsWith("image/") && !text.includes(name));
}

/** After this time without a `dragover` event, the drag has ended: browsers send one at least twice a second. */
const DRAG_TIMEOUT_MS = 1000;

/** Takes files that are dropped or pasted anywhere in the window, and opens the file picker for the upload shortcut. */
export const UploadDropHandler = observer(function UploadDropHandler({ channel }: { channel: ChannelRecord }) {
  /** How many nested elements the dragged files are over. 0 if nothing is dragged over the window. */
  const [depth, setDepth] = useState(0);
  const [isShiftHeld, setIsShiftHeld] = useState(false);
  useEscape(depth > 0, () => setDepth(0));

  // The listeners outlast a channel switch, so they read the current channel.
  const getChannel = useEffectEvent(() => channel);
  useEffect(() => {
    const listening = new AbortController();
    const options = { signal: listening.signal };
    const isDirect = (event: DragEvent) => event.shiftKey && SlowmodeStore.getRemaining(getChannel().id) === 0;
    function onDrag(type: "dragenter" | "dragover" | "dragleave" | "drop", handle: (event: DragEvent) => void) {
      const listener = (event: DragEvent) => {
        if (event.dataTransfer?.types.includes("Files") && !LayerManager.isPageCovered) handle(event);
      };
      window.addEventListener(type, listener, options);
    }
    onDrag("dragenter", () => setDepth((current) => current + 1));
    onDrag("dragleave", () => setDepth((current) => Math.max(current - 1, 0)));
    // Resets `depth`, which can stay too high: an element that is removed under the pointer gets no `dragleave`.
    let dragTimer: ReturnType<typeof setTimeout> | undefined;
    onDrag("dragover", (event) => {
      setIsShiftHeld(isDirect(event));
      clearTimeout(dragTimer);
      dragTimer = setTimeout(() => setDepth(0), DRAG_TIMEOUT_MS);
    });
    onDrag("drop", (event) => {
      setDepth(0);
      setIsShiftHeld(false);
      handleUploadFiles(getChannel(), getFiles(event.dataTransfer!), isDirect(event));
    });

    function handlePaste(event: ClipboardEvent) {
      if (!event.clipboardData?.files.length || LayerManager.isPageCovered) return;
      if (isPictureOfText(event.clipboardData)) return;
      event.preventDefault();
      event.stopPropagation();
      handleUploadFiles(getChannel(), getFiles(event.clipboardData));
    }
    window.addEventListener("paste", handlePaste, { ...options, capture: true });
    const unsubscribe = ComponentDispatch.subscribe("TEXTAREA_UPLOAD_FILE", ({ channelId }) => {
      if (!channelId || channelId === getChannel().id) void chooseFiles(getChannel());
    });
    return () => {
      listening.abort();
      clearTimeout(dragTimer);
      unsubscribe();
    };
  }, []);

  return depth > 0 && <UploadDropModal channel={channel} isShiftHeld={isShiftHeld} />;
});
