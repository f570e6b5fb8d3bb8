import type { Icon } from "@phosphor-icons/react/dist/lib/types";
import type { ReactNode } from "react";
import { Button, type ButtonProps } from "../buttons/Button";
import { classes } from "../styles/classes";
import styles from "./StatusSlate.module.css";

interface SlateAction extends Pick<ButtonProps, "variant" | "fitContent" | "fitContainer"> {
  text: string;
  onClick: () => void;
}

interface StatusSlateProps {
  Icon: Icon;
  title: ReactNode;
  description?: ReactNode;
  actions?: readonly SlateAction[];
  /** Fills the container's height, with the content in the middle. */
  fullHeight?: boolean;
  /** "h1" if the slate is the whole page. */
  Heading?: "h1" | "h2";
}

/** An empty, error or no-access state: icon, title, description and actions. */
export function StatusSlate({
  Icon,
  title,
  description,
  actions = [],
  fullHeight = false,
  Heading = "h2",
}: StatusSlateProps) {
  return (
    <div className={classes(styles.slate, fullHeight && styles.fullHeight)}>
      <Icon size={48} className={styles.icon} aria-hidden="true" />
      <Heading className={styles.title}>{title}</Heading>
      {description && <p className={styles.description}>{description}</p>}
      {actions.length > 0 && (
        <div className={styles.actions}>
          {actions.map(({ text, fitContent = true, ...button }) => (
            <Button key={text} small fitContent={fitContent} {...button}>
              {text}
            </Button>
          ))}
        </div>
      )}
    </div>
  );
}
