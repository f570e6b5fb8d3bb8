import { t } from "@lingui/core/macro";
import { SmileySadIcon } from "@phosphor-icons/react/dist/csr/SmileySad";
import { observer } from "mobx-react-lite";
import { replaceWith } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";

/** In the place of a private channel that is gone. It offers the way back, since a phone shows nothing else. */
export const MissingConversation = observer(function MissingConversation(texts: {
  title: string;
  description?: string;
}) {
  const back = { text: t`Back to Messages`, variant: "secondary" as const, onClick: () => replaceWith(Routes.ME) };
  return <StatusSlate Heading="h1" fullHeight Icon={SmileySadIcon} {...texts} actions={[back]} />;
});
