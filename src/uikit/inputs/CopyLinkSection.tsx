import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { Button } from "../buttons/Button";
import { copyToClipboard } from "../util/copyToClipboard";
import type { TextFieldProps } from "./TextField";
import { TextField } from "./TextField";

const COPIED_MS = 2000;

interface CopyLinkSectionProps extends Pick<TextFieldProps, "placeholder" | "footer" | "error"> {
  label: string;
  /** Empty while there is no link. */
  link: string;
  copyText?: string;
  onCopied?: (isCopied: boolean) => void;
}

/** A link to pass on, with the button that copies it. */
export const CopyLinkSection = observer(function CopyLinkSection({
  link,
  copyText,
  onCopied,
  ...field
}: CopyLinkSectionProps) {
  const [copied, setCopied] = useState<string>();
  useEffect(() => {
    if (!copied) return;
    const timer = setTimeout(() => setCopied(undefined), COPIED_MS);
    return () => clearTimeout(timer);
  }, [copied]);

  async function copy() {
    const isCopied = await copyToClipboard(link, true);
    if (isCopied) setCopied(link);
    onCopied?.(isCopied);
  }

  return (
    <TextField
      {...field}
      value={link}
      dir="ltr"
      onFocus={(event) => event.target.select()}
      rightElement={
        <Button compact fitContent disabled={!link} onClick={() => void copy()}>
          {copied === link ? t`Copied` : (copyText ?? t`Copy`)}
        </Button>
      }
    />
  );
});
