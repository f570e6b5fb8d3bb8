import { observer } from "mobx-react-lite";
import { signedInChunk } from "../start/loadSignedIn";

/** Renders the overlays once the signed-in chunk has loaded. Nothing opens one before that. */
export const OverlayHost = observer(function OverlayHost() {
  const chunk = signedInChunk.get();
  return chunk && <chunk.AppOverlays />;
});
