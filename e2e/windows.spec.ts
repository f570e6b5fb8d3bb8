/*
 * These browser tests run the web client in several windows of one browser context, which share
 * `localStorage`, and check what the windows share and what each keeps for itself. Tests with two
 * accounts usually start from `openTwoWindows`, the others prepare their pages themselves. Routes
 * and init scripts are installed before a page loads, as they have to catch its first requests and
 * sounds. What one window does reaches another with a delay, so such effects are polled or awaited
 * instead of being read once. The last tests also cover loudness, failing requests and a gateway
 * that stops delivering.
 */
import { expect, type Page, test, type WebSocketRoute } from "@playwright/test";
import { callApi, fillLogin, openAs, openWorld } from "./world.ts";

/**
 * The declaration gives no values. The counters exist only in pages whose test installs an init
 * script, which sets them to 0 again on each load.
 */
declare global {
  interface Window {
    soundCount: number;
    loudestSample: number;
  }
}

/**
 * A locator is looked up anew at each use, so it still works after a reload. Tests use it to see
 * which account a window has.
 */
const ownArea = (page: Page) => page.getByRole("region", { name: "Your account" });

/** Signs Ada in on `page`, and then Ben in a second window of the same browser. */
async function openTwoWindows(page: Page, prepareSecond?: (second: Page) => Promise<unknown>) {
  const { accounts, guild_id, channel_id } = await openWorld(page);
  const [ada, ben] = accounts;
  const channelPath = `/channels/${guild_id}/${channel_id}`;
  // A page of the same context shares its storage with the first one. A new context would be like
  // another browser, and there would be nothing to keep apart.
  const second = await page.context().newPage();
  await prepareSecond?.(second);
  // Both windows load before anyone signs in. If the second loaded after Ada's login, it could
  // open with her account.
  for (const window of [page, second]) await window.goto(channelPath);
  await fillLogin(page, ada);
  await expect(ownArea(page)).toContainText("Ada");
  // The second window isn't reloaded after Ada's login, so this click waits until the window
  // offers the button by itself.
  await second.getByRole("button", { name: "Add an account" }).click();
  await fillLogin(second, ben);
  await expect(ownArea(second)).toContainText("Ben");
  return { second, ada, ben, channelPath };
}

test("each window keeps its account, and one that is signed out keeps nothing but the page to return to", async ({
  page,
}) => {
  const { second, ada, channelPath } = await openTwoWindows(page);
  // The whole storage becomes one string, so the checks don't depend on the entry that holds a
  // draft.
  const readStorage = () => second.evaluate(() => JSON.stringify(localStorage));
  await page.reload();
  await expect(ownArea(page)).toContainText("Ada");
  const field = page.getByRole("textbox", { name: /^Message / });
  await field.click();
  // The windows share this entry, and Ben logged in last. It is read after Ada's window was
  // reloaded and clicked, because with Ben's token the logout below would end his session.
  const token = await page.evaluate(() => localStorage.getItem("token")!);
  await field.fill("Ada's draft");
  // The browser takes a moment to share one window's storage with another, and no user types in two that fast.
  await expect.poll(readStorage).toContain("Ada's draft");
  await second.getByRole("textbox", { name: /^Message / }).fill("Ben's draft");
  // The entries may come in either order. Finding both drafts shows that storing Ben's did not
  // overwrite Ada's.
  await expect.poll(readStorage).toMatch(/Ada's draft.*Ben's draft|Ben's draft.*Ada's draft/);

  // The logout goes straight to the server, without the window's own button, so the window has to
  // find out that its session has ended.
  await callApi(page, { ...ada, token }, "POST", "/auth/logout");
  await expect(page.getByRole("button", { name: /Expired/ })).toBeVisible();
  await expect(page).toHaveURL(`/login?redirect_to=${encodeURIComponent(channelPath)}`);
  // Read from Ben's window, so the draft must be gone from the shared storage and not just from
  // Ada's screen.
  await expect.poll(readStorage).not.toContain("Ada's draft");
  await second.reload();
  await expect(ownArea(second)).toContainText("Ben");
  await expect(second.getByRole("textbox", { name: /^Message / })).toHaveValue("Ben's draft");
});

