import { expect, test } from "vitest";
import { signIn } from "@/app/testing";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { ChannelSearchStore } from "@/stores/search/ChannelSearchStore";
import { submitSearch } from "./submitSearch";

test("a sort order in the query applies to that search only, a chosen one until the results are closed", async () => {
  const { channelId } = await signIn(1);
  const channel = ChannelStore.getChannel(channelId)!;
  const context = ChannelSearchStore.getContext(channel);
  function submit(query: string) {
    context.setSearchInput(query);
    submitSearch(channel);
    return context.search?.sortMode;
  }
  expect(submit("tide order:asc")).toBe("oldest");
  expect(submit("tide")).toBe("newest");
  context.sortMode = "relevant";
  expect(submit("low tide")).toBe("relevant");
  expect(submit("tide order:asc")).toBe("oldest");
  context.closeSearch();
  expect(submit("tide")).toBe("newest");
});
