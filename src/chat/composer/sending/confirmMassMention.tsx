import { t } from "@lingui/core/macro";
import { Plural, Trans } from "@lingui/react/macro";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { ConfirmModal, type ConfirmModalProps } from "@/uikit/modals/ConfirmModal";
import { useIsModalOpen } from "@/uikit/modals/ModalContext";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { PopoutStore } from "@/uikit/popouts/PopoutStore";
import type { Editor } from "../editor/Editor";
import { MentionEveryonePopout } from "./MentionEveryonePopout";
import type { MassMentionConfirmation } from "./massMention";
import { useTypingOn } from "./useTypingOn";

const KEY = "mention-everyone";

function getTitle({ mentionType, roleName }: MassMentionConfirmation): string {
  if (mentionType === "role") return t`Mention ${{ role: roleName || t`this role` }}?`;
  return mentionType === "@everyone" ? t`Mention @everyone?` : t`Mention @here?`;
}

function getDescription({ mentionType, memberCount, roleName }: MassMentionConfirmation) {
  const role = roleName || t`mentioned role`;
  if (mentionType === "role") {
    return (
      <Trans>
        This will notify{" "}
        <strong>
          <Plural value={memberCount} one="# member" other="# members" />
        </strong>{" "}
        with the <strong>{role}</strong> in this channel. Are you sure you want to do this?
      </Trans>
    );
  }
  return mentionType === "@everyone" ? (
    <Trans>
      This will notify{" "}
      <strong>
        <Plural value={memberCount} one="# member" other="# members" />
      </strong>{" "}
      in this channel. Are you sure you want to do this?
    </Trans>
  ) : (
    <Trans>
      This will notify up to{" "}
      <strong>
        <Plural value={memberCount} one="# online member" other="# online members" />
      </strong>{" "}
      in this channel. Are you sure you want to do this?
    </Trans>
  );
}

type OnType = (typed: string, before: string) => void;

function MentionEveryoneModal({ onType, ...question }: ConfirmModalProps & { onType: OnType }) {
  useTypingOn({ isOpen: useIsModalOpen(), onType });
  return <ConfirmModal {...question} primaryText={t`Continue`} primaryVariant="primary" />;
}

/** Asks above the composer's frame, or on phones in a dialog. Returns what takes the question back. */
export function confirmMassMention(
  frame: Element,
  editor: Editor,
  mention: MassMentionConfirmation,
  onConfirm: () => void,
) {
  const texts = { title: getTitle(mention), description: getDescription(mention) };
  const handleType: OnType = (typed, before) =>
    editor.replace(editor.text.length - before.length, editor.text.length, typed);
  if (MobileLayoutStore.enabled) {
    ModalStore.push(<MentionEveryoneModal {...texts} onType={handleType} onPrimary={onConfirm} />, { key: KEY });
    return () => ModalStore.pop(KEY);
  }
  PopoutStore.open({
    key: KEY,
    target: frame,
    position: "top-start",
    ariaLabel: texts.title,
    returnFocusRef: { current: frame.querySelector("textarea") },
    render: ({ onClose }) => (
      <MentionEveryonePopout
        {...texts}
        onCancel={onClose}
        onType={handleType}
        onConfirm={() => {
          // It stays on the page while it fades.
          if (!PopoutStore.isOpen(KEY)) return;
          PopoutStore.close(KEY);
          onConfirm();
        }}
      />
    ),
  });
  return () => PopoutStore.close(KEY);
}
