import type { Icon } from "@phosphor-icons/react/dist/lib/types";
import type { ReactNode } from "react";
import { use } from "react";
import { NativeDragRegion } from "./NativeDragRegion";
import styles from "./PageHeader.module.css";
import { PageHeaderTools } from "./PageHeaderTools";

/** The header of a page that isn't a channel. */
export function PageHeader({ Icon, title, children }: { Icon?: Icon; title: string; children?: ReactNode }) {
  const tools = use(PageHeaderTools);
  return (
    <NativeDragRegion as="header" className={styles.header}>
      {Icon && <Icon size={20} weight="fill" className={styles.icon} aria-hidden="true" />}
      {/* Announced: after the sign-in, nothing has the focus, and a screen reader would be silent. */}
      <h1 aria-live="polite" className={styles.title}>
        {title}
      </h1>
      {children}
      <div className={styles.tools}>{tools}</div>
    </NativeDragRegion>
  );
}
