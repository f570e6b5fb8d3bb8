import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { useMemo, useState } from "react";
import { CodeBlockRenderer } from "@/chat/markdown/CodeBlockRenderer";
import type { CodeBlockNode } from "@/chat/markdown/parser/MarkdownNode";
import { Logger } from "@/core/util/Logger";
import { Tabs } from "@/uikit/layout/Tabs";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import styles from "./DebugModal.module.css";

interface DebugTab {
  id: string;
  label: string;
  data: unknown;
  summary?: ReactNode;
}

function serialize(data: unknown): string {
  if (data == null) return t`No data available`;
  if (typeof data === "string") return data;
  try {
    return JSON.stringify(data, (_, value) => (typeof value === "bigint" ? String(value) : value), 2);
  } catch (error) {
    new Logger("DebugModal").error("Failed to stringify debug tab data:", error);
    return t`Unable to serialize data`;
  }
}

/** Raw data for developers, a tab for each value. */
export const DebugModal = observer(function DebugModal({ title, tabs }: { title: string; tabs: readonly DebugTab[] }) {
  const [selectedId, setSelectedId] = useState(tabs[0]?.id ?? "");
  const tab = tabs.find(({ id }) => id === selectedId) ?? tabs[0];
  const node = useMemo(
    (): CodeBlockNode => ({ type: "CodeBlock", language: "json", content: serialize(tab?.data) }),
    [tab],
  );
  return (
    <ModalRoot size="large">
      <ModalHeader title={title}>
        {tabs.length > 1 && (
          <Tabs
            tabs={tabs.map(({ id, label }) => ({ key: id, label }))}
            activeTab={selectedId}
            onTabChange={setSelectedId}
          />
        )}
      </ModalHeader>
      <ModalContent>
        {tab?.summary && (
          <section className={styles.summary}>
            <h4>{t`Summary`}</h4>
            {tab.summary}
          </section>
        )}
        <div className={styles.code}>
          <CodeBlockRenderer node={node} />
        </div>
      </ModalContent>
    </ModalRoot>
  );
});
