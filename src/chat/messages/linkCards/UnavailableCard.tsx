import { QuestionIcon } from "@phosphor-icons/react/dist/csr/Question";
import { Button } from "@/uikit/buttons/Button";
import { IconCircle } from "@/uikit/indicators/IconCircle";
import { EmbedCard } from "@/uikit/layout/EmbedCard";
import styles from "./linkCards.module.css";

export function UnavailableCard({ title, text, buttonText }: { title: string; text: string; buttonText: string }) {
  return (
    <EmbedCard
      icon={
        <IconCircle size={48}>
          <QuestionIcon weight="bold" />
        </IconCircle>
      }
      title={<span className={styles.danger}>{title}</span>}
      body={text}
      footer={
        <Button small fitContainer disabled>
          {buttonText}
        </Button>
      }
    />
  );
}
