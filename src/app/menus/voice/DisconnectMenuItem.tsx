import { PhoneDisconnectIcon } from "@phosphor-icons/react/dist/csr/PhoneDisconnect";
import type { ReactNode } from "react";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { disconnectConnection } from "@/voice/moderation";
import type { VoiceStateRecord } from "@/voice/state/VoiceStateManager";

export function DisconnectMenuItem({ states, children }: { states: readonly VoiceStateRecord[]; children: ReactNode }) {
  return (
    <MenuItem danger icon={<PhoneDisconnectIcon weight="fill" />} onClick={() => states.forEach(disconnectConnection)}>
      {children}
    </MenuItem>
  );
}
