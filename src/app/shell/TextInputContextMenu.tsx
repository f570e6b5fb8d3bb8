import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { TextareaContextMenuEvent } from "@/core/shell/DesktopBridge";
import { getDesktopBridge } from "@/core/shell/NativeUtils";
import { SpellcheckStore } from "@/core/shell/SpellcheckStore";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemCheckbox } from "@/uikit/menus/MenuItemCheckbox";

const MAX_SUGGESTIONS = 6;

interface TextInputContextMenuProps {
  request: TextareaContextMenuEvent;
  runInField: (command: () => unknown) => void;
}

export const TextInputContextMenu = observer(function TextInputContextMenu({
  request: { misspelledWord, suggestions = [], editFlags = {} },
  runInField,
}: TextInputContextMenuProps) {
  const bridge = getDesktopBridge();
  const editItem = (label: string, command: string, isEnabled?: boolean) => (
    <MenuItem disabled={!isEnabled} onClick={() => runInField(() => document.execCommand(command))}>
      {label}
    </MenuItem>
  );

  return (
    <>
      {SpellcheckStore.enabled && misspelledWord && suggestions.length > 0 && (
        <>
          <MenuGroup>
            {suggestions.slice(0, MAX_SUGGESTIONS).map((word) => (
              <MenuItem key={word} onClick={() => runInField(() => bridge?.spellcheckReplaceMisspelling?.(word))}>
                {word}
              </MenuItem>
            ))}
          </MenuGroup>
          <MenuGroup>
            <MenuItem onClick={() => void bridge?.spellcheckAddWordToDictionary?.(misspelledWord)}>
              {t`Add to Dictionary`}
            </MenuItem>
          </MenuGroup>
        </>
      )}
      <MenuGroup>
        {editItem(t`Undo`, "undo", editFlags.canUndo)}
        {editItem(t`Redo`, "redo", editFlags.canRedo)}
      </MenuGroup>
      <MenuGroup>
        {editItem(t`Cut`, "cut", editFlags.canCut)}
        {editItem(t`Copy`, "copy", editFlags.canCopy)}
        {editItem(t`Paste`, "paste", editFlags.canPaste)}
        {editItem(t`Select All`, "selectAll", editFlags.canSelectAll)}
      </MenuGroup>
      {(bridge?.platform === "darwin" || bridge?.platform === "win32") && (
        <MenuGroup>
          <MenuItemCheckbox checked={SpellcheckStore.enabled} onChange={SpellcheckStore.setEnabled}>
            {t`Spellcheck`}
          </MenuItemCheckbox>
          <MenuItem onClick={() => void bridge.spellcheckOpenLanguageSettings?.()}>{t`Languages…`}</MenuItem>
        </MenuGroup>
      )}
    </>
  );
});
