import styles from "./GuildNavbarSkeleton.module.css";

const GROUPS = [3, 2, 4];

/** Stands for a community's channels while there are none to show. */
export function GuildNavbarSkeleton() {
  return (
    <div className={styles.skeleton} aria-hidden="true">
      <span className={styles.header} />
      {GROUPS.map((channels) => (
        <div key={channels} className={styles.group}>
          <span className={styles.category} />
          {Array.from({ length: channels }, (_, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the pills never change
            <span key={index} className={styles.channel} style={{ width: `${56 + ((index * 23 + channels * 17) % 36)}%` }} />
          ))}
        </div>
      ))}
    </div>
  );
}
