import type { Icon, IconProps } from "@phosphor-icons/react";
import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import { HashIcon } from "@phosphor-icons/react/dist/csr/Hash";
import { LinkSimpleIcon } from "@phosphor-icons/react/dist/csr/LinkSimple";
import { NotePencilIcon } from "@phosphor-icons/react/dist/csr/NotePencil";
import { SpeakerHighIcon } from "@phosphor-icons/react/dist/csr/SpeakerHigh";
import { ChannelType } from "@/core/api/constants";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { RestrictedChannelIcon } from "./RestrictedChannelIcon";

// @icon-weights bold

const ICONS: Partial<Record<ChannelType, Icon>> = {
  [ChannelType.GUILD_VOICE]: SpeakerHighIcon,
  [ChannelType.GUILD_CATEGORY]: CaretDownIcon,
  [ChannelType.GUILD_LINK]: LinkSimpleIcon,
  [ChannelType.DM_PERSONAL_NOTES]: NotePencilIcon,
};

/** The icon for a channel's type. */
export function ChannelIcon({ channel, ...rest }: IconProps & { channel: Pick<ChannelRecord, "type" | "nsfw"> }) {
  const isRestricted = channel.type === ChannelType.GUILD_TEXT && channel.nsfw;
  const Icon = isRestricted ? RestrictedChannelIcon : (ICONS[channel.type] ?? HashIcon);
  return <Icon weight="bold" aria-hidden="true" {...rest} />;
}
