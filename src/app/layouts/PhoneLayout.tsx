import type { ReactNode } from "react";
import { PhoneCallBarSlot } from "@/features/voice/panel/PhoneCallBarSlot";
import { OutlineFrame } from "./OutlineFrame";

/** The frame of the tabs that only phones have. */
export const PhoneLayout = ({ children }: { children: ReactNode }) => (
  <OutlineFrame>
    <PhoneCallBarSlot />
    {children}
  </OutlineFrame>
);
