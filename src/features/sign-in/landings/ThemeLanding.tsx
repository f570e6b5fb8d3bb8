import { t } from "@lingui/core/macro";
import { PaletteIcon } from "@phosphor-icons/react/dist/csr/Palette";
import { observer } from "mobx-react-lite";
import { EntityHeader } from "@/avatars/invites/EntityHeader";
import type { RouteViewProps } from "@/router/Router";
import { ThemeStore } from "@/stores/themes/ThemeStore";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { IconCircle } from "@/uikit/indicators/IconCircle";
import { Landing } from "./Landing";
import { LandingLookup } from "./LandingLookup";

export const ThemeLanding = observer(function ThemeLanding({ params: { code = "" }, match }: RouteViewProps) {
  useDocumentTitle(t`Apply Theme`);
  const icon = (
    <IconCircle size={72} isActive>
      <PaletteIcon weight="fill" />
    </IconCircle>
  );

  return (
    <LandingLookup
      key={code}
      kind="theme"
      entries={ThemeStore.themes}
      code={code}
      missingTitle={t`Theme not found`}
      missingText={t`This theme may have been removed or the link is invalid.`}
    >
      {() => (
        <Landing
          kind="theme"
          code={code}
          isLogin={match.route.id.endsWith("Login")}
          header={<EntityHeader icon={icon} caption={t`You've got CSS!`} title={t`Shared theme`} />}
          submitLabel={t`Create account`}
          registerNote={t`Once your account is created, we'll take you back to the theme so you can apply it.`}
        />
      )}
    </LandingLookup>
  );
});
