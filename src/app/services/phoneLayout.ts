import { autorun } from "mobx";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";

/** Sets `data-phone` on the root in the phone layout. Style sheets use it, so that they agree with the components. */
export function followPhoneLayout(): void {
  autorun(() => document.documentElement.toggleAttribute("data-phone", MobileLayoutStore.enabled));
}
