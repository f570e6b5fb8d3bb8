import { formatDate, formatShortRelative } from "@/core/util/DateUtils";
import { useRedraw } from "@/uikit/hooks/useRedraw";
import { Tooltip } from "@/uikit/tooltip/Tooltip";

export function InviteAge({ createdAt }: { createdAt: string }) {
  useRedraw();
  return (
    <Tooltip text={formatDate(createdAt, { dateStyle: "full", timeStyle: "medium" })}>
      <time dateTime={createdAt}>{formatShortRelative(createdAt)}</time>
    </Tooltip>
  );
}
