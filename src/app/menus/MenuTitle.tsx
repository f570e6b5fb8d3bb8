import type { ReactNode } from "react";
import styles from "./MenuTitle.module.css";

/** The heading of a phone's menu sheet, which names the user, channel or community. */
export function MenuTitle({ picture, detail, children }: { picture: ReactNode; detail?: ReactNode; children: string }) {
  return (
    <div className={styles.title}>
      <span aria-hidden="true">{picture}</span>
      <div className={styles.text}>
        <bdi className={styles.name}>{children}</bdi>
        {typeof detail === "string" ? <bdi>{detail}</bdi> : detail}
      </div>
    </div>
  );
}
