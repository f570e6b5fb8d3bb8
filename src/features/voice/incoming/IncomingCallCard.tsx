import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { PointerEvent } from "react";
import { useEffect, useRef, useState } from "react";
import { WindowStore } from "@/core/window/WindowStore";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { leaveFullscreenFor } from "@/uikit/layers/leaveFullscreenFor";
import { useEscape } from "@/uikit/layers/useEscape";
import { ignoreCall } from "@/voice/calls/CallActionCreators";
import { clampCard, type Point } from "./cardPosition";
import styles from "./IncomingCall.module.css";
import { IncomingCallContent } from "./IncomingCallContent";

interface IncomingCallCardProps {
  channel: ChannelRecord;
  position: Point;
  onDragEnd: (position: Point) => void;
}

const DRAG_THRESHOLD = 6;

/** The card of a ringing call. It doesn't take the focus: an Enter meant for a message must not answer the call. */
export const IncomingCallCard = observer(function IncomingCallCard({
  channel,
  position,
  onDragEnd,
}: IncomingCallCardProps) {
  const card = useRef<HTMLDivElement>(null);
  const press = useRef<Point>(null);
  const [dragged, setDragged] = useState<Point>();
  const { x, y } = dragged ?? position;

  function handlePointerDown(event: PointerEvent) {
    if (event.button !== 0) return;
    event.preventDefault();
    event.currentTarget.setPointerCapture(event.pointerId);
    press.current = { x: event.clientX, y: event.clientY };
  }

  function handlePointerMove({ clientX, clientY }: PointerEvent) {
    if (!press.current) return;
    const [dx, dy] = [clientX - press.current.x, clientY - press.current.y];
    if (dragged || Math.hypot(dx, dy) > DRAG_THRESHOLD)
      setDragged(clampCard({ x: position.x + dx, y: position.y + dy }, WindowStore.windowSize));
  }

  function handleRelease() {
    press.current = null;
    if (dragged) onDragEnd(dragged);
    setDragged(undefined);
  }

  useEffect(() => leaveFullscreenFor(card.current!), []);
  useEscape(
    () => card.current?.contains(document.activeElement) ?? false,
    () => ignoreCall(channel.id),
  );

  return (
    <div
      ref={card}
      role="alertdialog"
      aria-label={`${t`Incoming call`}, ${getChannelDisplayName(channel)}`}
      tabIndex={-1}
      className={styles.card}
      // A click on the card doesn't take the focus from a text field, nor from a picture in full view, which uses keys.
      onMouseDown={(event) => event.preventDefault()}
      // The position is computed for the height of a DM's card. A group's card is taller.
      style={{ translate: `${x}px clamp(var(--native-titlebar-height, 0px), ${y}px, 100vh - 100%)` }}
    >
      <div
        aria-hidden
        className={styles.handle}
        onPointerDown={handlePointerDown}
        onPointerMove={handlePointerMove}
        onLostPointerCapture={handleRelease}
      />
      <IncomingCallContent channel={channel} />
    </div>
  );
});
