import type { ReactNode } from "react";
import styles from "./GuildUnavailableScreen.module.css";

interface GuildUnavailableScreenProps {
  icon: ReactNode;
  title: string;
  description: string;
}

/** In place of the channel, when there is none to show. */
export function GuildUnavailableScreen({ icon, title, description }: GuildUnavailableScreenProps) {
  return (
    <div className={styles.screen}>
      {icon}
      <h1 className={styles.title}>{title}</h1>
      <p>{description}</p>
    </div>
  );
}
