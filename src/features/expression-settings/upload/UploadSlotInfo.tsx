import { UploadSimpleIcon } from "@phosphor-icons/react/dist/csr/UploadSimple";
import { type ReactNode, useRef } from "react";
import { Button } from "@/uikit/buttons/Button";
import styles from "./Upload.module.css";

export const formatSlotLimit = (limit: number): string => (Number.isFinite(limit) ? String(limit) : "∞");

interface UploadSlotInfoProps {
  title: string;
  description: string;
  uploadButtonText: string;
  acceptMultiple: boolean;
  onFiles: (files: File[]) => void;
  /** The counts of used slots. */
  children: ReactNode;
}

export function UploadSlotInfo(props: UploadSlotInfoProps) {
  const { title, description, uploadButtonText, acceptMultiple, onFiles, children } = props;
  const input = useRef<HTMLInputElement>(null);
  return (
    <section className={styles.slots}>
      <div>
        <h3>{title}</h3>
        <div className={styles.counts}>{children}</div>
      </div>
      <Button small fitContent leftIcon={<UploadSimpleIcon size={18} />} onClick={() => input.current?.click()}>
        {uploadButtonText}
      </Button>
      <p>{description}</p>
      <input
        ref={input}
        hidden
        type="file"
        accept=".jpg,.jpeg,.png,.gif,.webp,image/*"
        multiple={acceptMultiple}
        onChange={({ target }) => {
          const files = [...(target.files ?? [])];
          target.value = "";
          if (files.length > 0) onFiles(files);
        }}
      />
    </section>
  );
}
