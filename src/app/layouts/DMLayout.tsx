import type { ReactNode } from "react";
import { GlobalHeaderTools } from "@/app/header/GlobalHeaderTools";
import { DMList } from "@/features/navigation/dms/DMList";
import { QuickSwitcherButton } from "@/features/quick-switcher/QuickSwitcherButton";
import { PageHeaderTools } from "@/uikit/layout/PageHeaderTools";
import { openQuickSwitcher } from "../quickSwitcher/openQuickSwitcher";
import { SidebarLayout } from "./SidebarLayout";

/** Shows the list of conversations beside a private channel, or beside another page that belongs to no community. */
export function DMLayout({ children }: { children?: ReactNode }) {
  const search = <QuickSwitcherButton onClick={() => void openQuickSwitcher()} />;
  return (
    <SidebarLayout sidebar={<DMList search={search} />}>
      <PageHeaderTools value={<GlobalHeaderTools />}>{children}</PageHeaderTools>
    </SidebarLayout>
  );
}
