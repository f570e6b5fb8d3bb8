import type { AuthSession, BackupCode, Passkey } from "../account";
import { flag, nullable, shape, string, text, time } from "./fields";

export const normalizeAuthSession = shape<AuthSession>({
  id: string,
  approx_last_used_at: nullable(time),
  client_os: text,
  client_platform: text,
  client_location: nullable(string),
});

export const normalizePasskey = shape<Passkey>({
  id: string,
  name: text,
  created_at: time,
  last_used_at: nullable(time),
});

export const normalizeBackupCode = shape<BackupCode>({ code: string, consumed: flag });
