import { type ReactNode, useEffect } from "react";
import { AuthLayout } from "@/features/sign-in/AuthLayout";
import { useRouter } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import { loadSignedIn } from "../start/loadSignedIn";

/** Pages that a link of the sign-in form leads to. */
const NEXT_PAGES = [Routes.REGISTER, Routes.FORGOT_PASSWORD];

/** The layout of the sign-in pages. It preloads the next pages, and on the first interaction the signed-in chunk. */
export function AuthRouteLayout({ children }: { children: ReactNode }) {
  const router = useRouter();
  // Without the preload, the card would shrink to its logo while a page's code loads.
  useEffect(() => {
    const timer = setTimeout(() => NEXT_PAGES.forEach((page) => void router.preload(page)), 1000);
    return () => clearTimeout(timer);
  }, [router]);

  // A failure is reported when the chunk is needed.
  const handleIntent = () => void loadSignedIn().catch(() => {});

  return (
    <div style={{ display: "contents" }} onPointerEnter={handleIntent} onInput={handleIntent}>
      <AuthLayout>{children}</AuthLayout>
    </div>
  );
}
