import styles from "./ImagePreviewField.module.css";

interface ImagePreviewFieldProps {
  imageUrl: string | null;
  placeholderText: string;
  altText: string;
}

export function ImagePreviewField({ imageUrl, placeholderText, altText }: ImagePreviewFieldProps) {
  if (!imageUrl) return <div className={styles.preview}>{placeholderText}</div>;
  return <img src={imageUrl} alt={altText} draggable={false} className={styles.preview} />;
}
