import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import { type MouseEvent, type ReactNode, useState } from "react";
import { classes } from "../styles/classes";
import styles from "./Accordion.module.css";
import { Presence } from "./Presence";

/** Within this many pixels of its end, a page counts as scrolled to the bottom. */
const NEAR_END = 20;
/** Milliseconds, a little longer than the content takes to unfold. */
const UNFOLDED_MS = 250;

/** Undoes the scroll that the browser's scroll anchoring makes when content collapses. */
function keepInPlace(header: Element, page: Element) {
  const getTop = () => header.getBoundingClientRect().top - page.getBoundingClientRect().top;
  const before = getTop();
  requestAnimationFrame(() => {
    const moved = getTop() - before;
    if (Math.abs(moved) > 1) page.scrollTop += moved;
  });
}

interface AccordionProps {
  id: string;
  title: ReactNode;
  description?: ReactNode;
  defaultExpanded?: boolean;
  /** Makes the accordion controlled. */
  expanded?: boolean;
  onExpandedChange?: (isExpanded: boolean) => void;
  className?: string;
  children: ReactNode;
}

/** A collapsible section. */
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
  const [hasToggled, setHasToggled] = useState(false);
  const isExpanded = expanded ?? isOwnExpanded;
  const contentId = `${id}-content`;

  function toggle(event: MouseEvent) {
    const page = event.currentTarget.closest("[data-settings-scroll-container]");
    // Content that expands at the bottom of the page would be out of view.
    if (page && !isExpanded && page.scrollHeight - page.clientHeight - page.scrollTop <= NEAR_END) {
      const section = event.currentTarget.parentElement;
      setTimeout(() => section?.scrollIntoView({ block: "nearest" }), UNFOLDED_MS);
    }
    if (page && isExpanded) keepInPlace(event.currentTarget, page);
    setHasToggled(true);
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
          <div key="content" id={contentId} className={classes(styles.region, hasToggled && styles.animated)}>
            <div className={styles.content}>{children}</div>
          </div>
        )}
      </Presence>
    </section>
  );
}
