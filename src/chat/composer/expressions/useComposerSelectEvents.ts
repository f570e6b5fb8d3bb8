import { reaction } from "mobx";
import { useEffect } from "react";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { PendingStickerStore } from "@/stores/expressions/PendingStickerStore";
import { jumpChannelToPresent } from "@/stores/messages/history/messageHistory";
import { UserStore } from "@/stores/users/UserStore";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";
import type { Editor } from "../editor/Editor";
import { sendOptimisticMessage } from "../sending/sendMessage";
import { getMemeLink, sendMeme } from "./sendExpressions";

/** Handles what the user chooses in pickers, suggestions and menus: sends it at once, or adds it to the text. */
export function useComposerSelectEvents(channel: ChannelRecord, editor: Editor): void {
  useEffect(() => {
    const subscriptions = [
      ComponentDispatch.subscribe("GIF_SELECT", ({ gif, autoSend }) =>
        autoSend ? sendOptimisticMessage(channel, { content: gif.url }) : editor.append(gif.url),
      ),
      ComponentDispatch.subscribe("FAVORITE_MEME_SELECT", ({ meme, autoSend }) =>
        autoSend ? sendMeme(channel, meme) : editor.append(getMemeLink(meme)),
      ),
      ComponentDispatch.subscribe("STICKER_SELECT", ({ sticker }) =>
        sendOptimisticMessage(channel, { content: "", stickers: [sticker] }),
      ),
      ComponentDispatch.subscribe("INSERT_MENTION", ({ userId }) => {
        const user = UserStore.getUser(userId);
        if (user) editor.insertMention(user);
      }),
      // A pending sticker will be posted below the newest messages, so the list returns to them.
      reaction(
        () => PendingStickerStore.getPendingSticker(channel.id) !== null,
        () => jumpChannelToPresent(channel.id),
      ),
    ];
    return () => {
      for (const unsubscribe of subscriptions) unsubscribe();
    };
  }, [channel, editor]);
}
