import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { HTTPResponseError } from "@/core/http/HTTPResponseError";
import { fetchInstance } from "@/core/instance/fetchInstance";
import type { RuntimeConfigSnapshot } from "@/core/instance/RuntimeConfigStore";
import { Button } from "@/uikit/buttons/Button";
import { FormFailure } from "@/uikit/forms/FormFailure";
import { useForm } from "@/uikit/forms/useForm";
import { TextField } from "@/uikit/inputs/TextField";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { ModalFooter } from "@/uikit/modals/ModalFooter";

interface InstanceFormProps {
  onChosen: (instance: RuntimeConfigSnapshot) => void;
  onBack: () => void;
}

/** Asks for the address of another instance, and checks that one answers there. */
export const InstanceForm = observer(function InstanceForm({ onChosen, onBack }: InstanceFormProps) {
  const form = useForm({
    initialValues: { endpoint: "" },
    describe: describeInstanceError,
    async onSubmit(_, { endpoint }) {
      const instance = await fetchInstance(endpoint);
      // The user signs in through the instance's web app afterwards.
      if (!instance.webAppEndpoint) throw new Error(t`Invalid instance response: missing webapp URL.`);
      onChosen(instance);
    },
  });
  return (
    <form onSubmit={form.handleSubmit}>
      <ModalContent>
        <TextField
          {...form.field("endpoint")}
          label={t`API Endpoint`}
          footer={<Trans>Enter the API endpoint of the Nembra instance you want to connect to.</Trans>}
          placeholder="https://chat.example.com/api"
          inputMode="url"
          readOnly={form.isSubmitting}
          autoFocus
          required
        />
      </ModalContent>
      <ModalFooter>
        <FormFailure form={form} />
        <Button small variant="secondary" disabled={form.isSubmitting} onClick={onBack}>
          <Trans>Back</Trans>
        </Button>
        <Button small type="submit" disabled={form.isSubmitting || !form.values.endpoint.trim()}>
          {form.isSubmitting ? <Trans>Checking...</Trans> : <Trans>Save</Trans>}
        </Button>
      </ModalFooter>
    </form>
  );
});

function describeInstanceError(error: unknown) {
  if (error instanceof HTTPResponseError) {
    return { fields: { endpoint: t`Failed to reach instance (${{ status: error.status }})` } };
  }
  const { name, message } = error as Error;
  // A TypeError means that the typed text isn't a valid address.
  const isUnreachable = ["NetworkError", "TimeoutError", "TypeError"].includes(name);
  return { fields: { endpoint: isUnreachable ? t`Nothing answers at this address.` : message } };
}
