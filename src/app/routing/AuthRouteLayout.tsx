import type { ReactNode } from "react";
import { AuthLayout } from "@/features/sign-in/AuthLayout";
import { loadSignedIn } from "../start/loadSignedIn";

/** The layout of the sign-in pages. Preloads the signed-in chunk on the first interaction. */
export function AuthRouteLayout({ children }: { children: ReactNode }) {
  // A failure is reported when the chunk is needed.
  const handleIntent = () => void loadSignedIn().catch(() => {});

  return (
    <div
      style={{ display: "contents" }}
      onPointerEnter={handleIntent}
      onFocusCapture={handleIntent}
      onInput={handleIntent}
    >
      <AuthLayout>{children}</AuthLayout>
    </div>
  );
}
