import { useLingui } from "@lingui/react/macro";
import { ChatsCircleIcon } from "@phosphor-icons/react/dist/csr/ChatsCircle";
import { observer } from "mobx-react-lite";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { UserStore } from "@/stores/users/UserStore";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";

/** Beside the private conversations, while none of them is open. */
export const NothingOpen = observer(function NothingOpen() {
  const { t } = useLingui();
  const user = UserStore.currentUser;
  if (!user) return null;
  const name = user.displayName;
  return (
    <StatusSlate
      fullHeight
      Icon={ChatsCircleIcon}
      title={t`Good to see you, ${{ name }}`}
      description={t`Choose a conversation from the list, or begin with a note that only you can read.`}
      actions={[
        {
          text: t`Write a note to yourself`,
          variant: "secondary",
          onClick: () => transitionTo(Routes.dmChannel(user.id)),
        },
      ]}
    />
  );
});
