import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { Routes } from "@/router/Routes";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { CopyLinkSection } from "@/uikit/inputs/CopyLinkSection";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import styles from "../invites.module.css";
import { RecipientList } from "../recipients/RecipientList";

const request = loggedRequests("Themes");

async function createThemeLink(css: string): Promise<string> {
  const answer = HttpClient.post<{ id?: string } | null>("/users/@me/themes", { css });
  const id = (await request("create theme share link", answer))?.id;
  if (!id) throw new Error("Missing theme id");
  return RuntimeConfigStore.webAppBaseUrl + Routes.theme(id);
}

export const ShareThemeModal = observer(function ShareThemeModal({ themeCss }: { themeCss: string }) {
  const [link, setLink] = useState("");

  useEffect(() => {
    let isCurrent = true;
    setLink("");
    createThemeLink(themeCss).then(
      (created) => isCurrent && setLink(created),
      (error) => isCurrent && toastFailure(error, t`Failed to generate theme link.`),
    );
    return () => {
      isCurrent = false;
    };
  }, [themeCss]);

  return (
    <ModalRoot size="small" centered>
      <ModalHeader title={t`Share Your Theme`} />
      <RecipientList
        content={link && `${t`Check out my custom theme!`}\n${link}`}
        sendLabel={t`Send`}
        failureText={t`Failed to send theme`}
      />
      <footer className={styles.linkFooter}>
        <CopyLinkSection label={t`Or copy the link:`} link={link} />
      </footer>
    </ModalRoot>
  );
});
