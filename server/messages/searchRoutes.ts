import { Hono } from "hono";
import { bodyOf, currentAccount, numberIn } from "../http/request.ts";
import { messageView } from "../views.ts";
import { search } from "./search.ts";

export const searches = new Hono();

searches.post("/search/messages", async (c) => {
  const account = currentAccount(c);
  const input = await bodyOf(c);
  const found = search(account, input);
  const hits_per_page = Math.min(numberIn(input, "hits_per_page", [1, 100]) ?? 25, 25);
  const page = numberIn(input, "page", [1, 10_000]) ?? 1;
  const messages = found.slice((page - 1) * hits_per_page, page * hits_per_page);
  return c.json({
    messages: messages.map((message) => messageView(message, account.user.id)),
    total: found.length,
    hits_per_page,
    page,
  });
});
