/** Thrown if a stored account has to sign in again. */
export class SessionExpiredError extends Error {
  override name = "SessionExpiredError";

  constructor(message = "Session expired") {
    super(message);
  }
}
