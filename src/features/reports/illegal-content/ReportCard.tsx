import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import styles from "./Report.module.css";

interface ReportCardProps {
  number: number;
  title: string;
  description: string;
  error?: string | null;
  onSubmit?: () => Promise<void>;
  footer?: ReactNode;
  children: ReactNode;
}

/** One step of the report, as a form. */
export const ReportCard = observer(function ReportCard({
  number,
  title,
  description,
  error,
  onSubmit,
  footer,
  children,
}: ReportCardProps) {
  return (
    <form
      noValidate
      className={styles.card}
      onSubmit={(event) => {
        event.preventDefault();
        void onSubmit?.();
      }}
    >
      <header>
        <p className={styles.eyebrow}>{t`Step ${number}`}</p>
        <h1>{title}</h1>
        <p className={styles.description}>{description}</p>
      </header>
      {error && (
        // Scrolled into view, because the submit button of the long form is far below it.
        <p key={error} ref={scrollIntoView} role="alert" className={styles.error}>
          {error}
        </p>
      )}
      {children}
      {footer && <footer className={styles.footer}>{footer}</footer>}
    </form>
  );
});

function scrollIntoView(element: HTMLElement | null) {
  element?.scrollIntoView({ block: "nearest" });
}
