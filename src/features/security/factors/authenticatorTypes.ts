export const AuthenticatorType = { TOTP: 0, SMS: 1 } as const;
