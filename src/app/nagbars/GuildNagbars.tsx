import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { UserStore } from "@/stores/users/UserStore";
import { onDemand } from "@/uikit/util/onDemand";
import { chooseGuildNagbars } from "./chooseGuildNagbars";
import { NagbarSlot } from "./NagbarSlot";

const GuildNagbarContainer = onDemand(() => import("./GuildNagbarContainer"));

/** The notice bars about a community, above its open channel. */
export const GuildNagbars = observer(function GuildNagbars(props: { guild: GuildRecord; channelId: Id }) {
  const user = UserStore.currentUser;
  const nagbars = user ? chooseGuildNagbars(user, props.guild, props.channelId) : [];
  return (
    <NagbarSlot count={nagbars.length}>
      <GuildNagbarContainer nagbars={nagbars} guild={props.guild} />
    </NagbarSlot>
  );
});
