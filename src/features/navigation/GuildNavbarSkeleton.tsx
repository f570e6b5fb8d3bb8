import styles from "./GuildNavbarSkeleton.module.css";

/** The widths of the channels in each category, in percent. */
const GROUPS = [
  [72, 56, 64],
  [60, 76],
  [56, 68, 50, 74],
];

/** A placeholder for a list of channels while there are none to show. */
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
