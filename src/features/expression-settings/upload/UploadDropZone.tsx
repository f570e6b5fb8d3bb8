import { t } from "@lingui/core/macro";
import { UploadSimpleIcon } from "@phosphor-icons/react/dist/csr/UploadSimple";
import { observer } from "mobx-react-lite";
import { type DragEvent, useState } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import styles from "./Upload.module.css";

interface UploadDropZoneProps {
  description: string;
  onFiles: (files: File[]) => void;
}

export const UploadDropZone = observer(function UploadDropZone({ description, onFiles }: UploadDropZoneProps) {
  const [isOver, setIsOver] = useState(false);

  function handleDrag(event: DragEvent) {
    event.preventDefault();
    event.stopPropagation();
    setIsOver(event.type === "dragover");
    if (event.type === "drop" && event.dataTransfer.files.length > 0) onFiles([...event.dataTransfer.files]);
  }

  // On phones nothing can be dragged, and the page has an upload button.
  if (MobileLayoutStore.enabled) return null;
  return (
    <section
      aria-label={t`Drag and drop area for file upload`}
      data-over={isOver}
      className={styles.dropZone}
      onDragOver={handleDrag}
      onDragLeave={handleDrag}
      onDrop={handleDrag}
    >
      <UploadSimpleIcon size={24} />
      {description}
    </section>
  );
});
