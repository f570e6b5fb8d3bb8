import { Hono } from "hono";
import { cors } from "hono/cors";
import { applyFaults } from "./faults.ts";
import { serveNeighbours } from "./hosts.ts";
import { Refusal } from "./refusal.ts";
import { applications } from "./routes/applications.ts";
import { auth } from "./routes/auth.ts";
import { channels } from "./routes/channels.ts";
import { collections } from "./routes/collections.ts";
import { communities } from "./routes/communities.ts";
import { devices, handoffStatus } from "./routes/devices.ts";
import { expressions } from "./routes/expressions.ts";
import { extras } from "./routes/extras.ts";
import { farewell } from "./routes/farewell.ts";
import { gifs } from "./routes/gifs.ts";
import { instance } from "./routes/instance.ts";
import { invites } from "./routes/invites.ts";
import { confirmations, loginSteps } from "./routes/loginSteps.ts";
import { me } from "./routes/me.ts";
import { media } from "./routes/media.ts";
import { members } from "./routes/members.ts";
import { messages } from "./routes/messages.ts";
import { outside } from "./routes/outside.ts";
import { packs } from "./routes/packs.ts";
import { pins } from "./routes/pins.ts";
import { premium, shop } from "./routes/premium.ts";
import { privateChannels } from "./routes/privateChannels.ts";
import { profiles } from "./routes/profiles.ts";
import { reactions } from "./routes/reactions.ts";
import { readStates } from "./routes/readStates.ts";
import { recovery } from "./routes/recovery.ts";
import { relationships } from "./routes/relationships.ts";
import { reports } from "./routes/reports.ts";
import { roles } from "./routes/roles.ts";
import { schedules } from "./routes/schedule.ts";
import { searches } from "./routes/search.ts";
import { security } from "./routes/security.ts";
import { signUp } from "./routes/signUp.ts";
import { site } from "./routes/site.ts";
import { testDoor } from "./routes/testDoor.ts";
import { webhookDoor, webhooks } from "./routes/webhooks.ts";
import { state } from "./state.ts";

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
    exposeHeaders: ["x-nembra-sudo-mode-jwt"],
  }),
);

app.use(serveNeighbours);

app.onError((error, c) => {
  if (error instanceof Refusal) return c.json(error.body, error.status as 400);
  console.error(error);
  return c.json({ code: "INTERNAL_ERROR", message: "Something went wrong on our side. Please try again." }, 500);
});
app.notFound((c) => c.json({ code: "NOT_FOUND", message: "There is nothing at this address." }, 404));

if (process.env.PLATFORM_TEST) app.route("/", testDoor);
app.use("/api/*", (c, next) => {
  state.origin = new URL(c.req.url).origin;
  return next();
});
app.use("/api/*", applyFaults);

app.route("/", instance);
app.route("/", media);
app.route("/", confirmations);
app.route("/", webhookDoor);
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
  communities,
  channels,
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
  messages,
  reactions,
  premium,
  applications,
  reports,
  farewell,
  extras,
];
for (const area of areas) api.route("/", area);
app.route("/api/v1", api);
