import type { ReactNode } from "react";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import styles from "./SecurityRow.module.css";

interface SecurityGroupProps {
  title: string;
  description?: string;
  /** Shown below the rows. */
  notice?: ReactNode;
  children: ReactNode;
}

/** A subsection whose `SecurityRow`s share a frame. */
export function SecurityGroup({ title, description, notice, children }: SecurityGroupProps) {
  return (
    <SettingsTabSubsection title={title} description={description}>
      <div className={styles.rows}>{children}</div>
      {notice}
    </SettingsTabSubsection>
  );
}
