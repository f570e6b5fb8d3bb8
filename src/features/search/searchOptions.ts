import { t } from "@lingui/core/macro";
import type { Icon } from "@phosphor-icons/react";
import { ChatCircleDotsIcon } from "@phosphor-icons/react/dist/csr/ChatCircleDots";
import { ClockClockwiseIcon } from "@phosphor-icons/react/dist/csr/ClockClockwise";
import { ClockCounterClockwiseIcon } from "@phosphor-icons/react/dist/csr/ClockCounterClockwise";
import { EnvelopeSimpleIcon } from "@phosphor-icons/react/dist/csr/EnvelopeSimple";
import { GlobeIcon } from "@phosphor-icons/react/dist/csr/Globe";
import { HashIcon } from "@phosphor-icons/react/dist/csr/Hash";
import { SparkleIcon } from "@phosphor-icons/react/dist/csr/Sparkle";
import { UsersIcon } from "@phosphor-icons/react/dist/csr/Users";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { SearchScope, SearchSortMode } from "@/stores/search/searchParams";

export interface SearchOption<Value> {
  value: Value;
  label: string;
  description?: string;
  icon: Icon;
}

/** Returns the scopes for a search from this channel. The first one is the default. */
export function getSearchScopeOptions(channel: ChannelRecord): SearchOption<SearchScope>[] {
  const option = (value: SearchScope, icon: Icon, label: string, description: string) => ({
    value,
    icon,
    label,
    description,
  });
  const everywhere = [
    option(
      "all",
      UsersIcon,
      t`All DMs + Communities`,
      t`Across all DMs you've ever been in + all Communities you're currently in`,
    ),
    option(
      "open_dms_and_all_guilds",
      UsersIcon,
      t`Open DMs + Communities`,
      t`Across all DMs you currently have open + all Communities you're currently in`,
    ),
  ];
  if (channel.isPrivate()) {
    return [
      option("current", HashIcon, t`Current DM`, t`Search only in the current DM`),
      option("all_dms", EnvelopeSimpleIcon, t`All DMs`, t`Across all DMs you've ever been in`),
      option("open_dms", ChatCircleDotsIcon, t`Open DMs`, t`Across all DMs you currently have open`),
      ...everywhere,
    ];
  }
  return [
    option("current", HashIcon, t`Current Community`, t`Search only in the current Community`),
    option("all_guilds", GlobeIcon, t`All Communities`, t`Across all Communities you're currently in`),
    option("all_dms", EnvelopeSimpleIcon, t`All DMs Only`, t`Across all DMs you've ever been in only`),
    option("open_dms", ChatCircleDotsIcon, t`Open DMs Only`, t`Across all DMs you currently have open only`),
    ...everywhere,
  ];
}

export const findOption = <Option extends SearchOption<string>>(options: Option[], value: string | undefined): Option =>
  options.find((option) => option.value === value) ?? options[0]!;

export const spansAllGuilds = (scope: SearchScope | undefined): boolean =>
  scope === "all_guilds" || scope === "all" || scope === "open_dms_and_all_guilds";

export function getSortModeOptions(): (SearchOption<SearchSortMode> & { shortLabel: string })[] {
  const isPhone = MobileLayoutStore.enabled;
  return [
    {
      value: "newest",
      icon: ClockClockwiseIcon,
      label: isPhone ? t`Newest First` : t`Newest`,
      shortLabel: t`Newest`,
      description: t`Show most recent messages first`,
    },
    {
      value: "oldest",
      icon: ClockCounterClockwiseIcon,
      label: isPhone ? t`Oldest First` : t`Oldest`,
      shortLabel: t`Oldest`,
      description: t`Show oldest messages first`,
    },
    {
      value: "relevant",
      icon: SparkleIcon,
      label: t`Most Relevant`,
      shortLabel: t`Relevant`,
      description: t`Show most relevant messages first`,
    },
  ];
}
