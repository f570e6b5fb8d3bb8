import { t } from "@lingui/core/macro";
import { ChatsCircleIcon } from "@phosphor-icons/react/dist/csr/ChatsCircle";
import { observer } from "mobx-react-lite";
import type { ComponentProps } from "react";

// @icon-weights fill

/** The logo, in the current text colour. */
export const AppSymbol = observer(function AppSymbol(props: ComponentProps<typeof ChatsCircleIcon>) {
  return <ChatsCircleIcon weight="fill" role="img" aria-label={t`Nembra application symbol`} {...props} />;
});
