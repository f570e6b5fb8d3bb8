import { msg, t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { MessagePreview } from "@/chat/messages/row/MessagePreview";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { toastReason } from "@/uikit/forms/toastFailure";
import { useForm } from "@/uikit/forms/useForm";
import { RadioGroup } from "@/uikit/inputs/RadioGroup";
import { Textarea } from "@/uikit/inputs/Textarea";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import styles from "./IARModal.module.css";
import type { ReportContext } from "./reportActions";
import { submitReport } from "./reportActions";
import { guildReportCategories, messageReportCategories, userReportCategories } from "./reportCategories";

const MAX_INFO_LENGTH = 1000;

const KINDS = {
  message: { title: msg`Report Message`, categories: messageReportCategories },
  user: { title: msg`Report User`, categories: userReportCategories },
  guild: { title: msg`Report Community`, categories: guildReportCategories },
};

/** The in-app report of a message, a user or a community. */
export const IARModal = observer(function IARModal({ context }: { context: ReportContext }) {
  const { title, categories } = KINDS[context.type];
  const close = useCloseModal();
  const form = useForm({
    initialValues: { category: "", additionalInfo: "" },
    rules: { category: (category) => !category && t`Please select a violation category` },
    async onSubmit(_, { category, additionalInfo }) {
      try {
        await submitReport(context, category, additionalInfo);
      } catch (error) {
        return toastReason(error, t`Failed to submit report. Please try again.`);
      }
      ToastStore.success(t`Report submitted successfully. Our Safety Team will review it shortly.`);
      close();
    },
  });
  return (
    <FormModal
      title={t(title)}
      description={t`Thank you for helping keep Nembra safe. Reports are reviewed by our Safety Team. False reports may result in action against your account.`}
      form={form}
      submitText={t`Submit Report`}
      submitVariant="danger-primary"
      canSubmit={form.values.category !== ""}
    >
      {context.type !== "message" ? (
        <p className={styles.name}>{context.type === "user" ? context.user.tag : context.guild.name}</p>
      ) : (
        ChannelStore.getChannel(context.message.channelId) && (
          <div inert className={styles.message}>
            <MessagePreview message={context.message} />
          </div>
        )
      )}
      <section>
        <h3 className={styles.question}>{t`Why are you reporting this?`}</h3>
        <RadioGroup
          aria-label={t`Violation category selection`}
          options={categories.map(({ value, name, desc }) => ({ value, name: t(name), desc: t(desc) }))}
          disabled={form.isSubmitting}
          {...form.control("category")}
        />
      </section>
      <Textarea
        label={t`Additional information (optional)`}
        placeholder={t`Provide any additional context that may help our Safety Team...`}
        minRows={3}
        maxRows={8}
        maxLength={MAX_INFO_LENGTH}
        showCharacterCount
        disabled={form.isSubmitting}
        {...form.field("additionalInfo")}
      />
    </FormModal>
  );
});
