import { colorToHex } from "@/core/util/ColorUtils";
import styles from "./SubjectRow.module.css";

const DEFAULT_ROLE_COLOR = "#99aab5";

export function RoleDot({ color }: { color: number }) {
  return <span className={styles.dot} style={{ background: color ? colorToHex(color) : DEFAULT_ROLE_COLOR }} />;
}
