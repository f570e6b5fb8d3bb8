import { createHash, createPublicKey, randomBytes, verify } from "node:crypto";
import * as v from "valibot";
import { Refusal } from "../http/refusal.ts";
import { isoTime } from "../ids.ts";
import { type Account, state } from "../state.ts";

const OFFERED = [-7, -257]; // ES256, RS256
const challenges = new Set<string>();

const challenge = (): string => {
  const text = randomBytes(32).toString("base64url");
  challenges.add(text);
  return text;
};

const host = () => new URL(state.origin).hostname;

export const registrationOptions = ({ user, passkeys }: Account) => ({
  challenge: challenge(),
  rp: { id: host(), name: "Nembra" },
  user: {
    id: Buffer.from(user.id).toString("base64url"),
    name: user.email ?? user.username,
    displayName: user.username,
  },
  pubKeyCredParams: OFFERED.map((alg) => ({ type: "public-key", alg })),
  excludeCredentials: passkeys.map(({ id }) => ({ type: "public-key", id })),
  authenticatorSelection: { residentKey: "required", userVerification: "preferred" },
  timeout: 60_000,
});

/** The options for a passkey prompt. Without an account, any passkey of this site is accepted. */
export const authenticationOptions = (account?: Account) => ({
  challenge: challenge(),
  rpId: host(),
  userVerification: "preferred",
  allowCredentials: account?.passkeys.map(({ id }) => ({ type: "public-key", id })) ?? [],
  timeout: 60_000,
});

const credential = <Fields extends v.ObjectEntries>(fields: Fields) =>
  v.object({ id: v.string(), response: v.object({ clientDataJSON: v.string(), ...fields }) });
const Registration = credential({ publicKey: v.string() });
const Assertion = credential({ authenticatorData: v.string(), signature: v.string() });
const ClientData = v.pipe(
  v.string(),
  v.parseJson(),
  v.object({ origin: v.pipe(v.string(), v.url()), challenge: v.string(), type: v.string() }),
);

const bytes = (text: string) => Buffer.from(text, "base64url");
const refusal = () => new Refusal(400, "INVALID_WEBAUTHN_RESPONSE", "This passkey wasn't accepted. Please try again.");

function read<Schema extends v.GenericSchema>(schema: Schema, value: unknown): v.InferOutput<Schema> {
  const result = v.safeParse(schema, value);
  if (!result.success) throw refusal();
  return result.output;
}

function readKey(publicKey: string) {
  try {
    return createPublicKey({ key: bytes(publicKey), format: "der", type: "spki" });
  } catch {
    throw refusal();
  }
}

function checkClient(clientDataJSON: string, expected: string, type: string): void {
  const data = read(ClientData, bytes(clientDataJSON).toString());
  const isOurs = new URL(data.origin).hostname === host();
  if (!challenges.delete(expected) || data.challenge !== expected || data.type !== type || !isOurs) throw refusal();
}

export function addPasskey(account: Account, value: unknown, expected: string, name: string): void {
  const answer = read(Registration, value);
  readKey(answer.response.publicKey);
  checkClient(answer.response.clientDataJSON, expected, "webauthn.create");
  const created_at = isoTime();
  account.passkeys.push({ id: answer.id, name, created_at, last_used_at: null, publicKey: answer.response.publicKey });
}

/** Verifies a passkey assertion and returns its account. */
export function verifyPasskey(value: unknown, expected: string): Account {
  const answer = read(Assertion, value);
  const { clientDataJSON, authenticatorData, signature } = answer.response;
  const account = [...state.accounts.values()].find(({ passkeys }) => passkeys.some(({ id }) => id === answer.id));
  const passkey = account?.passkeys.find(({ id }) => id === answer.id);
  if (!account || !passkey) throw refusal();
  checkClient(clientDataJSON, expected, "webauthn.get");
  const signed = Buffer.concat([bytes(authenticatorData), createHash("sha256").update(bytes(clientDataJSON)).digest()]);
  const key = readKey(passkey.publicKey);
  if (!verify("sha256", signed, key, bytes(signature))) throw refusal();
  passkey.last_used_at = isoTime();
  return account;
}
