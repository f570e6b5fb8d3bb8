import { observer } from "mobx-react-lite";
import { Suspense } from "react";
import { isSignedInLoaded, signedInView } from "../start/loadSignedIn";

const AppOverlays = signedInView("AppOverlays");

/** Dialogs and the like come with the first file that may open one. */
export const OverlayHost = observer(function OverlayHost() {
  return isSignedInLoaded.get() ? (
    <Suspense>
      <AppOverlays />
    </Suspense>
  ) : null;
});
