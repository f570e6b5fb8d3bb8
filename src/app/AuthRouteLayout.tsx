import { type ReactNode, Suspense } from "react";
import { AuthLayout } from "@/features/sign-in/AuthLayout";
import { loadSignedIn } from "./loadSignedIn";

/** The frame of the sign-in pages. What comes after them is fetched while people type. */
export function AuthRouteLayout({ children }: { children: ReactNode }) {
  return (
    <div style={{ display: "contents" }} onInput={() => void loadSignedIn()}>
      <AuthLayout>
        <Suspense>{children}</Suspense>
      </AuthLayout>
    </div>
  );
}
