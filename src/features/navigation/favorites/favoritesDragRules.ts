import { FavoritesStore } from "@/stores/favorites/FavoritesStore";
import type { DragRules, DropPlan } from "@/uikit/drag/DragRules";
import { TOP_ZONE } from "../channels/dropZones";

export const favoritesDragRules: DragRules = {
  canDrag: (id) => FavoritesStore.getChannel(id) !== undefined,

  plan(channelId, place) {
    const dragged = FavoritesStore.getChannel(channelId);
    const target = FavoritesStore.getChannel(place.id);
    if (!dragged) return null;
    // A favorite that is dropped on a heading goes to the end of that category. Dropped above the list, it goes to the
    // end of the favorites without a category.
    const parentId = target ? target.parentId : place.id === TOP_ZONE ? null : place.id;
    const siblings = FavoritesStore.getChannelsInCategory(parentId);
    const others = siblings.filter((favorite) => favorite !== dragged);
    if (!target && dragged.parentId === parentId) return null;

    const index = target ? others.indexOf(target) + Number(place.side === "after") : others.length;
    let mark: DropPlan["mark"] = place;
    if (!target)
      mark = parentId ? { id: parentId, side: "inside" } : { id: others.at(-1)?.channelId ?? TOP_ZONE, side: "after" };
    if (target === dragged || index === siblings.indexOf(dragged)) return { mark };
    return {
      mark,
      move: { key: `${parentId}/${index}`, apply: () => FavoritesStore.moveChannel(channelId, parentId, index) },
    };
  },
};
