/*
 * Draws a portrait as SVG text from a seed and two gradient colours. The seed starts a random
 * sequence, and its draws choose skin, hair, shirt, haircut and glasses in that order. A change to
 * the order, or to the length of a list, therefore gives existing seeds other faces.
 */
import { createRandom } from "./scenes.ts";

const SKINS = ["#f6d3b8", "#eab98f", "#c98d62", "#9c6644", "#6f4630"];
const HAIRS = ["#2b2118", "#5a3825", "#a8642f", "#d9b45b", "#3a3f52", "#b9bcc6"];
const SHIRTS = ["#f4f1ea", "#22304a", "#f2c14e", "#1f6f6b", "#30262e"];

/** Haircuts, each as a path behind the head and one over it. */
const HAIRCUTS = [
  ["", "M72 118c-8-52 24-72 56-72s64 20 56 72c-6-20-14-32-24-38-22 10-52 12-72 8-8 8-13 18-16 30z"],
  [
    "M62 196V112c0-44 28-68 66-68s66 24 66 68v84z",
    "M72 116c0-40 22-60 56-60s56 20 56 60c-22-6-42-18-54-36-12 18-34 30-58 36z",
  ],
  [
    "M104 38a24 24 0 1 1 48 0 24 24 0 1 1-48 0z",
    "M72 116c-4-44 22-64 56-64s60 20 56 64c-10-22-28-34-56-34s-46 12-56 34z",
  ],
  [
    "M52 100a76 68 0 1 1 152 0 76 60 0 1 1-152 0z",
    "M74 104c4-32 26-48 54-48s50 16 54 48c-16-14-34-20-54-20s-38 6-54 20z",
  ],
] as const;

/** A drawn portrait on a gradient; the same seed gives the same face. */
export function drawFace(seed: number, [from, to]: readonly [string, string]): string {
  const random = createRandom(seed);
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)]!;
  const [skin, hair, shirt, [behind, over]] = [pick(SKINS), pick(HAIRS), pick(SHIRTS), pick(HAIRCUTS)];
  // Two circles of radius 16 around the eyes at 106 and 150. The last stroke goes back from 134 to
  // 122 and forms the bridge.
  const glasses = `<path d="M90 124a16 16 0 1 0 32 0 16 16 0 1 0-32 0m44 0a16 16 0 1 0 32 0 16 16 0 1 0-32 0h-12"/>`;
  // Later shapes cover earlier ones: the back hair lies under shoulders and face, the front hair
  // over the face. About a quarter of the faces wear glasses.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="512" height="512" viewBox="0 0 256 256">
    <linearGradient id="g" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>
    <path d="M0 0h256v256H0z" fill="url(#g)"/><path d="${behind}" fill="${hair}"/>
    <ellipse cx="128" cy="266" rx="92" ry="72" fill="${shirt}"/>
    <g fill="${skin}"><rect x="108" y="160" width="40" height="56" rx="20"/><ellipse cx="128" cy="122" rx="54" ry="62"/></g>
    <path d="${over}" fill="${hair}"/>
    <g fill="#2b2118"><circle cx="106" cy="124" r="6"/><circle cx="150" cy="124" r="6"/></g>
    <g fill="none" stroke="#2b2118" stroke-width="4" stroke-linecap="round">
      <path d="M112 153q16 13 32 0"/>${random() < 0.25 ? glasses : ""}</g></svg>`;
}
