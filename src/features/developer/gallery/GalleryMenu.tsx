/*
 * Draws the demo context menu with plain, disabled, checkbox, radio, slider, nested and danger
 * items. The checkboxes, radios and slider have no values of their own: they read from the
 * GalleryState passed in and write back through set and setSlider, so their values outlast the
 * menu and are shared with the rest of the gallery. The plain items carry no handler and show only
 * their look.
 */
import { t } from "@lingui/core/macro";
import { DotsThreeIcon } from "@phosphor-icons/react/dist/csr/DotsThree";
import { GearIcon } from "@phosphor-icons/react/dist/csr/Gear";
import { LinkIcon } from "@phosphor-icons/react/dist/csr/Link";
import { PlayIcon } from "@phosphor-icons/react/dist/csr/Play";
import { PlusIcon } from "@phosphor-icons/react/dist/csr/Plus";
import { ShareFatIcon } from "@phosphor-icons/react/dist/csr/ShareFat";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemCheckbox } from "@/uikit/menus/MenuItemCheckbox";
import { MenuItemRadio } from "@/uikit/menus/MenuItemRadio";
import { MenuItemSlider } from "@/uikit/menus/MenuItemSlider";
import { MenuItemSubmenu } from "@/uikit/menus/MenuItemSubmenu";
import type { GalleryState } from "./GalleryState";
import { LONG_TEXT } from "./samples";

/**
 * Being an observer lets the open menu rerender by itself when state changes, without help from
 * the tab that opened it. The slider is bound to entry 0 of state.sliders, which starts at 42;
 * setSlider rounds, so dragging to 42.6 stores 43. Submenus take a render function, and one of
 * them returns another submenu to show nesting.
 */
export const GalleryMenu = observer(function GalleryMenu({ state }: { state: GalleryState }) {
  // The keys are the values stored in state.mode, and the labels are translated on render.
  // Object.entries keeps the order a, b, c, and since "a" is the initial mode, Mode A starts out
  // selected.
  const modes = { a: t`Mode A`, b: t`Mode B`, c: t`Mode C` };
  return (
    <>
      <MenuGroup>
        <MenuItem icon={<GearIcon size={18} />}>{t`Settings`}</MenuItem>
        <MenuItem icon={<ShareFatIcon size={18} />}>{t`Share`}</MenuItem>
        <MenuItem icon={<LinkIcon size={18} />} shortcut="L">
          {t`Copy Link`}
        </MenuItem>
        <MenuItem disabled hint={t`You lack the permission`}>
          {t`Pin for everybody`}
        </MenuItem>
      </MenuGroup>
      <MenuGroup>
        <MenuItemCheckbox
          icon={<PlusIcon size={18} />}
          checked={state.hasExtra}
          onChange={(isOn) => state.set({ hasExtra: isOn })}
        >
          {t`Enable Extra Option`}
        </MenuItemCheckbox>
        <MenuItemCheckbox
          icon={<PlusIcon size={18} />}
          checked={state.hasBeta}
          onChange={(isOn) => state.set({ hasBeta: isOn })}
        >
          {t`Enable Beta Feature`}
        </MenuItemCheckbox>
      </MenuGroup>
      <MenuGroup>
        {Object.entries(modes).map(([mode, label]) => (
          <MenuItemRadio
            key={mode}
            icon={<PlayIcon size={18} />}
            selected={state.mode === mode}
            onSelect={() => state.set({ mode })}
          >
            {label}
          </MenuItemRadio>
        ))}
      </MenuGroup>
      <MenuGroup>
        <MenuItemSlider label={t`Opacity`} value={state.sliders[0]!} onChange={(value) => state.setSlider(0, value)} />
      </MenuGroup>
      <MenuGroup>
        <MenuItemSubmenu
          label={t`More Actions`}
          icon={<DotsThreeIcon size={18} weight="bold" />}
          render={() => (
            <>
              <MenuItem>{t`Duplicate`}</MenuItem>
              <MenuItem>{t`Archive`}</MenuItem>
              <MenuItemSubmenu label={t`Still more`} render={() => <MenuItem>{LONG_TEXT}</MenuItem>} />
            </>
          )}
        />
        <MenuItem danger icon={<TrashIcon size={18} />}>
          {t`Delete`}
        </MenuItem>
      </MenuGroup>
    </>
  );
});
