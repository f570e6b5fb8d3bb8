import type { ReactNode } from "react";
import { AuthLayout } from "@/features/sign-in/AuthLayout";
import { loadSignedIn } from "../start/loadSignedIn";

/** The frame of the sign-in pages. What comes after them is fetched while people are busy with the form. */
export function AuthRouteLayout({ children }: { children: ReactNode }) {
  // If it doesn't come, that is told when it is needed.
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
