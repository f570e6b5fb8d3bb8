import { autorun } from "mobx";
import { createRoot } from "react-dom/client";
import { getNativePlatform } from "@/core/shell/nativePlatform";
import { NativeTitlebar } from "./NativeTitlebar";

let isMounted = false;

/** Draws the title bar in its own React root, so that it still works while a dialog is open and after a crash. */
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
