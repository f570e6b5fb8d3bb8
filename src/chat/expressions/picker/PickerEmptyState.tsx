import { SmileySadIcon } from "@phosphor-icons/react/dist/csr/SmileySad";
import type { ComponentProps } from "react";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import styles from "./ExpressionPicker.module.css";

type SlateProps = ComponentProps<typeof StatusSlate>;

interface PickerEmptyStateProps extends Partial<SlateProps> {
  title: SlateProps["title"];
  /** Whether the picker has no search field. The tab then takes the focus, or the next keys would go to the page. */
  withoutSearchField?: boolean;
}

const focusTab = (state: HTMLElement | null) =>
  state?.closest('[role="dialog"]')?.querySelector<HTMLElement>('[role="tab"][aria-selected="true"]')?.focus();

export function PickerEmptyState({ withoutSearchField = false, ...props }: PickerEmptyStateProps) {
  return (
    <div ref={withoutSearchField ? focusTab : undefined} role="status" className={styles.centered}>
      <StatusSlate Icon={SmileySadIcon} {...props} />
    </div>
  );
}
