import { i18n, type MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";
import type { Icon } from "@phosphor-icons/react";
import { InfoIcon } from "@phosphor-icons/react/dist/csr/Info";
import { LightbulbIcon } from "@phosphor-icons/react/dist/csr/Lightbulb";
import { SealWarningIcon } from "@phosphor-icons/react/dist/csr/SealWarning";
import { WarningIcon } from "@phosphor-icons/react/dist/csr/Warning";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import type { CSSProperties, ReactNode } from "react";
import styles from "./AlertRenderer.module.css";
import type { AlertType } from "./MarkdownNode";

const TYPES: Record<AlertType, { icon: Icon; title: MessageDescriptor; color: string }> = {
  Note: { icon: InfoIcon, title: msg`Note`, color: "--alert-note-color" },
  Tip: { icon: LightbulbIcon, title: msg`Tip`, color: "--alert-tip-color" },
  Important: { icon: WarningIcon, title: msg`Important`, color: "--alert-important-color" },
  Warning: { icon: SealWarningIcon, title: msg`Warning`, color: "--alert-warning-color" },
  Caution: { icon: WarningCircleIcon, title: msg`Caution`, color: "--alert-caution-color" },
};

interface AlertRendererProps {
  type: AlertType;
  children: ReactNode;
}

/** A quote that asks for attention. */
export const AlertRenderer = observer(function AlertRenderer({ type, children }: AlertRendererProps) {
  const { icon: AlertIcon, title, color } = TYPES[type];
  return (
    <div className={styles.alert} style={{ "--alert-color": `var(${color})` } as CSSProperties}>
      <div className={styles.title}>
        <AlertIcon size={16} weight="bold" aria-hidden />
        {i18n._(title)}
      </div>
      <div>{children}</div>
    </div>
  );
});
