import { type ReactNode, useEffect } from "react";
import { AuthLayout } from "@/features/sign-in/AuthLayout";
import { useRouter } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import { loadSignedIn } from "../start/loadSignedIn";

/** Pages that a link of the sign-in form leads to. */
const NEXT_PAGES = [Routes.REGISTER, Routes.FORGOT_PASSWORD];

/** The layout of the sign-in pages. Preloads the next pages when the form has come to rest, and the signed-in chunk on the first interaction. */
export function AuthRouteLayout({ children }: { children: ReactNode }) {
  const router = useRouter();
  // The card would shrink to its logo while a page's code is on its way.
  useEffect(() => {
    const timer = setTimeout(() => NEXT_PAGES.forEach((page) => void router.preload(page)), 1000);
    return () => clearTimeout(timer);
  }, [router]);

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
