// Prints the glossary for some languages side by side: npm run glossary -- ru uk
import { readFileSync } from "node:fs";

const { style, terms } = JSON.parse(readFileSync("locales/glossary.json", "utf8"));
const languages = process.argv.slice(2);
if (languages.length === 0) throw new Error(`Which of these languages? ${Object.keys(style).join(", ")}`);
for (const language of languages) console.log(`${language}: ${style[language]}`);
for (const { term, means, ...words } of terms)
  console.log(
    `\n${term}${means ? `: ${means}` : ""}\n${languages.map((code) => `  ${code}  ${words[code]}`).join("\n")}`,
  );
