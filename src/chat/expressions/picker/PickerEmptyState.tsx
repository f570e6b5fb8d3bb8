import { SmileySadIcon } from "@phosphor-icons/react/dist/csr/SmileySad";
import type { ComponentProps } from "react";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import styles from "./ExpressionPicker.module.css";

type SlateProps = ComponentProps<typeof StatusSlate>;

interface PickerEmptyStateProps extends Partial<SlateProps> {
  title: SlateProps["title"];
  /** Without a search field the picker's tab takes the focus, or the next keys would go to the page. */
  isAlone?: boolean;
}

const focusTab = (state: HTMLElement | null) =>
  state?.closest('[role="dialog"]')?.querySelector<HTMLElement>('[role="tab"][aria-selected="true"]')?.focus();

export function PickerEmptyState({ isAlone = false, ...props }: PickerEmptyStateProps) {
  return (
    <div ref={isAlone ? focusTab : undefined} role="status" className={styles.centered}>
      <StatusSlate Icon={SmileySadIcon} {...props} />
    </div>
  );
}
