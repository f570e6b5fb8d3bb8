import { when } from "mobx";
import { useEffect } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { replaceWith } from "./RouterUtils";
import { Routes } from "./Routes";

/** For a page that exists in one layout only: leads home as soon as the window has the other. */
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
