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

/** Spreadsheets copy cells as text and as a picture of it. Some systems put the names of copied files there instead. */
function isPictureOfText(data: DataTransfer): boolean {
  const text = data.getData("text/plain").trim();
  return text !== "" && [...data.files].every(({ type, name }) => type.startsWith("image/") && !text.includes(name));
}

/** Browsers tell at least twice a second that files are still over the window. */
const SILENCE = 1000;

/** Takes files that are dropped or pasted anywhere in the window, and the shortcut that asks for some. */
export const UploadDropHandler = observer(function UploadDropHandler({ channel }: { channel: ChannelRecord }) {
  /** Each element that the drag enters counts up, and each that it leaves counts down. */
  const [depth, setDepth] = useState(0);
  const [isShiftHeld, setIsShiftHeld] = useState(false);
  useEscape(depth > 0, () => setDepth(0));

  // The listeners outlast a channel switch.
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
    // An element that is removed under the pointer is never left.
    let silence: ReturnType<typeof setTimeout> | undefined;
    onDrag("dragover", (event) => {
      setIsShiftHeld(isDirect(event));
      clearTimeout(silence);
      silence = setTimeout(() => setDepth(0), SILENCE);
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
      clearTimeout(silence);
      unsubscribe();
    };
  }, []);

  return depth > 0 && <UploadDropModal channel={channel} isShiftHeld={isShiftHeld} />;
});
