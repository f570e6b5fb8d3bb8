import { expect, test } from "vitest";
import { apiPath, Endpoints } from "./Endpoints";
import {
  ALL_PERMISSIONS,
  DEFAULT_PERMISSIONS,
  formatPermissions,
  MFA_REQUIRED_PERMISSIONS,
  parsePermissions,
  permissionNamesToString,
} from "./Permissions";
import { compareSnowflakes, snowflakeToTimestamp, sortBySnowflakeDesc, timestampToSnowflake } from "./snowflake";

test("snowflakes and timestamps are converted into each other exactly", () => {
  const id = "1234567890123456789";
  const time = snowflakeToTimestamp(id);
  expect(time).toBe(Number(BigInt(id) >> 22n) + 1420070400000);
  expect(timestampToSnowflake(time)).toBe(String((BigInt(id) >> 22n) << 22n));
  expect([timestampToSnowflake(1420070400000), timestampToSnowflake(1420070400001)]).toEqual(["0", "4194304"]);
  for (const noId of ["", "1234567890123456", "12345678901234567a"]) expect(snowflakeToTimestamp(noId)).toBeNaN();
});

test("ids are sorted as numbers, not as text", () => {
  const ids = ["99999999999999999", "100000000000000000", "100000000000000001"].map((id) => ({ id }));
  expect(sortBySnowflakeDesc(ids)).toEqual(ids.toReversed());
  expect([compareSnowflakes("1", null), compareSnowflakes(null, undefined)]).toEqual([1, 0]);
});

test("permission sets keep their upper bits when parsed and formatted", () => {
  const masks = [ALL_PERMISSIONS, DEFAULT_PERMISSIONS, MFA_REQUIRED_PERMISSIONS].map(formatPermissions);
  expect(masks).toEqual(["15772633886359551", "8933636165185", "1101390684222"]);
  expect(formatPermissions(parsePermissions("1152921504606846976"))).toBe("1152921504606846976");
  expect([parsePermissions(undefined), parsePermissions("-1"), parsePermissions(8)]).toEqual([0n, 0n, 8n]);
  expect(permissionNamesToString(["SEND_MESSAGES", "ATTACH_FILES", "toString"])).toBe("34816");
});

test("apiPath encodes inserted values, so that they can't lead to another path", () => {
  expect(apiPath`/invites/${"a/../b?c#d"}`).toBe("/invites/a%2F..%2Fb%3Fc%23d");
  expect(Endpoints.guildMember("1")).toBe("/guilds/1/members/@me");
});
