import { ArrowLeftIcon } from "@phosphor-icons/react/dist/csr/ArrowLeft";
import { Button } from "@/uikit/buttons/Button";
import { useSettingsBackHandler } from "@/uikit/settings/useSettingsBackHandler";
import styles from "./Editor.module.css";

/** On phones, leads from an editor back to its list. */
export function BackButton({ onClick, children }: { onClick: () => void; children: string }) {
  useSettingsBackHandler(onClick);
  return (
    <Button
      small
      variant="secondary"
      className={styles.back}
      leftIcon={<ArrowLeftIcon size={16} weight="bold" />}
      onClick={onClick}
    >
      {children}
    </Button>
  );
}
