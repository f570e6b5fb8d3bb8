import { t } from "@lingui/core/macro";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import type { ComponentProps } from "react";
import { classes } from "../styles/classes";
import styles from "./CloseButton.module.css";

export const CloseButton = observer(function CloseButton({ className, ...rest }: ComponentProps<"button">) {
  return (
    <button type="button" aria-label={t`Close`} {...rest} className={classes(styles.button, className)}>
      <XIcon size={18} weight="bold" />
    </button>
  );
});
