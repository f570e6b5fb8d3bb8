import styles from "./Privacy.module.css";

export function InfoList({ title, items }: { title: string; items: readonly string[] }) {
  return (
    <div className={styles.info}>
      <h4>{title}</h4>
      <ul>
        {items.map((item) => (
          <li key={item}>{item}</li>
        ))}
      </ul>
    </div>
  );
}
