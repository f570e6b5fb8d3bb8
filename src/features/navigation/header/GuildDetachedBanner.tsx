import { getGuildBannerUrl } from "@/core/api/imageUrls";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import styles from "./MenuHeader.module.css";

const DEFAULT_HEIGHT = 240;

/** The banner of a community that shows it above its channels instead of behind its name. */
export function GuildDetachedBanner({ guild }: { guild: GuildRecord }) {
  const { bannerWidth: width, bannerHeight: height } = guild;
  const url = guild.features.has("DETACHED_BANNER") && getGuildBannerUrl(guild, true);
  if (!url) return null;
  const size = width && height ? { aspectRatio: width / height } : { height: height ?? DEFAULT_HEIGHT };
  return <img className={styles.detachedBanner} style={size} src={url} alt="" draggable={false} />;
}
