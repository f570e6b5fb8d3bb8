import { plural } from "@lingui/core/macro";
import { FolderIcon } from "@phosphor-icons/react/dist/csr/Folder";
import { FolderOpenIcon } from "@phosphor-icons/react/dist/csr/FolderOpen";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { GuildReadStateStore } from "@/stores/readStates/GuildReadStateStore";
import { GuildListItem } from "./GuildListItem";
import { RailItem } from "./RailItem";
import type { RailFolder } from "./railEntries";

interface GuildFolderItemProps {
  folder: RailFolder;
  selectedGuildId: string | null;
}

/** Several communities behind one tile. It opens by itself when the user is in one of them. */
export const GuildFolderItem = observer(function GuildFolderItem({ folder, selectedGuildId }: GuildFolderItemProps) {
  const [isExpanded, setIsExpanded] = useState(false);
  const holdsSelected = folder.guilds.some((guild) => guild.id === selectedGuildId);
  const mentionCount = folder.guilds.reduce((sum, guild) => sum + GuildReadStateStore.getMentionCount(guild.id), 0);

  useEffect(() => {
    if (holdsSelected) setIsExpanded(true);
  }, [holdsSelected]);

  const Icon = isExpanded ? FolderOpenIcon : FolderIcon;
  return (
    <>
      <RailItem
        onClick={() => setIsExpanded(!isExpanded)}
        name={folder.name?.trim() || plural(folder.guilds.length, { one: "# community", other: "# communities" })}
        isExpanded={isExpanded}
        hasUnread={folder.guilds.some((guild) => GuildReadStateStore.hasUnread(guild.id))}
        mentionCount={isExpanded ? 0 : mentionCount}
      >
        <Icon
          size={24}
          weight="fill"
          color={folder.color ? `#${folder.color.toString(16).padStart(6, "0")}` : undefined}
        />
      </RailItem>
      {isExpanded &&
        folder.guilds.map((guild) => (
          <GuildListItem key={guild.id} guild={guild} isSelected={guild.id === selectedGuildId} />
        ))}
    </>
  );
});
