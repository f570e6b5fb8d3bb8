import { type ComponentProps, createContext, use } from "react";

/** What makes an area the handle by which the sheet is dragged. */
export const SheetDragContext = createContext<ComponentProps<"div">>({});
export const useSheetDragProps = () => use(SheetDragContext);

/** True for the sheet that was opened by name and already lies above the page. */
export const SheetEntryContext = createContext(false);
