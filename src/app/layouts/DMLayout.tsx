import type { ReactNode } from "react";
import { DMList } from "@/features/navigation/dms/DMList";
import { QuickSwitcherButton } from "@/features/quick-switcher/QuickSwitcherButton";
import { openQuickSwitcher, preloadQuickSwitcher } from "../quickSwitcher/openQuickSwitcher";
import { SidebarLayout } from "./SidebarLayout";

/** Private conversations, and the pages that belong to no community. */
export function DMLayout({ children }: { children?: ReactNode }) {
  const search = <QuickSwitcherButton onClick={() => void openQuickSwitcher()} onIntent={preloadQuickSwitcher} />;
  return <SidebarLayout sidebar={<DMList search={search} />}>{children}</SidebarLayout>;
}
