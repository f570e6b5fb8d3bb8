/*
 * Draws the shared spinner with the settings page's loading style.
 */
import { Spinner } from "../indicators/Spinner";
import styles from "./SettingsPageSpinner.module.css";

export function SettingsPageSpinner() {
  return <Spinner className={styles.loading} />;
}
