import { classes } from "../styles/classes";
import styles from "./SplashBackdrop.module.css";

/** Fills its positioned parent with a community's splash. The app's own backdrop shows until that has loaded. */
export function SplashBackdrop({ url, className }: { url?: string | null; className?: string }) {
  return (
    <div className={classes(styles.backdrop, className)}>
      {url && (
        <img
          key={url}
          src={url}
          alt=""
          loading="lazy"
          draggable={false}
          onLoad={(event) => event.currentTarget.toggleAttribute("data-loaded", true)}
        />
      )}
    </div>
  );
}
