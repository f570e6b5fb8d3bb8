import { CheckCircleIcon } from "@phosphor-icons/react/dist/csr/CheckCircle";
import { XCircleIcon } from "@phosphor-icons/react/dist/csr/XCircle";
import { when } from "mobx";
import { type CSSProperties, useEffect, useEffectEvent, useState } from "react";
import { WindowStore } from "@/core/window/WindowStore";
import { getHeaderEnd } from "./getHeaderEnd";
import { type ToastData, ToastStore } from "./ToastStore";
import styles from "./Toasts.module.css";

const MIN_TIMEOUT_MS = 1500;
export function Toast({ id, data }: { id: string; data: ToastData }) {
  const [headerEnd] = useState(getHeaderEnd);
  const dismiss = () => ToastStore.destroyToast(id);
  const handleTimeout = useEffectEvent(() => (data.onTimeout ?? dismiss)());

  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    // The timeout begins only once the user is back in this window.
    const stopWaiting = when(
      () => WindowStore.isWatched,
      () => {
        timer = setTimeout(handleTimeout, Math.max(data.timeout ?? MIN_TIMEOUT_MS, MIN_TIMEOUT_MS));
      },
    );
    return () => {
      stopWaiting();
      clearTimeout(timer);
    };
  }, [data.timeout]);

  return (
    <button
      type="button"
      className={styles.toast}
      style={{ "--header-end": `${headerEnd}px` } as CSSProperties}
      onClick={data.onClick ?? dismiss}
    >
      {data.type === "success" && <CheckCircleIcon size={18} weight="fill" className={styles.success} aria-hidden />}
      {data.type === "error" && <XCircleIcon size={18} weight="fill" className={styles.error} aria-hidden />}
      <span>{data.children}</span>
    </button>
  );
}
