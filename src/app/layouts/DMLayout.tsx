import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { Link } from "@/router/Link";
import { Routes } from "@/router/Routes";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { SidebarLayout } from "./SidebarLayout";

/** Private conversations, and the pages that belong to no community. */
export const DMLayout = observer(function DMLayout({ children }: { children?: ReactNode }) {
  return (
    <SidebarLayout
      sidebar={ChannelStore.dmChannels.map((channel) => (
        <Link key={channel.id} to={Routes.dmChannel(channel.id)}>
          {channel.name}
        </Link>
      ))}
    >
      {children}
    </SidebarLayout>
  );
});
