import { useEffect, useEffectEvent, useRef, useState } from "react";
import { useCloseModal } from "@/uikit/modals/ModalContext";

/**
 * For a dialog that turns on the camera or the screen share, and closes once that is on. Closing it earlier calls off the
 * start that is still under way.
 */
export function useTurningOn(setEnabled: (isEnabled: boolean) => Promise<boolean>) {
  const close = useCloseModal();
  const [isStarting, setIsStarting] = useState(false);
  const isPending = useRef(false);
  const callOff = useEffectEvent(() => {
    if (isPending.current) void setEnabled(false);
  });
  useEffect(() => () => callOff(), []);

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
