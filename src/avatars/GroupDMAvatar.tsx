import { UsersIcon } from "@phosphor-icons/react/dist/csr/Users";
import { observer } from "mobx-react-lite";
import type { StatusType } from "@/core/api/constants";
import { getChannelIconUrl, getDefaultAvatarIndex, getUserAvatarUrl } from "@/core/api/imageUrls";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import { UserStore } from "@/stores/users/UserStore";
import styles from "./GroupDMAvatar.module.css";
import { getInitial, getInitials } from "./initials";
import { Picture } from "./Picture";
import { StatusBadge } from "./StatusBadge";
import { getStatusBadgeGeometry } from "./statusBadgeGeometry";

interface Slot {
  size: number;
  top: number;
  left: number;
}

// The places of the members' pictures, by the number of members. All values are fractions of the avatar's size.
const SLOTS: Readonly<Record<number, readonly Slot[]>> = {
  1: [{ size: 1, top: 0, left: 0 }],
  2: [
    { size: 0.7, top: 0.06, left: 0 },
    { size: 0.7, top: 0.24, left: 0.3 },
  ],
  3: [
    { size: 0.68, top: 0.04, left: 0 },
    { size: 0.68, top: 0.04, left: 0.32 },
    { size: 0.68, top: 0.28, left: 0.16 },
  ],
};
const GAP = 2;
const MAX_TRIO_SIZE = 32;
const EMPTY_GROUP_COLORS = ["#dc2626", "#ea580c", "#65a30d", "#2563eb", "#9333ea", "#db2777"];

/** Returns a mask with a hole for each of the `later` pictures, which lie over this one. */
function getMask(slot: Slot, later: readonly Slot[], size: number): string | undefined {
  const holes = later.map((other) => {
    const x = (other.left - slot.left + other.size / 2) * size;
    const y = (other.top - slot.top + other.size / 2) * size;
    return `radial-gradient(circle ${(other.size * size) / 2 + GAP}px at ${x}px ${y}px, transparent 98%, #000)`;
  });
  return holes.join(", ") || undefined;
}

interface GroupDMAvatarProps {
  channel: ChannelRecord;
  size: number;
  isTyping?: boolean;
  /** Adds a badge if any member is online. */
  withStatus?: boolean;
  /** Replaces the members' status. Only "online" has a badge. */
  statusOverride?: StatusType;
}

/** A group's own picture, or else the pictures of its first members. */
export const GroupDMAvatar = observer(function GroupDMAvatar({
  channel,
  size: wantedSize,
  isTyping = false,
  withStatus = false,
  statusOverride,
}: GroupDMAvatarProps) {
  const name = getChannelDisplayName(channel);
  const others = channel.recipientIds.map((id) => UserStore.getUser(id) ?? { id, displayName: "", avatar: null });
  const people = others.length === 1 && UserStore.currentUser ? [...others, UserStore.currentUser] : others.slice(0, 3);
  const slots = SLOTS[people.length] ?? [];
  const size = people.length === 3 && !channel.icon ? Math.min(wantedSize, MAX_TRIO_SIZE) : wantedSize;
  // The avatar of three members is at most 32 px wide. In lists of 40 px avatars, the margin keeps the names aligned.
  const margin = Math.min(GAP * 2, (wantedSize - size) / 2) || undefined;
  const isOnline = statusOverride
    ? statusOverride === "online"
    : withStatus && channel.recipientIds.some((id) => PresenceStore.getStatus(id) === "online");
  const shape = isTyping ? "typing" : "dot";
  const badge = isTyping || isOnline ? getStatusBadgeGeometry(size, shape) : null;

  return (
    <span role="img" aria-label={name} className={styles.group} style={{ width: size, height: size, margin }}>
      <span className={styles.pictures} style={{ clipPath: badge?.clipPath }}>
        {!channel.icon && people.length === 0 ? (
          <span className={styles.empty} style={{ background: EMPTY_GROUP_COLORS[getDefaultAvatarIndex(channel.id)] }}>
            <UsersIcon size={size / 2} weight="fill" />
          </span>
        ) : channel.icon ? (
          <Picture
            id={channel.id}
            initials={getInitials(name)}
            url={getChannelIconUrl(channel.id, channel.icon)}
            size={size}
            className={styles.member}
          />
        ) : (
          people.map((user, index) => {
            const slot = slots[index]!;
            return (
              <Picture
                key={user.id}
                id={user.id}
                initials={getInitial(user.displayName)}
                url={getUserAvatarUrl(user)}
                size={slot.size * size}
                className={styles.member}
                style={{
                  top: slot.top * size,
                  left: slot.left * size,
                  maskImage: getMask(slot, slots.slice(index + 1), size),
                }}
              />
            );
          })
        )}
      </span>
      {badge && <StatusBadge geometry={badge} shape={shape} status="online" />}
    </span>
  );
});
