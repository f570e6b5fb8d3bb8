import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import { type ReactNode, useState } from "react";
import styles from "./Accordion.module.css";
import { classes } from "./classes";
import { Presence } from "./Presence";

interface AccordionProps {
  id: string;
  title: ReactNode;
  description?: ReactNode;
  defaultExpanded?: boolean;
  /** Leaves it to the owner whether it is open. */
  expanded?: boolean;
  onExpandedChange?: (isExpanded: boolean) => void;
  className?: string;
  children: ReactNode;
}

/** A heading that unfolds what belongs to it. */
export function Accordion({
  id,
  title,
  description,
  defaultExpanded = false,
  expanded,
  onExpandedChange,
  className,
  children,
}: AccordionProps) {
  const [isOwnExpanded, setIsOwnExpanded] = useState(defaultExpanded);
  const [hasMoved, setHasMoved] = useState(false);
  const isExpanded = expanded ?? isOwnExpanded;
  const contentId = `${id}-content`;

  function toggle() {
    setHasMoved(true);
    setIsOwnExpanded(!isExpanded);
    onExpandedChange?.(!isExpanded);
  }

  return (
    <section id={id} className={className}>
      <button
        type="button"
        className={styles.header}
        aria-expanded={isExpanded}
        aria-controls={isExpanded ? contentId : undefined}
        onClick={toggle}
      >
        <span className={styles.text}>
          <span className={styles.title}>{title}</span>
          {description && <span className={styles.description}>{description}</span>}
        </span>
        <CaretDownIcon size={20} weight="bold" className={styles.caret} />
      </button>
      <Presence>
        {isExpanded && (
          <div key="content" id={contentId} className={classes(styles.region, hasMoved && styles.animated)}>
            <div className={styles.content}>{children}</div>
          </div>
        )}
      </Presence>
    </section>
  );
}
