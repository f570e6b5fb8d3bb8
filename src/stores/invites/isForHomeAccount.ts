import { t } from "@lingui/core/macro";
import { isNotFound } from "@/core/http/FetchedEntries";
import { HttpClient } from "@/core/http/HttpClient";
import { nameInstance } from "@/core/instance/nameInstance";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { alertFailure } from "@/uikit/modals/alertFailure";
import { openAlert } from "@/uikit/modals/dialogs";

/**
 * Is there an invite or a gift of the home instance at this path, while an account of another one is in use? Then that
 * one must not hear of its code, which lets anybody in or is worth money, and the user is told.
 */
export async function isForHomeAccount(url: string): Promise<boolean> {
  try {
    const home = await RuntimeConfigStore.fetchHome();
    await HttpClient.get({ url, caller: { api: home.apiEndpoint, token: null } });
    void openAlert({
      title: t`Switch Accounts`,
      message: t`This link is for an account at ${{ home: nameInstance(home) }}. Switch to one and open the link again.`,
    });
    return true;
  } catch (error) {
    if (isNotFound(error)) return false;
    alertFailure(error, t`This link couldn't be checked`, "");
    return true;
  }
}
