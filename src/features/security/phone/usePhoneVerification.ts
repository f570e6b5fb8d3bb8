import { t } from "@lingui/core/macro";
import { useRef, useState } from "react";
import { useForm } from "@/uikit/forms/useForm";
import { addPhoneToAccount, sendPhoneVerification, verifyPhoneCode } from "../securityRequests";
import {
  formatPhoneInput,
  getCountry,
  getCurrentCountry,
  getFullPhoneNumber,
  splitInternationalNumber,
} from "./phoneNumbers";

type Step = "phone" | "code";

export type PhoneVerification = ReturnType<typeof usePhoneVerification>;

/** Adds a number to the account in two steps: the number, then the code sent to it. */
export function usePhoneVerification(onAdded: () => void, initialStep: Step = "phone") {
  const [step, setStep] = useState(initialStep);
  const [country, setCountry] = useState(getCurrentCountry);
  // A code works only once. If adding the number then fails, a retry repeats only that request.
  const phoneToken = useRef<string>(undefined);

  const form = useForm({
    initialValues: { phoneNumber: "", code: "" },
    refusalField: step === "phone" ? "phoneNumber" : "code",
    rules: { phoneNumber: (value) => step === "phone" && value === "" && t`Phone number is required` },
    async onSubmit(_, { phoneNumber, code }) {
      const phone = getFullPhoneNumber(phoneNumber, country);
      if (step === "phone") {
        await sendPhoneVerification(phone);
        return setStep("code");
      }
      phoneToken.current ??= (await verifyPhoneCode(phone, code)).phone_token;
      await addPhoneToAccount(phoneToken.current);
      onAdded();
    },
  });

  return {
    step,
    form,
    country,
    canSubmit: step === "phone" || form.values.code !== "",
    chooseCountry(code: string) {
      setCountry(getCountry(code));
      form.setValue("phoneNumber", "");
    },
    enterNumber(input: HTMLInputElement) {
      const international = splitInternationalNumber(input.value, country);
      if (international) {
        setCountry(international.country);
        input.value = international.number;
      }
      form.setValue("phoneNumber", formatPhoneInput(input, international?.country ?? country));
    },
    goBack() {
      phoneToken.current = undefined;
      form.setValue("code", "");
      setStep("phone");
    },
  };
}
