import { afterEach, expect, test } from "vitest";
import { activateLocale } from "@/core/i18n/i18n";
import { formatBinarySize, formatFileSize } from "./formatFileSize";

afterEach(() => activateLocale("en-US"));

test.each([
  ["en-US", 0, "0 B", "0 B"],
  ["en-US", 1536, "1.5 KB", "1.5 KB"],
  ["en-US", 999_999, "1000 KB", "976.6 KB"],
  ["en-US", 1_048_576, "1 MB", "1.0 MB"],
  ["de", 2_570_000, "2,6 MB", "2,5 MB"],
])("in %s, %i bytes are %s, or %s in units of 1024", async (locale, bytes, size, binarySize) => {
  await activateLocale(locale);
  expect([formatFileSize(bytes), formatBinarySize(bytes)]).toEqual([size, binarySize]);
});
