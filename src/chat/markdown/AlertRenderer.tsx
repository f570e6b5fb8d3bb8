import { i18n, type MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { CSSProperties, ReactNode } from "react";
import { deferred } from "@/uikit/util/deferred";
import styles from "./AlertRenderer.module.css";
import type { AlertType } from "./parser/MarkdownNode";

const AlertIcon = deferred(() => import("./AlertIcon"));

const TYPES: Record<AlertType, { title: MessageDescriptor; color: string }> = {
  Note: { title: msg({ message: "Note", context: "callout heading" }), color: "--alert-note-color" },
  Tip: { title: msg`Tip`, color: "--alert-tip-color" },
  Important: { title: msg`Important`, color: "--alert-important-color" },
  Warning: { title: msg`Warning`, color: "--alert-warning-color" },
  Caution: { title: msg`Caution`, color: "--alert-caution-color" },
};

interface AlertRendererProps {
  type: AlertType;
  children: ReactNode;
}

/** A callout: a quote with an icon and a heading like "Warning". */
export const AlertRenderer = observer(function AlertRenderer({ type, children }: AlertRendererProps) {
  const { title, color } = TYPES[type];
  return (
    <div className={styles.alert} style={{ "--alert-color": `var(${color})` } as CSSProperties}>
      <div className={styles.title}>
        <span className={styles.icon}>
          <AlertIcon type={type} />
        </span>
        {i18n._(title)}
      </div>
      <div>{children}</div>
    </div>
  );
});
