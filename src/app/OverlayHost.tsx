import { observer } from "mobx-react-lite";
import { Suspense } from "react";
import { isSignedInWanted, signedInView } from "./loadSignedIn";

const AppOverlays = signedInView("AppOverlays");

/** Dialogs and the like come with the first file that may open one. */
export const OverlayHost = observer(function OverlayHost() {
  return isSignedInWanted.get() ? (
    <Suspense>
      <AppOverlays />
    </Suspense>
  ) : null;
});
