import { useLingui } from "@lingui/react/macro";
import { NotePencilIcon } from "@phosphor-icons/react/dist/csr/NotePencil";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { Link } from "@/router/Link";
import { useLocation } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import { UserPinnedDMStore } from "@/stores/channels/UserPinnedDMStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { UserStore } from "@/stores/users/UserStore";
import { Scroller } from "@/uikit/layout/Scroller";
import { classes } from "@/uikit/styles/classes";
import styles from "./DMList.module.css";
import { DMListItem } from "./DMListItem";
import { FriendRequestItem } from "./FriendRequestItem";
import { NavbarHeader } from "./NavbarHeader";
import { sortDMs } from "./sortDMs";

/** The private side: the user's own notes, and every conversation, pinned ones first. */
export const DMList = observer(function DMList({ search }: { search: ReactNode }) {
  const { t } = useLingui();
  const { pathname } = useLocation();
  const openChannelId = pathname.split("/")[3];
  const notesId = UserStore.currentUser?.id;
  const { pinned, recent } = sortDMs();
  const requests = RelationshipStore.incomingRequests.flatMap(({ user }) => user ?? []);

  return (
    <>
      <NavbarHeader title={t`Direct messages`}>{MobileLayoutStore.enabled && search}</NavbarHeader>
      {!MobileLayoutStore.enabled && search}
      <Scroller className={styles.scroller}>
        {notesId && (
          <Link
            to={Routes.dmChannel(notesId)}
            className={classes(styles.entry, openChannelId === notesId && styles.open)}
          >
            <NotePencilIcon size={18} weight="bold" aria-hidden="true" />
            {t`Personal Notes`}
          </Link>
        )}
        {requests.length > 0 && (
          <section className={styles.section}>
            <h3 className={styles.heading}>{t`Friend requests`}</h3>
            {requests.map((user) => (
              <FriendRequestItem key={user.id} user={user} />
            ))}
          </section>
        )}
        {[
          { title: t`Pinned`, channels: pinned },
          { title: UserPinnedDMStore.pinnedDMs.length > 0 ? t`Recent` : null, channels: recent },
        ].map(
          ({ title, channels }, index) =>
            channels.length > 0 && (
              <section key={index === 0 ? "pinned" : "recent"} className={styles.section}>
                {title && <h3 className={styles.heading}>{title}</h3>}
                {channels.map((channel) => (
                  <DMListItem key={channel.id} channel={channel} isSelected={channel.id === openChannelId} />
                ))}
              </section>
            ),
        )}
      </Scroller>
    </>
  );
});
