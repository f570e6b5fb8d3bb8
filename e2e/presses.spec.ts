import { expect, type Page, test } from "@playwright/test";
import { createFinger } from "./finger.ts";
import { ask, openAs, type Person } from "./people.ts";

const COUNT = 6;

interface Setting {
  page: Page;
  isPhone: boolean;
  me: Person;
  others: readonly Person[];
  channel_id: string;
  /** Opens a page as the first person. */
  go: (path?: string) => Promise<void>;
}

const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });

/** Lists that get shorter with each press, with the button of a row. */
const LISTS: Record<string, { remove: string; open: (setting: Setting) => Promise<unknown> }> = {
  "waiting files": {
    remove: "Remove Attachment",
    async open({ page, go }) {
      await go();
      const [chooser] = await Promise.all([page.waitForEvent("filechooser"), button(page, "Upload file").click()]);
      const names = Array.from({ length: COUNT }, (_, index) => `${index}.txt`);
      await chooser.setFiles(names.map((name) => ({ name, mimeType: "text/plain", buffer: Buffer.from(name) })));
    },
  },
  mentions: {
    remove: "Remove mention",
    async open({ page, isPhone, me, others, channel_id, go }) {
      for (const { token } of others) {
        const data = { content: `<@${me.user_id}>` };
        await page.request.post(`/api/v1/channels/${channel_id}/messages`, { data, headers: { authorization: token } });
      }
      await go(isPhone ? "/notifications" : undefined);
      if (!isPhone) await button(page, "Inbox").click();
    },
  },
  bookmarks: {
    remove: "Remove Bookmark",
    async open({ page, isPhone, me, others, channel_id, go }) {
      for (const other of others) {
        const { id } = await ask(page, other, "POST", `/channels/${channel_id}/messages`, { content: "hello" });
        await ask(page, me, "POST", "/users/@me/saved-messages", { channel_id, message_id: id });
      }
      await go(isPhone ? "/notifications" : undefined);
      if (isPhone) return button(page, "Bookmarks").tap();
      await button(page, "Inbox").click();
      await page.getByRole("tab", { name: "Bookmarks" }).click();
    },
  },
  "friend requests": {
    remove: "Accept",
    async open({ page, me, others, go, isPhone }) {
      for (const other of others) await ask(page, other, "POST", `/users/@me/relationships/${me.user_id}`);
      await go("/channels/@me");
      if (isPhone) await button(page, `Add Friends ${COUNT}`).tap();
      else await page.getByRole("tab", { name: `Pending ${COUNT}` }).click();
    },
  },
};

for (const hand of ["mouse", "finger"])
  test.describe(`by ${hand}`, () => {
    const isPhone = hand === "finger";
    if (isPhone) test.use({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true });

    for (const [list, { remove, open }] of Object.entries(LISTS))
      test(`five quick presses on the first of ${COUNT} ${list} take five away`, async ({ page }) => {
        const data = { people: COUNT + 1 };
        const { accounts, guild_id, channel_id } = await (await page.request.post("/api/test/world", { data })).json();
        const [me, ...others] = accounts;
        const go = async (path = `/channels/${guild_id}/${channel_id}`) => {
          await openAs(page, me, path);
          await page.getByRole("main").waitFor();
        };
        await open({ page, isPhone, me, others, channel_id, go });
        await expect(button(page, remove)).toHaveCount(COUNT);
        await page.waitForTimeout(500);
        const { x, y, width, height } = (await button(page, remove).first().boundingBox())!;
        const point = [x + width / 2, y + height / 2] as const;
        const finger = await createFinger(page);
        for (const pause of [200, 400, 250, 300, 200]) {
          if (isPhone) await finger.tapAt(point);
          else await page.mouse.click(...point);
          await page.waitForTimeout(pause);
        }
        await expect(button(page, remove)).toHaveCount(1);
      });
  });
