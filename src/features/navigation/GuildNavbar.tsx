import { t } from "@lingui/core/macro";
import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import { observer } from "mobx-react-lite";
import { openGuildMenuBelow } from "@/open/guilds";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { NavRowButton } from "@/uikit/layout/NavRowButton";
import { ChannelList } from "./ChannelList";
import { NavbarHeader } from "./NavbarHeader";

/** Beside the rail: the community's name above its channels. */
export const GuildNavbar = observer(function GuildNavbar({ guild }: { guild: GuildRecord }) {
  return (
    <>
      <NavbarHeader title={guild.name}>
        <NavRowButton
          aria-label={t`Community menu`}
          aria-haspopup="menu"
          onPointerEnter={openGuildMenuBelow.preload}
          onClick={(event) => void openGuildMenuBelow(event, { guildId: guild.id })}
        >
          <CaretDownIcon size={16} weight="bold" />
        </NavRowButton>
      </NavbarHeader>
      <ChannelList key={guild.id} guild={guild} />
    </>
  );
});
