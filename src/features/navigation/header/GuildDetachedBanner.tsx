import { getGuildBannerUrl } from "@/core/api/imageUrls";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import styles from "./MenuHeader.module.css";

const DEFAULT_HEIGHT = 240;

/** The banner above a community's channels. Communities without `DETACHED_BANNER` have it behind their name. */
export function GuildDetachedBanner({ guild }: { guild: GuildRecord }) {
  const { bannerWidth: width, bannerHeight: height } = guild;
  const url = guild.features.has("DETACHED_BANNER") && getGuildBannerUrl(guild, true);
  if (!url) return null;
  const size = width && height ? { aspectRatio: width / height } : { height: height ?? DEFAULT_HEIGHT };
  return <img className={styles.detachedBanner} style={size} src={url} alt="" draggable={false} />;
}
