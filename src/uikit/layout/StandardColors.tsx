import { observer } from "mobx-react-lite";
import type { ComponentProps } from "react";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { classes } from "../styles/classes";
import styles from "./StandardColors.module.css";

/** Keeps the colours and fonts of the program's own theme, so that no style sheet of the user hides the way out of it. */
export const StandardColors = observer(function StandardColors({ className, ...props }: ComponentProps<"div">) {
  const theme = UserSettingsStore.getTheme();
  return <div {...props} className={classes("standard-colors", `theme-${theme}`, styles.standard, className)} />;
});
