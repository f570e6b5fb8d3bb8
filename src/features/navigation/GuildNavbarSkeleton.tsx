import styles from "./GuildNavbarSkeleton.module.css";

/** For each category the widths of its channels, in percent. */
const GROUPS = [
  [72, 56, 64],
  [60, 76],
  [56, 68, 50, 74],
];

/** Stands for a community's channels while there are none to show. */
export function GuildNavbarSkeleton({ withoutHeader = false }) {
  return (
    <div className={styles.skeleton} aria-hidden="true">
      {!withoutHeader && <span className={styles.header} />}
      {GROUPS.map((widths) => (
        <div key={widths.join()} className={styles.group}>
          <span className={styles.category} />
          {widths.map((width) => (
            <span key={width} className={styles.channel} style={{ width: `${width}%` }} />
          ))}
        </div>
      ))}
    </div>
  );
}
