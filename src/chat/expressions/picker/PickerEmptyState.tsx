import { SmileySadIcon } from "@phosphor-icons/react/dist/csr/SmileySad";
import type { ComponentProps } from "react";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import styles from "./ExpressionPicker.module.css";

type SlateProps = ComponentProps<typeof StatusSlate>;

export function PickerEmptyState(props: Partial<SlateProps> & Pick<SlateProps, "title">) {
  return (
    <div role="status" className={styles.centered}>
      <StatusSlate Icon={SmileySadIcon} {...props} />
    </div>
  );
}
