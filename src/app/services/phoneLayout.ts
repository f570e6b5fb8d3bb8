import { autorun } from "mobx";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";

/** Style sheets select the phone layout by `[data-phone]` on the root, so that they always agree with the components. */
export function followPhoneLayout(): void {
  autorun(() => document.documentElement.toggleAttribute("data-phone", MobileLayoutStore.enabled));
}
