import { when } from "mobx";
import { useEffect } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { replaceWith } from "./RouterUtils";
import { Routes } from "./Routes";

/** For a page that exists in only one layout: opens the home page as soon as the window has the other layout. */
export function useLayoutRedirect(layout: "phone" | "desktop"): void {
  useEffect(
    () =>
      when(
        () => MobileLayoutStore.enabled !== (layout === "phone"),
        () => replaceWith(Routes.ME),
      ),
    [layout],
  );
}
