import { useEffect, useEffectEvent, useRef, useState } from "react";
import { useCloseModal } from "@/uikit/modals/ModalContext";

/**
 * Turns on the camera or the screen share from a dialog, which closes once that is on. If the user closes the dialog
 * earlier, the start is cancelled.
 */
export function useTurningOn(setEnabled: (isEnabled: boolean) => Promise<boolean>) {
  const close = useCloseModal();
  const [isStarting, setIsStarting] = useState(false);
  const isPending = useRef(false);
  const cancelStart = useEffectEvent(() => {
    if (isPending.current) void setEnabled(false);
  });
  useEffect(() => () => cancelStart(), []);

  async function turnOn() {
    setIsStarting(true);
    isPending.current = true;
    const isOn = await setEnabled(true);
    isPending.current = false;
    setIsStarting(false);
    if (isOn) close();
  }
  return { isStarting, turnOn };
}
