// @vitest-environment happy-dom

import { expect, test } from "vitest";
import { render } from "../testing";
import { GrowingOptions } from "./GrowingOptions";

const options = Array.from({ length: 5000 }, (_, value) => ({ value, label: `Option ${value}` }));

test.each([
  { activeIndex: undefined, last: "Option 99" },
  { activeIndex: 250, last: "Option 250" },
])(
  "of 5000 options only a few are drawn, but always up to the active one (index: $activeIndex)",
  ({ activeIndex, last }) => {
    render(
      <GrowingOptions options={options} activeIndex={activeIndex}>
        {({ value, label }) => <p key={value}>{label}</p>}
      </GrowingOptions>,
    );
    expect([...document.querySelectorAll("p")].at(-1)?.textContent).toBe(last);
  },
);
