import { CheckCircleIcon } from "@phosphor-icons/react/dist/csr/CheckCircle";
import { XCircleIcon } from "@phosphor-icons/react/dist/csr/XCircle";
import { type CSSProperties, useEffect, useEffectEvent, useState } from "react";
import { getHeaderEnd } from "./getHeaderEnd";
import { type ToastData, ToastStore } from "./ToastStore";
import styles from "./Toasts.module.css";

const SHORTEST = 1500;
export function Toast({ id, data }: { id: string; data: ToastData }) {
  const [headerEnd] = useState(getHeaderEnd);
  const dismiss = () => ToastStore.destroyToast(id);
  const handleTimeout = useEffectEvent(() => (data.onTimeout ?? dismiss)());
  const handleClose = useEffectEvent(() => data.onClose?.());

  useEffect(() => {
    const timer = setTimeout(handleTimeout, Math.max(data.timeout ?? SHORTEST, SHORTEST));
    return () => clearTimeout(timer);
  }, [data.timeout]);
  useEffect(() => () => handleClose(), []);

  return (
    <button
      type="button"
      className={styles.toast}
      style={{ "--header-end": `${headerEnd}px` } as CSSProperties}
      onClick={data.onClick ?? dismiss}
    >
      {data.type === "success" && <CheckCircleIcon size={18} weight="fill" className={styles.success} />}
      {data.type === "error" && <XCircleIcon size={18} weight="fill" className={styles.error} />}
      <span>{data.children}</span>
    </button>
  );
}
