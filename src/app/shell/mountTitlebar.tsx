import { autorun } from "mobx";
import { createRoot } from "react-dom/client";
import { getNativePlatform } from "@/core/shell/nativePlatform";
import { NativeTitlebar } from "./NativeTitlebar";

let isMounted = false;

/** A root of its own: the window can be moved and closed on every screen, behind any dialog and after a crash. */
export function mountTitlebar(): void {
  if (isMounted) return;
  isMounted = true;
  const root = createRoot(document.body.appendChild(document.createElement("div")));
  autorun(() => {
    const { platform, hasOwnTitlebar } = getNativePlatform();
    document.documentElement.classList.toggle("platform-native-desktop", hasOwnTitlebar);
    root.render(hasOwnTitlebar && <NativeTitlebar platform={platform} />);
  });
}
