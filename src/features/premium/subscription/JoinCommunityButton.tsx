import { t } from "@lingui/core/macro";
import { DotsThreeIcon } from "@phosphor-icons/react/dist/csr/DotsThree";
import { observer } from "mobx-react-lite";
import { useId } from "react";
import type { Id } from "@/core/wire/common";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { rejoinLumenaryGuild, rejoinOperatorGuild } from "@/stores/premium/premiumActions";
import { Button } from "@/uikit/buttons/Button";
import { useRequestAction } from "@/uikit/hooks/useRequestAction";
import { ContextMenuStore } from "@/uikit/menus/ContextMenuStore";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { openContextMenuBelow } from "@/uikit/menus/openContextMenu";
import { ModalStore } from "@/uikit/modals/ModalStore";

const findGuild = (feature: string) => GuildStore.getGuilds().find(({ features }) => features.has(feature));

function openGuild(guildId: Id) {
  ModalStore.popAll();
  transitionTo(Routes.guildChannel(guildId, ChannelStore.getFirstChannelId(guildId)));
}

/** Opens or rejoins the two communities for supporters. */
export const JoinCommunityButton = observer(function JoinCommunityButton() {
  const [isBusy, run] = useRequestAction();
  const id = useId();

  function renderMenu() {
    const communities = [
      {
        guild: findGuild("LUMENARY"),
        rejoin: rejoinLumenaryGuild,
        open: t`Open Lumenary Community`,
        join: t`Join Lumenary Community`,
        success: t`You have joined the Lumenary community`,
        failure: t`Failed to rejoin the Lumenary community. Please try again.`,
      },
      {
        guild: findGuild("OPERATOR"),
        rejoin: rejoinOperatorGuild,
        open: t`Open Operators Community`,
        join: t`Join Operators Community`,
        success: t`You have joined the Operators community`,
        failure: t`Failed to rejoin the Operators community. Please try again.`,
      },
    ];
    return (
      <MenuGroup>
        {communities.map(({ guild, rejoin, open, join, ...messages }) => (
          <MenuItem key={open} onClick={() => (guild ? openGuild(guild.id) : void run(rejoin, messages))}>
            {guild ? open : join}
          </MenuItem>
        ))}
      </MenuGroup>
    );
  }

  return (
    <Button
      small
      fitContent
      variant="secondary"
      id={id}
      aria-haspopup="menu"
      aria-expanded={ContextMenuStore.contextMenu?.target?.id === id}
      submitting={isBusy}
      leftIcon={<DotsThreeIcon size={18} weight="bold" />}
      onClick={(event) => openContextMenuBelow(event, renderMenu)}
    >
      {t`Join Community`}
    </Button>
  );
});
