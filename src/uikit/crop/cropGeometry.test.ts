import { expect, test } from "vitest";
import { getCropAssetConfig } from "./cropAssets";
import { computeCropRegion, constrainCrop, INITIAL_CROP } from "./cropGeometry";

test.each([
  ["a large picture is scaled down", "avatar", 2000, 2000, {}, [0, 0, 2000, 2000, 1024, 1024]],
  ["a small picture isn't scaled up", "avatar", 100, 101, {}, [0, 0, 100, 101, 100, 101]],
  ["dragging stops at the picture's edge", "avatar", 400, 200, { x: 999, y: 50 }, [0, 0, 200, 200, 200, 200]],
  ["the zoom is at most 3", "avatar", 300, 300, { zoom: 9 }, [100, 100, 100, 100, 100, 100]],
  [
    "a picture that is turned by 90° and dragged down shows its left part",
    "avatar",
    400,
    200,
    { rotation: 90, y: 999 },
    [0, 0, 200, 200, 200, 200],
  ],
  ["the frame stays inside a turned picture", "splash", 1600, 320, { rotation: 270 }, [710, 0, 180, 320, 320, 180]],
  [
    "a banner can have half the usual height",
    "guild_banner",
    4096,
    4096,
    { heightRatio: 0.5 },
    [0, 1472, 4096, 1152, 2048, 576],
  ],
] as const)("%s", (_, type, width, height, wanted, expected) => {
  const config = getCropAssetConfig(type);
  const crop = constrainCrop({ width, height }, { ...INITIAL_CROP, ...wanted }, config);
  const { imageRotation, ...region } = computeCropRegion({ width, height }, crop, config);
  expect(Object.values(region)).toEqual(expected);
});
