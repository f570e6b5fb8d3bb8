import { formatFullDateTime, formatShortRelative } from "@/core/util/DateUtils";
import { useRedraw } from "@/uikit/hooks/useRedraw";
import { Tooltip } from "@/uikit/tooltip/Tooltip";

export function InviteAge({ createdAt }: { createdAt: string }) {
  useRedraw();
  return (
    <Tooltip text={formatFullDateTime(createdAt)}>
      <time dateTime={createdAt}>{formatShortRelative(createdAt)}</time>
    </Tooltip>
  );
}
