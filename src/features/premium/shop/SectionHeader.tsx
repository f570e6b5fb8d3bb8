import styles from "./Shop.module.css";

export function SectionHeader({ title, description }: { title: string; description?: string }) {
  return (
    <header className={styles.header}>
      <h2>{title}</h2>
      {description && <p>{description}</p>}
    </header>
  );
}
