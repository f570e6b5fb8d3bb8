/*
 * Draws one section of a page under its `id`, as a plain block with a heading or, with
 * `isAdvanced`, as an accordion. `FoundSectionsContext` decides whether it appears at all.
 */
import { type ReactNode, use } from "react";
import { Accordion } from "../layout/Accordion";
import { FoundSectionsContext } from "./FoundSectionsContext";
import styles from "./Settings.module.css";

interface SettingsSectionProps {
  /** The anchor for the search and the sidebar. */
  id: string;
  title: ReactNode;
  description?: ReactNode;
  /** Makes the section collapsible. */
  isAdvanced?: boolean;
  /**
   * Has no effect unless `isAdvanced` is set.
   */
  defaultExpanded?: boolean;
  children: ReactNode;
}

export function SettingsSection({
  id,
  title,
  description,
  isAdvanced = false,
  defaultExpanded = true,
  children,
}: SettingsSectionProps) {
  const found = use(FoundSectionsContext);
  // Null means that nothing is filtered. An empty set, in contrast, hides the section.
  if (found && !found.has(id)) return null;
  const content = <div className={styles.content}>{children}</div>;
  if (isAdvanced) {
    // While a filter is set, a section starts unfolded even if `defaultExpanded` is false, so that
    // the match is visible.
    return (
      <Accordion
        id={id}
        title={<span className={styles.foldableTitle}>{title}</span>}
        description={description}
        defaultExpanded={defaultExpanded || found !== null}
      >
        {content}
      </Accordion>
    );
  }
  return (
    <section id={id}>
      <header className={styles.sectionHeader}>
        <h3>{title}</h3>
        {description && <p>{description}</p>}
      </header>
      {content}
    </section>
  );
}