test("a token stays with its instance when windows of two instances store their sessions in turns", async ({
  page,
}) => {
  // The same server has a second address, which only Ben's window uses.
  const tokensAtFar = new Set<string | undefined>();
  await page.context().route("**/far/**", async (route) => {
    // Requests without a token add `undefined`, which the last check of this test filters out.
    tokensAtFar.add(route.request().headers().authorization);
    await route.continue({ url: route.request().url().replace("/far/", "/api/") });
  });
  // A page's route takes precedence over one of its context. This handler therefore also has to
  // turn `/far/` into `/api/` itself, as the client may ask for the instance at either address.
  const { second } = await openTwoWindows(page, (second) =>
    second.route("**/instance", async (route) => {
      const json = await (await route.fetch({ url: route.request().url().replace("/far/", "/api/") })).json();
      // The leading slash replaces the whole path of the request and keeps its origin, so
      // `/api/instance` becomes `/far` on the same host.
      json.endpoints.api_client = new URL("/far", route.request().url()).href;
      await route.fulfill({ json });
    }),
  );
  const readToken = () => second.evaluate(() => localStorage.getItem("token"));
  const bensToken = await readToken();
  await expect.poll(() => tokensAtFar.has(bensToken!)).toBe(true);

  // After a reload, the token is used again, and only with its instance.
  const signedUrls: string[] = [];
  // The URL is pushed only if the request carries a token. Unsigned requests may go to either
  // address.
  second.on("request", (request) => request.headers().authorization && signedUrls.push(request.url()));
  // The wait starts together with the reload, so a fast response can't slip past. That response
  // shows that the client has loaded far enough to make its requests.
  await Promise.all([second.waitForResponse(/saved-messages/), second.reload()]);
  expect(signedUrls.filter((url) => !url.includes("/far/"))).toEqual([]);

  // After Ada's window has been used, a new window opens with her account.
  await page.getByRole("textbox", { name: /^Message / }).click();
  // The click makes Ada's window the last one used, and the shared entry changes from Ben's token
  // some time later.
  await expect.poll(readToken).not.toMatch(bensToken!);
  // This window lacks the route that only `second` has, so it gets the unchanged instance. The
  // context's route would still record Ada's token if it were sent to `/far/`.
  const third = await page.context().newPage();
  const history = third.waitForResponse(/\/messages/);
  await third.goto(page.url());
  await history;
  await expect(ownArea(third)).toContainText("Ada");
  expect([...tokensAtFar].filter(Boolean)).toEqual([bensToken]);
});

test("a link that is opened in a new tab uses the account of the window that it was in", async ({ page, context }) => {
  const { second } = await openTwoWindows(page);
  for (const [window, name] of [
    [page, "Ada"],
    [second, "Ben"],
  ] as const) {
    // The wait for the new tab has to begin before the click, or the event could be over already.
    const opened = context.waitForEvent("page");
    await window.getByRole("link", { name: /general/ }).click({ modifiers: ["Control"] });
    await expect(ownArea(await opened)).toContainText(name);
  }

  // Ada logs out, and her window is closed before the request has finished.
  await page.route("**/auth/logout", () => {});
  await ownArea(page).getByRole("button", { name: "User Settings" }).click();
  await page.getByRole("button", { name: "Log Out" }).click();
  await page.getByRole("dialog", { name: "Leaving so soon?" }).getByRole("button", { name: "Log Out" }).click();
  // The entry is cleared although the server has not answered. Waiting for this ensures that the
  // window closes after the local part of the logout.
  await expect.poll(() => second.evaluate(() => localStorage.getItem("token"))).toBeNull();
  await page.close();
  const opened = context.waitForEvent("page");
  await second.getByRole("link", { name: /general/ }).click({ modifiers: ["Control"] });
  // The shared entry was null a moment ago, and the new tab must still get Ben's account.
  await expect(ownArea(await opened)).toContainText("Ben");
});

