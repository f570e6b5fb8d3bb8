import { expect, test } from "vitest";
import { renderMath } from "./renderMath";

const tex = String.raw;

test.each([
  ["a formula", tex`x = \frac{-b \pm \sqrt{b^2 - 4ac}}{2a} \neq \int_0^\infty f'(t)\,dt`],
  ["a short formula", "a'"],
  ["a formula with a macro", tex`\def\R{\mathbb{R}} f: \R^n \to \R`],
  ["a formula of twenty aligned lines", tex`\begin{aligned}${tex`a_1 &= \frac{b}{c} \\`.repeat(20)}\end{aligned}`],
  ["a formula with a mistake", tex`\frac{1}{`],
])("%s is typeset", (_, source) => {
  expect(renderMath(source)).toContain("katex");
});

test.each([
  ["a macro that multiplies the formula's length", tex`\def\a{${"x+".repeat(50)}}${tex`\a`.repeat(100)}`],
  ["an endless macro", tex`\def\a{\a}\a`],
  ["a very high rule", tex`\rule{1em}{99999em}`],
  ["a very wide rule", tex`\rule{99999em}{1em}`],
  ["a very high rule that claims no height", tex`\smash{\rule{1em}{99999em}}`],
  ["a formula with many large gaps", tex`a\\[30em]`.repeat(10)],
  ["a formula with deep nesting", `${"{".repeat(400)}x${"}".repeat(400)}`],
])("%s isn't typeset, but shown as code", (_, source) => {
  expect(renderMath(source)).toBeNull();
});
