import { ArrowLeftIcon } from "@phosphor-icons/react/dist/csr/ArrowLeft";
import { Button } from "@/uikit/buttons/Button";
import { useWayBack } from "@/uikit/settings/useWayBack";
import styles from "./Editor.module.css";

/** Leads from a phone's editor to its list. */
export function BackButton({ onClick, children }: { onClick: () => void; children: string }) {
  useWayBack(onClick);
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
