import { CheckCircleIcon } from "@phosphor-icons/react/dist/csr/CheckCircle";
import { XCircleIcon } from "@phosphor-icons/react/dist/csr/XCircle";
import { type CSSProperties, useEffect, useEffectEvent, useState } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { type ToastData, ToastStore } from "./ToastStore";
import styles from "./Toasts.module.css";

const SHORTEST = 1500;
/** A header that begins below this is out of the toast's way. */
const REACH = 70;

/** Where the header of the open dialog, or else of the page, ends. On phones a toast at the top would cover the way out. */
function getHeaderEnd(): number {
  if (!MobileLayoutStore.enabled) return 0;
  const getBoxes = (selector: string) =>
    [...document.querySelectorAll(selector)].map((header) => header.getBoundingClientRect());
  const isInReach = ({ top, height }: DOMRect) => height > 0 && top < REACH;
  const box =
    getBoxes('[role="dialog"]:not([inert], [inert] *) header').findLast(isInReach) ??
    getBoxes("#root header").find(isInReach);
  return box?.bottom ?? 0;
}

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