test("two windows that reload together keep their accounts, and a new one opens its account's last page", async ({
  page,
}) => {
  const { second, ada, channelPath } = await openTwoWindows(page);
  // A channel without recipients gives Ada a last page that differs from Ben's, so the end of the
  // test can tell whose page was opened.
  const { id } = await callApi(page, ada, "POST", "/users/@me/channels", { recipients: [] });
  await page.goto(`/channels/@me/${id}`);
  await expect(page.getByRole("textbox", { name: /^Message / })).toBeVisible();
  await Promise.all([page.reload(), second.reload()]);
  await expect(ownArea(page)).toContainText("Ada");
  await expect(ownArea(second)).toContainText("Ben");

  // This makes Ben's window the last one used and `channelPath` his last page.
  await second.goto(channelPath);
  await expect(ownArea(second)).toContainText("Ben");
  const third = await page.context().newPage();
  // The root path names no channel, so both the account and the page have to come from what the
  // browser has stored.
  await third.goto("/");
  await expect(ownArea(third)).toContainText("Ben");
  await expect(third).toHaveURL(channelPath);
});

test("device settings changed in two windows reach both of them, but each window keeps its own mute", async ({
  page,
}) => {
  const [ada] = (await openWorld(page)).accounts;
  const second = await page.context().newPage();
  for (const window of [page, second]) {
    await openAs(window, ada, "/channels/@me");
    await expect(ownArea(window)).toContainText("Ada");
  }
  // The button is called "Unmute" only while the window is muted, so it serves both as a control
  // and as a sign of the state.
  const muted = (window: Page) => ownArea(window).getByRole("button", { name: "Unmute" });
  await ownArea(page).getByRole("button", { name: "Mute" }).click();
  await ownArea(second).getByRole("button", { name: "Mute" }).click();
  // The last change leaves the second window unmuted. If the windows shared this state, the first
  // would no longer be muted after its reload below.
  await muted(second).click();

  for (const window of [page, second]) {
    await window.getByRole("button", { name: "User Settings" }).click();
    await window.getByRole("tab", { name: "Look & Feel" }).click();
    await window.getByRole("button", { name: "Custom theme tokens" }).click();
  }
  const css = (window: Page) => window.getByRole("textbox", { name: "Custom CSS overrides" });
  const hints = (window: Page) => window.getByRole("switch", { name: "Hide keyboard hints in tooltips" });
  // Each window changes a different setting of the same store, with no reload in between. A window
  // that stored its own old copy of everything would erase the other's change.
  await css(page).fill("body { --of-first: 1 }");
  await hints(second).click();
  await expect(css(second)).toHaveValue("body { --of-first: 1 }");
  await expect(hints(page)).toBeChecked();

  await page.reload();
  await expect(muted(page)).toBeVisible();
  const stored = await page.evaluate(() => JSON.parse(localStorage.AccessibilityStore));
  // Both changes must have been stored together. Other settings in the store are ignored.
  expect(stored).toMatchObject({ customThemeCss: "body { --of-first: 1 }", hideKeyboardHints: true });
});

test("a message plays one sound, however many windows are open", async ({ page }) => {
  const { accounts, channel_id } = await openWorld(page);
  const [ada, ben] = accounts;
  const second = await page.context().newPage();
  for (const own of [page, second]) {
    await own.addInitScript(() => {
      const { start } = AudioBufferSourceNode.prototype;
      window.soundCount = 0;
      // Counts each start of a buffer and then plays it as usual, with the original arguments and
      // return value.
      AudioBufferSourceNode.prototype.start = function (...times) {
        window.soundCount++;
        return start.apply(this, times);
      };
    });
    await openAs(own, ada, "/channels/@me");
    // Browsers hold back audio until the user has interacted with the page. The click lands near
    // the corner, away from the controls in the middle.
    await ownArea(own).click({ position: { x: 2, y: 2 } });
  }
  // The sum leaves open which window plays the sound. One sound in either gives 1, one in both
  // gives 2.
  const count = async () => {
    const counts = await Promise.all([page, second].map((own) => own.evaluate(() => window.soundCount)));
    return counts[0]! + counts[1]!;
  };
  // The second message is sent only after the first sound has been counted, so that each message
  // has to add its own.
  for (const expected of [1, 2]) {
    await callApi(page, ben, "POST", `/channels/${channel_id}/messages`, { content: "@everyone" });
    await expect.poll(count).toBe(expected);
  }
  // A second sound would have begun by now.
  await page.waitForTimeout(500);
  // The poll above ends as soon as it sees 2, so a late duplicate would only show here, as 3 or
  // more.
  expect(await count()).toBe(2);
});

