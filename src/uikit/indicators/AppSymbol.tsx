import { t } from "@lingui/core/macro";
import { ChatsCircleIcon } from "@phosphor-icons/react/dist/csr/ChatsCircle";
import { observer } from "mobx-react-lite";
import type { ComponentProps } from "react";

/** The program's mark, in the colour of the text around it. */
export const AppSymbol = observer(function AppSymbol(props: ComponentProps<typeof ChatsCircleIcon>) {
  return <ChatsCircleIcon weight="fill" role="img" aria-label={t`Nembra application symbol`} {...props} />;
});
