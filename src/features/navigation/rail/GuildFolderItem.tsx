import { plural } from "@lingui/core/macro";
import { FolderOpenIcon } from "@phosphor-icons/react/dist/csr/FolderOpen";
import { observer } from "mobx-react-lite";
import { type CSSProperties, useEffect, useState } from "react";
import { GuildIcon } from "@/avatars/GuildIcon";
import { colorToHex } from "@/core/util/ColorUtils";
import { GuildReadStateStore } from "@/stores/readStates/GuildReadStateStore";
import styles from "./GuildFolderItem.module.css";
import { GuildListItem } from "./GuildListItem";
import { RailItem } from "./RailItem";
import type { RailFolder } from "./railEntries";

const PREVIEWED = 4;

interface GuildFolderItemProps {
  folder: RailFolder;
  selectedGuildId: string | null;
}

/** A folder of communities. It expands by itself when the user opens one of them. */
export const GuildFolderItem = observer(function GuildFolderItem({ folder, selectedGuildId }: GuildFolderItemProps) {
  const [isExpanded, setIsExpanded] = useState(false);
  const holdsSelected = folder.guilds.some((guild) => guild.id === selectedGuildId);
  const mentionCount = folder.guilds.reduce((sum, guild) => sum + GuildReadStateStore.getMentionCount(guild.id), 0);

  const selectedInside = holdsSelected ? selectedGuildId : null;
  useEffect(() => {
    if (selectedInside) setIsExpanded(true);
  }, [selectedInside]);

  const color = folder.color ? colorToHex(folder.color) : undefined;
  return (
    <>
      <RailItem
        onClick={() => setIsExpanded(!isExpanded)}
        name={folder.name?.trim() || plural(folder.guilds.length, { one: "# community", other: "# communities" })}
        isExpanded={isExpanded}
        hasUnread={folder.guilds.some((guild) => GuildReadStateStore.hasUnread(guild.id))}
        mentionCount={mentionCount}
      >
        <span className={styles.folder} style={{ "--folder-color": color } as CSSProperties}>
          {isExpanded || holdsSelected ? (
            <FolderOpenIcon size={24} weight="fill" />
          ) : (
            folder.guilds.slice(0, PREVIEWED).map((guild) => <GuildIcon key={guild.id} guild={guild} size={14} />)
          )}
        </span>
      </RailItem>
      {isExpanded &&
        folder.guilds.map((guild) => (
          <GuildListItem key={guild.id} guild={guild} isSelected={guild.id === selectedGuildId} />
        ))}
    </>
  );
});
