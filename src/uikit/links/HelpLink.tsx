import { observer } from "mobx-react-lite";
import type { ComponentProps } from "react";
import { getHelpArticleUrl } from "@/router/helpArticles";
import styles from "./HelpLink.module.css";

/** Opens an article of the help centre in a new tab. */
export const HelpLink = observer(function HelpLink({ article, ...link }: { article: string } & ComponentProps<"a">) {
  return <a className={styles.link} {...link} href={getHelpArticleUrl(article)} target="_blank" rel="noreferrer" />;
});
