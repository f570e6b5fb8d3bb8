import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { Tooltip } from "@/uikit/tooltip/Tooltip";

interface SubmitTooltipProps {
  hasConsent: boolean;
  /** The labels of the required fields that are still empty. */
  missing: readonly string[];
  children: ReactNode;
}

/** Explains why the button below can't be pressed yet. */
export const SubmitTooltip = observer(function SubmitTooltip({ hasConsent, missing, children }: SubmitTooltipProps) {
  const fieldList = missing.join(", ");
  const text = !hasConsent
    ? t`You must agree to the Terms of Service and Privacy Policy to create an account`
    : fieldList && t`Please fill out the following fields: ${{ fieldList }}`;

  return (
    <Tooltip text={text} position="top">
      {/* Gets the pointer events that a disabled button doesn't. On touch screens, a tap shows the reason. */}
      <fieldset
        onPointerUp={({ pointerType }) => {
          if (text && pointerType === "touch") ToastStore.createToast({ type: "info", children: text, timeout: 3000 });
        }}
      >
        {children}
      </fieldset>
    </Tooltip>
  );
});
