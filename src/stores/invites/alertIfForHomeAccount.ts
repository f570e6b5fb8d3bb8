import { t } from "@lingui/core/macro";
import { isNotFound } from "@/core/http/FetchedEntries";
import { HttpClient } from "@/core/http/HttpClient";
import { getInstanceName } from "@/core/instance/getInstanceName";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { alertFailure } from "@/uikit/modals/alertFailure";
import { openAlert } from "@/uikit/modals/dialogs";

/**
 * Returns whether the home instance has an invite or gift at this path, and tells the user if so. Also returns true if
 * that can't be checked. Call it before asking another instance, which must not learn codes of the home instance.
 */
export async function alertIfForHomeAccount(url: string): Promise<boolean> {
  try {
    const home = await RuntimeConfigStore.fetchHome();
    await HttpClient.get({ url, caller: { api: home.apiEndpoint, token: null } });
    void openAlert({
      title: t`Switch Accounts`,
      message: t`This link is for an account at ${{ home: getInstanceName(home) }}. Switch to one and open the link again.`,
    });
    return true;
  } catch (error) {
    if (isNotFound(error)) return false;
    alertFailure(error, t`This link couldn't be checked`, "");
    return true;
  }
}
