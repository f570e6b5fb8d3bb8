import styles from "./members.module.css";

/** Returns a number between 0 and 1, the same for each seed, so that the bars keep their widths between renders. */
function scatter(seed: number): number {
  const value = 10_000 * Math.sin(seed);
  return value - Math.floor(value);
}

export function MemberListSkeletonRow({ index, isHeader }: { index: number; isHeader: boolean }) {
  const seed = index * 17;
  if (isHeader) {
    return (
      <div className={styles.header}>
        <i className={styles.bar} style={{ width: "40%" }} />
      </div>
    );
  }
  return (
    <div className={styles.skeleton}>
      <i className={styles.circle} />
      <div className={styles.lines}>
        <i className={styles.bar} style={{ width: `${40 + 40 * scatter(seed)}%` }} />
        <i className={styles.bar} style={{ width: `${30 + 50 * scatter(seed + 1)}%` }} />
      </div>
    </div>
  );
}
