import { plural } from "@lingui/core/macro";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import { GuildAvailabilityStore } from "@/stores/guilds/GuildAvailabilityStore";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./GuildList.module.css";

export const UnavailableGuildsBadge = observer(function UnavailableGuildsBadge() {
  const unavailableCount = GuildAvailabilityStore.totalUnavailableGuilds;
  if (unavailableCount === 0) return null;
  const text = plural(unavailableCount, {
    one: "# community is temporarily unavailable due to a capacitor malfunction.",
    other: "# communities are temporarily unavailable due to a capacitor malfunction.",
  });
  return (
    <Tooltip text={text} type="error" position="right" size="large" maxWidth="xl">
      <span role="img" className={styles.unavailable}>
        <WarningCircleIcon size={24} weight="fill" />
      </span>
    </Tooltip>
  );
});
