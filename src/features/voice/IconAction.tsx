/*
 * Wraps an icon button in a tooltip and uses `name` for both the tooltip and the accessible label,
 * because the icon has no text. The result of `onClick`, possibly a promise, is dropped.
 */
import type { ReactNode } from "react";
import { Button } from "@/uikit/buttons/Button";
import { Tooltip } from "@/uikit/tooltip/Tooltip";

interface IconActionProps {
  icon: ReactNode;
  name: string;
  disabled?: boolean;
  onClick: () => unknown;
}

/** A small square button beside a sound or a background. */
export function IconAction({ icon, name, disabled, onClick }: IconActionProps) {
  return (
    <Tooltip text={name}>
      <Button
        variant="secondary"
        square
        compact
        icon={icon}
        aria-label={name}
        disabled={disabled}
        onClick={() => void onClick()}
      />
    </Tooltip>
  );
}
