// Drives the browsers that Playwright can't, as far as the checks of engines.spec.ts need it.
import { type ChildProcess, spawn, spawnSync } from "node:child_process";
import { once } from "node:events";
import { globSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { setTimeout as sleep } from "node:timers/promises";
import { WebSocket } from "ws";
import { findFreePort } from "../scripts/findFreePort.mjs";

export interface Engine {
  open(url: string): Promise<unknown>;
  /** Returns the value of an expression in the page, which must be plain data. */
  read(expression: string): Promise<unknown>;
  press(keys: KeyAction[]): Promise<unknown>;
  /** Drags the mouse from one point to another. */
  drag(...way: [Point, Point]): Promise<unknown>;
  rightClick(point: Point): Promise<unknown>;
  close(): Promise<unknown>;
}

export type Point = readonly [x: number, y: number];

interface KeyAction {
  type: "keyDown" | "keyUp";
  value: string;
}

const ENTER = "\uE007";
const SHIFT = "\uE008";

const stroke = (value: string): KeyAction[] => [
  { type: "keyDown", value },
  { type: "keyUp", value },
];

export const type = (text: string) => [...text].flatMap(stroke);
export const enter = () => stroke(ENTER);
export const newLine = (): KeyAction[] => [
  { type: "keyDown", value: SHIFT },
  ...enter(),
  { type: "keyUp", value: SHIFT },
];

const keySource = (actions: KeyAction[]) => [{ type: "key", id: "keys", actions }];

function mouseSource([from, to]: [Point, Point], button = 0) {
  const moveTo = ([x, y]: Point) => ({ type: "pointerMove", x: Math.round(x), y: Math.round(y), duration: 100 });
  const actions = [moveTo(from), { type: "pointerDown", button }, moveTo(to), { type: "pointerUp", button }];
  return [{ type: "pointer", id: "mouse", actions }];
}

const isInstalled = (program: string) => spawnSync("which", [program]).status === 0;
const end = (program: ChildProcess) => {
  const ended = once(program, "exit");
  // Also ends the processes that the program has started.
  process.kill(-program.pid!);
  return ended;
};

async function openFirefox(): Promise<Engine> {
  const profile = mkdtempSync(join(tmpdir(), "nembra-firefox-"));
  // By default, Firefox without a screen assumes that there is no mouse, and shows other scrollbars.
  const settings = { primaryPointerCapabilities: 6, allPointerCapabilities: 6, useOverlayScrollbars: 1 };
  const lines = Object.entries(settings).map(([name, value]) => `user_pref("ui.${name}", ${value});`);
  writeFileSync(join(profile, "user.js"), lines.join("\n"));
  const options = ["--headless", "--no-remote", "--profile", profile, "--remote-debugging-port", "0"];
  const program = spawn("firefox-esr", options, { detached: true, stdio: ["ignore", "ignore", "pipe"] });
  const address = await new Promise<string>((resolve, reject) => {
    let said = "";
    program.stderr.on("data", (text) => {
      said += text;
      const found = /listening on (ws:\/\/\S+)/.exec(said)?.[1];
      if (found) resolve(found);
    });
    program.once("exit", () => reject(new Error(`Firefox ended: ${said}`)));
  });

  const socket = new WebSocket(`${address}/session`);
  await once(socket, "open");
  const waiting = new Map<number, (answer: { result: never; type: string; message?: string }) => void>();
  socket.on("message", (data) => {
    const answer = JSON.parse(String(data));
    waiting.get(answer.id)?.(answer);
  });
  let count = 0;
  async function send<Result>(method: string, params: object): Promise<Result> {
    const id = ++count;
    socket.send(JSON.stringify({ id, method, params }));
    const answer = await new Promise<{ result: Result; type: string; message?: string }>((resolve) =>
      waiting.set(id, resolve),
    );
    if (answer.type === "error") throw new Error(`${method}: ${answer.message}`);
    return answer.result;
  }

  await send("session.new", { capabilities: {} });
  const { contexts } = await send<{ contexts: { context: string }[] }>("browsingContext.getTree", {});
  const { context } = contexts[0]!;
  await send("browsingContext.setViewport", { context, viewport: { width: 1440, height: 900 } });
  return {
    open: (url) => send("browsingContext.navigate", { context, url, wait: "complete" }),
    async read(expression) {
      const params = { expression: `JSON.stringify(${expression})`, target: { context }, awaitPromise: true };
      const { result } = await send<{ result: { value?: string } }>("script.evaluate", params);
      return result.value && JSON.parse(result.value);
    },
    press: (keys) => send("input.performActions", { context, actions: keySource(keys) }),
    drag: (...way) => send("input.performActions", { context, actions: mouseSource(way) }),
    rightClick: (point) => send("input.performActions", { context, actions: mouseSource([point, point], 2) }),
    async close() {
      socket.close();
      await end(program);
      rmSync(profile, { recursive: true, force: true });
    },
  };
}

const findMiniBrowser = () => globSync("/usr/lib/*/webkit2gtk-4.1/MiniBrowser")[0];

async function openWebKit(): Promise<Engine> {
  const port = await findFreePort();
  const program = spawn("xvfb-run", ["-a", "-s", "-screen 0 1500x1000x24", "WebKitWebDriver", `--port=${port}`], {
    detached: true,
    stdio: "ignore",
    env: {
      ...process.env,
      LIBGL_ALWAYS_SOFTWARE: "1",
      // WebKit's sandbox can't start as root.
      ...(process.getuid?.() === 0 && { WEBKIT_DISABLE_SANDBOX_THIS_IS_DANGEROUS: "1" }),
    },
  });
  const base = `http://127.0.0.1:${port}`;
  async function send(method: string, path: string, body?: object) {
    const answer = await fetch(base + path, { method, body: body && JSON.stringify(body) });
    const { value } = (await answer.json()) as { value: never };
    if (!answer.ok) throw new Error(`${path}: ${JSON.stringify(value)}`);
    return value;
  }
  while (!(await send("GET", "/status").catch(() => null))) await sleep(100);
  const browser = { binary: findMiniBrowser(), args: ["--automation"] };
  const capabilities = { alwaysMatch: { "webkitgtk:browserOptions": browser } };
  const { sessionId } = await send("POST", "/session", { capabilities });
  const session = `/session/${sessionId}`;
  return {
    open: (url) => send("POST", `${session}/url`, { url }),
    read: (expression) => send("POST", `${session}/execute/sync`, { script: `return ${expression}`, args: [] }),
    press: (keys) => send("POST", `${session}/actions`, { actions: keySource(keys) }),
    drag: (...way) => send("POST", `${session}/actions`, { actions: mouseSource(way) }),
    rightClick: (point) => send("POST", `${session}/actions`, { actions: mouseSource([point, point], 2) }),
    async close() {
      await send("DELETE", session);
      await end(program);
    },
  };
}

export const ENGINES = [
  { name: "Firefox", packages: "firefox-esr", isInstalled: isInstalled("firefox-esr"), launch: openFirefox },
  {
    name: "WebKit",
    packages: "webkit2gtk-driver libwebkit2gtk-4.1-0 xvfb",
    isInstalled: isInstalled("WebKitWebDriver") && isInstalled("xvfb-run") && Boolean(findMiniBrowser()),
    launch: openWebKit,
  },
];
