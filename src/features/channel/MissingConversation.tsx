import { t } from "@lingui/core/macro";
import { SmileySadIcon } from "@phosphor-icons/react/dist/csr/SmileySad";
import { observer } from "mobx-react-lite";
import { replaceWith } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";

/** Shown instead of a private channel that no longer exists. Phones need the button: they show no channel list here. */
export const MissingConversation = observer(function MissingConversation(texts: {
  title: string;
  description?: string;
}) {
  const back = { text: t`Back to Messages`, variant: "secondary" as const, onClick: () => replaceWith(Routes.ME) };
  return <StatusSlate Heading="h1" fullHeight Icon={SmileySadIcon} {...texts} actions={[back]} />;
});
