import { t } from "@lingui/core/macro";
import { CompassIcon } from "@phosphor-icons/react/dist/csr/Compass";
import { HouseIcon } from "@phosphor-icons/react/dist/csr/House";
import { LinkIcon } from "@phosphor-icons/react/dist/csr/Link";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import styles from "./AddGuildModal.module.css";
import { CreateGuildForm } from "./CreateGuildForm";
import { JoinGuildForm } from "./JoinGuildForm";

type View = "landing" | "create_guild" | "join_guild";

export const AddGuildModal = observer(function AddGuildModal({ initialView = "landing" }: { initialView?: View }) {
  const close = useCloseModal();
  const [view, setView] = useState(initialView);

  function explore() {
    close();
    transitionTo(Routes.DISCOVERY);
  }

  const choices = [
    { icon: <HouseIcon weight="fill" />, label: t`Create Community`, onClick: () => setView("create_guild") },
    { icon: <LinkIcon weight="bold" />, label: t`Join Community`, onClick: () => setView("join_guild") },
    { icon: <CompassIcon weight="fill" />, label: t`Explore Communities`, onClick: explore },
  ];

  return (
    <ModalRoot size="small" centered>
      {view === "create_guild" && <CreateGuildForm />}
      {view === "join_guild" && <JoinGuildForm />}
      {view === "landing" && (
        <>
          <ModalHeader title={t`Add a Community`} />
          <ModalContent className={styles.landing}>
            <p>{t`Create a new community or join an existing one.`}</p>
            <div className={styles.choices}>
              {choices.map(({ icon, label, onClick }) => (
                <button key={label} type="button" className={styles.choice} onClick={onClick}>
                  {icon}
                  {label}
                </button>
              ))}
            </div>
          </ModalContent>
        </>
      )}
    </ModalRoot>
  );
});
