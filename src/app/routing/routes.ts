import { LoginPage } from "@/features/sign-in/LoginPage";
import { getRedirectPath } from "@/router/getRedirectPath";
import { createRootRoute, createRoute } from "@/router/RouteNode";
import { RedirectError } from "@/router/Router";
import { Routes } from "@/router/Routes";
import { SignedInFrame } from "../layouts/SignedInFrame";
import { signedInView } from "../start/loadSignedIn";
import { AuthRouteLayout } from "./AuthRouteLayout";
import { redirectIfAuthenticated, requireSession } from "./guards";
import { landingRoutes } from "./landingRoutes";
import { lazyPage, signedInPage } from "./lazyPage";
import { NotFoundPage } from "./NotFoundPage";

const GuildsLayout = signedInView("GuildsLayout");
const PhoneLayout = signedInView("PhoneLayout");
const FriendsHome = signedInView("FriendsHome");
const GuildLayout = signedInView("GuildLayout");
const ChannelLayout = signedInView("ChannelLayout");

/** All pages of the app. If several paths match, the most specific one wins, whatever their order. */
export const routes = createRootRoute()
  .addChildren([
    createRoute({
      id: "home",
      path: Routes.HOME,
      onEnter: ({ url }) => new RedirectError(Routes.ME + url.search + url.hash),
    }),
    createRoute({ id: "__notFound", path: "/__notfound", component: NotFoundPage }),

    createRoute({ id: "authLayout", layout: AuthRouteLayout }).addChildren([
      createRoute({
        id: "login",
        path: Routes.LOGIN,
        component: LoginPage,
        onEnter: redirectIfAuthenticated(({ search }) =>
          Routes.isHandoff(search) ? undefined : new RedirectError(getRedirectPath(search.get("redirect_to"))),
        ),
      }),
      createRoute({
        id: "register",
        path: Routes.REGISTER,
        onEnter: redirectIfAuthenticated(({ search }) => new RedirectError(getRedirectPath(search.get("redirect_to")))),
        ...lazyPage(() => import("@/features/sign-in/RegisterPage")),
      }),
      ...landingRoutes,
      createRoute({
        id: "forgotPassword",
        path: Routes.FORGOT_PASSWORD,
        onEnter: redirectIfAuthenticated(() => new RedirectError(Routes.ME)),
        ...lazyPage(() => import("@/features/sign-in/ForgotPasswordPage")),
      }),
      createRoute({
        id: "resetPassword",
        path: Routes.RESET_PASSWORD,
        ...lazyPage(() => import("@/features/sign-in/ResetPasswordPage")),
      }),
      createRoute({
        id: "emailRevert",
        path: Routes.EMAIL_REVERT,
        ...lazyPage(() => import("@/features/sign-in/EmailRevertPage")),
      }),
      createRoute({
        id: "verifyEmail",
        path: Routes.VERIFY_EMAIL,
        ...lazyPage(() => import("@/features/sign-in/VerifyEmailPage")),
      }),
      createRoute({
        id: "authorizeIP",
        path: Routes.AUTHORIZE_IP,
        ...lazyPage(() => import("@/features/sign-in/AuthorizeIPPage")),
      }),
      createRoute({
        id: "report",
        path: Routes.REPORT,
        ...lazyPage(() => import("@/features/reports/illegal-content/ReportPage")),
      }),
      createRoute({
        id: "oauthAuthorize",
        path: Routes.OAUTH_AUTHORIZE,
        onEnter: requireSession,
        ...lazyPage(() => import("@/features/sign-in/consent/OAuthAuthorizePage")),
      }),
      createRoute({
        id: "pendingVerification",
        path: Routes.PENDING_VERIFICATION,
        onEnter: requireSession,
        ...lazyPage(() => import("@/features/sign-in/PendingVerificationPage")),
      }),
    ]),

    createRoute({ id: "appLayout", layout: SignedInFrame, onEnter: requireSession }).addChildren([
      createRoute({
        id: "premiumCallback",
        path: Routes.PREMIUM_CALLBACK,
        ...signedInPage("premiumCallback"),
      }),
      createRoute({ id: "phoneLayout", layout: PhoneLayout }).addChildren([
        createRoute({ id: "you", path: Routes.YOU, ...signedInPage("you") }),
        createRoute({ id: "notifications", path: Routes.NOTIFICATIONS, ...signedInPage("notifications") }),
      ]),
      createRoute({ id: "guildsLayout", layout: GuildsLayout }).addChildren([
        createRoute({ id: "channels", path: "/channels/:guildId", layout: GuildLayout }).addChildren([
          // Pages without a guild also have this layout, so that the list of conversations keeps its scroll position.
          createRoute({ id: "me", path: Routes.ME, component: FriendsHome }),
          createRoute({
            id: "discovery",
            path: Routes.DISCOVERY,
            ...signedInPage("discovery"),
          }),
          createRoute({
            id: "bookmarks",
            path: Routes.BOOKMARKS,
            ...signedInPage("saved"),
          }),
          createRoute({
            id: "mentions",
            path: Routes.MENTIONS,
            ...signedInPage("mentions"),
          }),
          createRoute({
            id: "channel",
            path: "/channels/:guildId/:channelId",
            component: ChannelLayout,
          }).addChildren([
            createRoute({ id: "message", path: "/channels/:guildId/:channelId/:messageId", component: ChannelLayout }),
          ]),
        ]),
      ]),
    ]),
  ])
  .build();
