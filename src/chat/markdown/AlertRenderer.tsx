import { i18n, type MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";
import { InfoIcon } from "@phosphor-icons/react/dist/csr/Info";
import { LightbulbIcon } from "@phosphor-icons/react/dist/csr/Lightbulb";
import { SealWarningIcon } from "@phosphor-icons/react/dist/csr/SealWarning";
import { WarningIcon } from "@phosphor-icons/react/dist/csr/Warning";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import type { CSSProperties, ReactNode } from "react";
import styles from "./AlertRenderer.module.css";
import type { AlertType } from "./parser/MarkdownNode";

const TYPES: Record<AlertType, { icon: ReactNode; title: MessageDescriptor; color: string }> = {
  Note: {
    icon: <InfoIcon size={16} weight="bold" aria-hidden />,
    title: msg({ message: "Note", context: "callout heading" }),
    color: "--alert-note-color",
  },
  Tip: { icon: <LightbulbIcon size={16} weight="bold" aria-hidden />, title: msg`Tip`, color: "--alert-tip-color" },
  Important: {
    icon: <WarningIcon size={16} weight="bold" aria-hidden />,
    title: msg`Important`,
    color: "--alert-important-color",
  },
  Warning: {
    icon: <SealWarningIcon size={16} weight="bold" aria-hidden />,
    title: msg`Warning`,
    color: "--alert-warning-color",
  },
  Caution: {
    icon: <WarningCircleIcon size={16} weight="bold" aria-hidden />,
    title: msg`Caution`,
    color: "--alert-caution-color",
  },
};

interface AlertRendererProps {
  type: AlertType;
  children: ReactNode;
}

/** A quote that asks for attention. */
export const AlertRenderer = observer(function AlertRenderer({ type, children }: AlertRendererProps) {
  const { icon, title, color } = TYPES[type];
  return (
    <div className={styles.alert} style={{ "--alert-color": `var(${color})` } as CSSProperties}>
      <div className={styles.title}>
        {icon}
        {i18n._(title)}
      </div>
      <div>{children}</div>
    </div>
  );
});
