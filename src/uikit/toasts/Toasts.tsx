import { observer } from "mobx-react-lite";
import { createPortal } from "react-dom";
import { keepFieldFocus } from "../focus/fieldFocus";
import { Presence } from "../layout/Presence";
import { Toast } from "./Toast";
import { ToastStore } from "./ToastStore";
import styles from "./Toasts.module.css";

/** Draws and announces the current toast. Mounted once. */
export const Toasts = observer(function Toasts() {
  const toast = ToastStore.currentToast;
  return createPortal(
    // A `status` is atomic by default, and the screen reader Orca doesn't read a button in an atomic region.
    <div className={styles.region} role="status" aria-atomic={false} data-toasts="" onMouseDown={keepFieldFocus}>
      <Presence oneAfterAnother>{toast && <Toast key={toast.id} id={toast.id} data={toast.data} />}</Presence>
    </div>,
    document.body,
  );
});