test("thirty messages at once are no louder than one", async ({ page }) => {
  const { accounts, channel_id } = await openWorld(page);
  const [ada, ben] = accounts;
  await page.addInitScript(() => {
    window.loudestSample = 0;
    let meter: ScriptProcessorNode | undefined;
    const connect = AudioNode.prototype.connect as (this: AudioNode, target: AudioNode) => AudioNode;
    AudioNode.prototype.connect = function (this: AudioNode, target: AudioNode) {
      // Connections between nodes inside the graph stay as they are. Only what goes to the
      // speakers is led through the meter.
      if (target !== this.context.destination) return connect.call(this, target);
      if (!meter) {
        // One meter receives all sources, and Web Audio adds up its inputs, so it measures the
        // mixture and not each sound alone.
        meter = this.context.createScriptProcessor(1024, 1, 1);
        meter.onaudioprocess = ({ inputBuffer }) => {
          window.loudestSample = Math.max(window.loudestSample, ...inputBuffer.getChannelData(0));
        };
        // This needs the original `connect`. The replacement would find `meter` already set and
        // connect the meter to itself.
        connect.call(meter, target);
      }
      return connect.call(this, meter);
    } as AudioNode["connect"];
  });
  await openAs(page, ada, "/channels/@me");
  await ownArea(page).click({ position: { x: 2, y: 2 } });
  for (let messages = 0; messages < 30; messages++)
    await callApi(page, ben, "POST", `/channels/${channel_id}/messages`, { content: "@everyone" });
  const readLoudest = () => page.evaluate(() => window.loudestSample);
  // Proves that sound has reached the meter. Without this, a silent page would pass the upper
  // limit below.
  await expect.poll(readLoudest).toBeGreaterThan(0.1);
  // The last sound has ended by now.
  await page.waitForTimeout(1000);
  // Overlapping sounds add up: five that peak at 0.1 together can reach 0.5, which is over the
  // limit.
  expect(await readLoudest()).toBeLessThan(0.4);
});

