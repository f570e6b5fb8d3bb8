import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ChannelType } from "@/core/api/constants";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { Select } from "@/uikit/select/Select";
import type { OverviewProps } from "./useOverviewForm";

const NONE = "";

interface ChannelSelectProps extends OverviewProps {
  field: "afk_channel_id" | "system_channel_id";
  type: ChannelType;
  label: string;
  description: string;
  noneLabel: string;
}

export const ChannelSelect = observer(function ChannelSelect({
  guild,
  form,
  field,
  type,
  noneLabel,
  ...texts
}: ChannelSelectProps) {
  const channels = ChannelStore.getListedChannels(guild.id).filter((channel) => channel.type === type);
  return (
    <Select
      {...texts}
      placeholder={t`Select a channel`}
      options={[
        { value: NONE, label: noneLabel },
        ...channels.map((channel) => ({ value: channel.id, label: getChannelDisplayName(channel) })),
      ]}
      error={form.getError(field)}
      value={form.values[field] ?? NONE}
      onChange={(id) => form.setValue(field, id || null)}
    />
  );
});
