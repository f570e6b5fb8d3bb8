import { observer } from "mobx-react-lite";
import { signedInChunk } from "../start/loadSignedIn";

/** Dialogs, menus and the like come with the signed-in chunk: nothing before it opens one. */
export const OverlayHost = observer(function OverlayHost() {
  const chunk = signedInChunk.get();
  return chunk && <chunk.AppOverlays />;
});
