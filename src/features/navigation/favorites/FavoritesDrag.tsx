import type { RefObject } from "react";
import { ListDrag } from "@/uikit/drag/ListDrag";
import { favoritesDragRules } from "./favoritesDragRules";

export function FavoritesDrag({ list }: { list: RefObject<HTMLElement | null> }) {
  return <ListDrag list={list} rules={favoritesDragRules} />;
}
