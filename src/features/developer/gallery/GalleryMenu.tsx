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

const MODES = { a: "Mode A", b: "Mode B", c: "Mode C" };

export const GalleryMenu = observer(function GalleryMenu({ state }: { state: GalleryState }) {
  return (
    <>
      <MenuGroup>
        <MenuItem icon={<GearIcon size={18} />}>Settings</MenuItem>
        <MenuItem icon={<ShareFatIcon size={18} />}>Share</MenuItem>
        <MenuItem icon={<LinkIcon size={18} />} shortcut="L">
          Copy Link
        </MenuItem>
        <MenuItem disabled hint="You lack the permission">
          Pin for everybody
        </MenuItem>
      </MenuGroup>
      <MenuGroup>
        <MenuItemCheckbox
          icon={<PlusIcon size={18} />}
          checked={state.hasExtra}
          onChange={(isOn) => state.set({ hasExtra: isOn })}
        >
          Enable Extra Option
        </MenuItemCheckbox>
        <MenuItemCheckbox
          icon={<PlusIcon size={18} />}
          checked={state.hasBeta}
          onChange={(isOn) => state.set({ hasBeta: isOn })}
        >
          Enable Beta Feature
        </MenuItemCheckbox>
      </MenuGroup>
      <MenuGroup>
        {Object.entries(MODES).map(([mode, label]) => (
          <MenuItemRadio
            key={mode}
            icon={<PlayIcon size={18} />}
            selected={state.mode === mode}
            onSelect={() => state.set({ mode: mode })}
          >
            {label}
          </MenuItemRadio>
        ))}
      </MenuGroup>
      <MenuGroup>
        <MenuItemSlider label="Opacity" value={state.sliders[0]!} onChange={(value) => state.setSlider(0, value)} />
      </MenuGroup>
      <MenuGroup>
        <MenuItemSubmenu
          label="More Actions"
          icon={<DotsThreeIcon size={18} weight="bold" />}
          render={() => (
            <>
              <MenuItem>Duplicate</MenuItem>
              <MenuItem>Archive</MenuItem>
              <MenuItemSubmenu label="Still more" render={() => <MenuItem>{LONG_TEXT}</MenuItem>} />
            </>
          )}
        />
        <MenuItem danger icon={<TrashIcon size={18} />}>
          Delete
        </MenuItem>
      </MenuGroup>
    </>
  );
});
