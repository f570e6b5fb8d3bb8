import { loadOrShowError } from "@/uikit/util/loading";

const load = () => import("./messageAlerts");
type MessageAlerts = Awaited<ReturnType<typeof load>>["messageAlerts"];

export function showMessageAlert<Name extends keyof MessageAlerts>(
  name: Name,
  ...details: Parameters<MessageAlerts[Name]>
): void {
  void loadOrShowError(load).then((loaded) => {
    const show = loaded?.messageAlerts[name] as ((...details: unknown[]) => void) | undefined;
    show?.(...details);
  });
}
