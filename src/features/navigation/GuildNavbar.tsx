import { observer } from "mobx-react-lite";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { ChannelList } from "./ChannelList";
import { NavbarHeader } from "./NavbarHeader";

/** Beside the rail: the community's name above its channels. */
export const GuildNavbar = observer(function GuildNavbar({ guild }: { guild: GuildRecord }) {
  return (
    <>
      <NavbarHeader title={guild.name} />
      <ChannelList key={guild.id} guild={guild} />
    </>
  );
});
