import type { ReactNode } from "react";
import styles from "./SidebarTitle.module.css";

/** The icon and name of the community or channel that the settings belong to. */
export function SidebarTitle({ picture, name }: { picture: ReactNode; name: string }) {
  return (
    <div className={styles.title}>
      <span aria-hidden="true" className={styles.picture}>
        {picture}
      </span>
      <bdi className={styles.name}>{name}</bdi>
    </div>
  );
}
