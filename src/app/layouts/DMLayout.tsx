import type { ReactNode } from "react";
import { DMList } from "@/features/navigation/DMList";
import { SidebarLayout } from "./SidebarLayout";

/** Private conversations, and the pages that belong to no community. */
export function DMLayout({ children }: { children?: ReactNode }) {
  return <SidebarLayout sidebar={<DMList />}>{children}</SidebarLayout>;
}