test("messages of three windows on a bad connection arrive once, and a closed window hands on unsent ones", async ({
  page,
  context,
}) => {
  const { accounts, guild_id, channel_id } = await openWorld(page);
  const [ada] = accounts;
  const messages = `/channels/${channel_id}/messages`;
  // The route belongs to the context, so the posts of all windows share this count. Posts 0, 3 and
  // 6 pass, 1, 4 and 7 are aborted, and 2, 5 and 8 reach the server but are answered with 502.
  let posts = 0;
  let isCut = true;
  await context.route(`**${messages}`, async (route) => {
    // Of three requests, one is never sent, and one arrives but gets no proper response.
    const fate = route.request().method() === "POST" && isCut ? posts++ % 3 : 0;
    if (fate === 1) return route.abort();
    // The server gets the message while the window sees a failure, so sending it again must not
    // create a second one.
    if (fate === 2) await route.fetch();
    return fate === 2 ? route.fulfill({ status: 502 }) : route.continue();
  });
  const windows = [page, await context.newPage(), await context.newPage()] as const;
  const field = (window: Page) => window.getByRole("textbox", { name: /^Message / });
  await openAs(page, ada, `/channels/${guild_id}/${channel_id}`);
  for (const window of windows) {
    // The others find the account on the device, once the first has stored it.
    if (window !== page) await window.goto(page.url());
    await field(window).waitFor();
    // A dialog reports a failure, and may have closed by itself.
    await window.addLocatorHandler(window.getByRole("button", { name: "Understood" }), (button) =>
      button.evaluateAll(([shown]) => (shown as HTMLElement | undefined)?.click()),
    );
  }
  const failed = (window: Page) => window.getByRole("article").getByText("Failed to send message");
  // Asks the server and not a window, as a window could show a message that never arrived.
  const posted = async () =>
    (await callApi(page, ada, "GET", messages)).map(({ content }: { content: string }) => content);

  const texts: string[] = [];
  for (const round of [1, 2, 3]) {
    for (const [index, window] of windows.entries()) {
      // The round and the index make all nine texts distinct, so a duplicate can be told from
      // another message.
      const text = `${round} from window ${index}`;
      texts.push(text);
      await field(window).fill(text);
      await field(window).press("Enter");
    }
  }
  isCut = false;
  await expect(async () => {
    // Each pass presses at most one button, and only in the first window, though all three have
    // sent messages. The block repeats until the server holds exactly nine, so a duplicate would
    // keep it from passing.
    if (await failed(page).count()) await page.getByRole("button", { name: "Retry" }).first().click();
    expect(await posted()).toHaveLength(texts.length);
  }).toPass();
  for (const window of windows) await expect(failed(window)).toHaveCount(0);
  // Retries change the order of arrival, so both lists are sorted. Comparing the texts also
  // catches one lost message hidden by one duplicate.
  expect((await posted()).sort()).toEqual(texts.sort());

  // A long upload belongs to its window until that window is closed, whatever the other windows do.
  const [, second, third] = windows;
  // The steps below rely on this upload still being under way when the third window closes.
  const fault = { user_id: ada.user_id, method: "POST", path: messages, delay: 60_000, status: 503 };
  await page.request.post("/api/test/fail", { data: fault });
  const button = third.getByRole("button", { name: "Upload file" });
  const [chooser] = await Promise.all([third.waitForEvent("filechooser"), button.click()]);
  await chooser.setFiles({ name: "plan.txt", mimeType: "text/plain", buffer: Buffer.from("plan") });
  await field(third).fill("Here it is");
  await field(third).press("Enter");
  await expect(third.getByRole("progressbar", { name: "Uploading" })).toBeVisible();
  const row = second.getByRole("article").filter({ hasText: "Here it is" });
  await second.reload();
  // Waiting for the nine messages first makes the next check meaningful, because a page that is
  // still loading has no such row either.
  await expect(second.getByRole("article")).toHaveCount(texts.length);
  await expect(row).toHaveCount(0);
  await third.close();
  const attach = row.getByRole("button", { name: "Attach again: plan.txt" });
  // The row appears here only after the third window has closed. Its text has been handed on, but
  // the file has to be chosen again.
  await Promise.all([second.waitForEvent("filechooser"), attach.click()]);
  await expect(row).toHaveCount(0);
  await expect(field(second)).toHaveValue("Here it is");
});

test("the user's own changes show within seconds, even if the gateway is silently dead", async ({ page }) => {
  const { accounts, guild_id, channel_id } = await openWorld(page);
  const [ada] = accounts;
  for (const content of ["Helo", "Not for here"])
    await callApi(page, ada, "POST", `/channels/${channel_id}/messages`, { content });
  const silenced = new Set<WebSocketRoute>();
  const open: WebSocketRoute[] = [];
  // With its own handler for the server's frames, the route decides which ones reach the page. The
  // page's own frames still go to the server, and a silenced socket stays open, so the page sees
  // no disconnect.
  await page.routeWebSocket(/.*/, (socket) => {
    open.push(socket);
    const server = socket.connectToServer();
    server.onMessage((frame) => silenced.has(socket) || socket.send(frame));
  });
  await openAs(page, ada, `/channels/${guild_id}/${channel_id}`);
  const row = (text: string) => page.getByRole("article").filter({ hasText: text });
  await expect(row("Not for here")).toBeVisible();
  // Only the sockets opened so far fall silent. If the client connects again, the new socket
  // works.
  for (const socket of open) silenced.add(socket);
  await row("Not for here").click({ button: "right" });
  await page.getByRole("menuitem", { name: "Delete Message" }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Delete" }).click();
  await expect(row("Not for here")).toHaveCount(0);

  // Repeated because the client may have opened a new socket since the deletion, and the edit has
  // to meet a dead one too. Adding a socket twice changes nothing.
  for (const socket of open) silenced.add(socket);
  // In the empty field, this key opens the user's last message for editing. That is "Helo", now
  // that the later one is deleted.
  await page.getByRole("textbox", { name: /^Message / }).press("ArrowUp");
  await page.getByRole("article").getByRole("textbox").fill("Hello");
  await page.keyboard.press("Enter");
  // "Helo" does not contain "Hello", so this row is found only once the edit shows.
  await expect(row("Hello")).toContainText("(edited)");
});
