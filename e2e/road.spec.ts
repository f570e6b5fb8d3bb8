import { expect, type Page, test } from "@playwright/test";

interface World {
  accounts: { email: string; password: string; token: string; user_id: string }[];
  guild_id: string;
  channel_id: string;
}

/** People and a community that no other test knows. */
async function openWorld(page: Page): Promise<World> {
  const answer = await page.request.post("/api/test/world", { data: {} });
  return answer.json();
}

async function signIn(page: Page, { email, password }: { email: string; password: string }) {
  await page.getByLabel("Email").fill(email);
  await page.getByLabel("Password", { exact: true }).fill(password);
  await page.getByRole("button", { name: "Log in", exact: true }).click();
}

test("signing in leads to the page that was asked for, and a reload stays there", async ({ page }) => {
  const { accounts, guild_id, channel_id } = await openWorld(page);
  const path = `/channels/${guild_id}/${channel_id}`;
  await page.goto(path);
  await expect(page).toHaveURL(/\/login\?redirect_to=/);

  await signIn(page, accounts[0]!);
  await expect(page).toHaveURL(path);
  await expect(page.getByRole("heading", { name: "general" })).toBeVisible();

  await page.reload();
  await expect(page.getByRole("heading", { name: "general" })).toBeVisible();
  await expect(page).toHaveURL(path);

  await page.goto("/");
  await expect(page).toHaveURL(path);
});

test("a wrong password and too many attempts say so, and nothing typed is lost", async ({ page }) => {
  const [ada] = (await openWorld(page)).accounts;
  await page.goto("/");
  await signIn(page, { email: ada!.email, password: "guessed" });
  const password = page.getByLabel("Password", { exact: true });
  await expect(password).toHaveAccessibleDescription("E-mail or password is wrong.");
  await expect(password).toBeFocused();

  const limit = { status: 429, body: { code: "RATE_LIMITED", message: "Slow down.", retry_after: 2 } };
  const fault = { user_id: ada!.email, method: "POST", path: "/auth/login", ...limit };
  await page.request.post("/api/test/fail", { data: fault });
  await signIn(page, ada!);
  await expect(page.getByText("Too many attempts. Try again in 2 seconds.")).toBeVisible();
  await expect(page.getByLabel("Email")).toHaveValue(ada!.email);
});

test("a platform that is down is named, and the form goes on where it was", async ({ page }) => {
  const [ada] = (await openWorld(page)).accounts;
  await page.route("**/api/**", (route) => route.abort());
  await page.goto("/");
  await expect(page.getByRole("heading", { name: "Connection Issue" })).toBeVisible();
  await page.getByRole("button", { name: "Try Again" }).click();
  await expect(page.getByRole("heading", { name: "Connection Issue" })).toBeVisible();

  await page.unroute("**/api/**");
  await page.getByRole("button", { name: "Try Again" }).click();
  await signIn(page, ada!);
  await expect(page).toHaveURL("/channels/@me");
});
