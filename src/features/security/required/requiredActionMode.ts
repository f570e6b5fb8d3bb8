export type RequiredActionMode = "email" | "phone" | "email_or_phone";

export function getRequiredActionMode(actions: readonly string[]): RequiredActionMode {
  if (actions.some((action) => /^REQUIRE_(RE)?VERIFIED_EMAIL_OR_(RE)?VERIFIED_PHONE$/.test(action)))
    return "email_or_phone";
  return actions.some((action) => /^REQUIRE_(RE)?VERIFIED_PHONE$/.test(action)) ? "phone" : "email";
}
