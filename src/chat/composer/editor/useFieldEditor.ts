import { reaction, runInAction } from "mobx";
import { useEffect, useEffectEvent, useLayoutEffect, useRef } from "react";
import type { Id } from "@/core/wire/common";
import { useEditor } from "./Editor";

/** Returns an `Editor` for a form value. Passes trimmed markup to `onChange`, and loads a `value` changed elsewhere. */
export function useFieldEditor(
  value: string,
  onChange: (markup: string) => void,
  guildId?: Id,
  getCounted?: (markup: string) => string,
) {
  const editor = useEditor(value, guildId, getCounted);
  // The last loaded value, and its markup in the editor. They may differ, which doesn't count as an edit.
  const loaded = useRef({ value, markup: editor.markup.trim() });
  const read = useEffectEvent(() => {
    const markup = editor.markup.trim();
    return markup === loaded.current.markup ? loaded.current.value : markup;
  });
  const report = useEffectEvent(() => onChange(read()));
  useEffect(
    () =>
      reaction(
        () => editor.markup,
        () => report(),
      ),
    [editor],
  );
  useLayoutEffect(() => {
    if (value === read()) return;
    runInAction(() => {
      editor.load(value);
      loaded.current = { value, markup: editor.markup.trim() };
    });
  }, [editor, value]);
  return editor;
}
