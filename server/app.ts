import { Hono } from "hono";
import { cors } from "hono/cors";
import { accountDeletion } from "./auth/accountDeletion.ts";
import { auth } from "./auth/authRoutes.ts";
import { devices, handoffStatus } from "./auth/deviceRoutes.ts";
import { confirmations, loginSteps } from "./auth/loginStepRoutes.ts";
import { recovery } from "./auth/recoveryRoutes.ts";
import { security } from "./auth/securityRoutes.ts";
import { signUp } from "./auth/signUpRoutes.ts";
import { channelRoutes } from "./channels/channelRoutes.ts";
import { privateChannels } from "./channels/privateChannelRoutes.ts";
import { readStates } from "./channels/readStateRoutes.ts";
import { webhookExecution, webhooks } from "./channels/webhookRoutes.ts";
import { expressions } from "./expressions/expressionRoutes.ts";
import { gifs } from "./expressions/gifRoutes.ts";
import { packs } from "./expressions/packRoutes.ts";
import { discovery } from "./guilds/discovery.ts";
import { guildRoutes } from "./guilds/guildRoutes.ts";
import { members } from "./guilds/memberRoutes.ts";
import { roles } from "./guilds/roleRoutes.ts";
import { extras } from "./http/extraRoutes.ts";
import { serveExtraHosts } from "./http/hosts.ts";
import { instance } from "./http/instanceRoutes.ts";
import { outside } from "./http/outsideRoutes.ts";
import { Refusal } from "./http/refusal.ts";
import { site } from "./http/siteRoutes.ts";
import { invites } from "./invites/inviteRoutes.ts";
import { media } from "./media/mediaRoutes.ts";
import { messageRoutes } from "./messages/messageRoutes.ts";
import { pins } from "./messages/pinRoutes.ts";
import { reactions } from "./messages/reactionRoutes.ts";
import { schedules } from "./messages/scheduleRoutes.ts";
import { searches } from "./messages/searchRoutes.ts";
import { state } from "./state.ts";
import { applyFaults } from "./testing/faults.ts";
import { notePageRequests } from "./testing/pageRequests.ts";
import { thinAnswers } from "./testing/sparse.ts";
import { testRoutes } from "./testing/testRoutes.ts";
import { applications } from "./users/applicationRoutes.ts";
import { collections } from "./users/collectionRoutes.ts";
import { me } from "./users/meRoutes.ts";
import { premium, shop } from "./users/premiumRoutes.ts";
import { profiles } from "./users/profileRoutes.ts";
import { push } from "./users/pushRoutes.ts";
import { relationships } from "./users/relationshipRoutes.ts";
import { reports } from "./users/reportRoutes.ts";

export const app = new Hono();

app.use(
  cors({
    origin: "*",
    allowHeaders: [
      "Authorization",
      "Content-Type",
      "Cache-Control",
      "X-Audit-Log-Reason",
      "X-Captcha-Token",
      "X-Captcha-Type",
      "X-Failed-Requests",
      "X-Nembra-Platform",
      "x-Nembra-sudo-mode-jwt",
    ],
    exposeHeaders: ["Date", "x-nembra-sudo-mode-jwt"],
  }),
);

app.use(serveExtraHosts);

app.onError((error, c) => {
  if (error instanceof Refusal) return c.json(error.body, error.status as 400);
  console.error(error);
  return c.json({ code: "INTERNAL_ERROR", message: "Something went wrong on our side. Please try again." }, 500);
});
app.notFound((c) => c.json({ code: "NOT_FOUND", message: "There is nothing at this address." }, 404));

if (process.env.PLATFORM_TEST) {
  app.route("/", testRoutes);
  notePageRequests(app);
}
app.use("/api/*", (c, next) => {
  state.origin = new URL(c.req.url).origin;
  return next();
});
app.use("/api/*", applyFaults);
app.use("/api/*", thinAnswers);

app.route("/", instance);
app.route("/", media);
app.route("/", confirmations);
app.route("/", webhookExecution);
app.route("/outside", outside);
app.route("/api", handoffStatus);
app.route("/", shop);
app.route("/", site);

const api = new Hono();
const areas = [
  auth,
  devices,
  handoffStatus,
  loginSteps,
  signUp,
  recovery,
  me,
  security,
  relationships,
  collections,
  profiles,
  privateChannels,
  discovery,
  guildRoutes,
  channelRoutes,
  members,
  roles,
  packs,
  invites,
  expressions,
  gifs,
  webhooks,
  pins,
  readStates,
  schedules,
  searches,
  messageRoutes,
  reactions,
  premium,
  applications,
  reports,
  accountDeletion,
  extras,
  push,
];
for (const area of areas) api.route("/", area);
app.route("/api/v1", api);
