import { Trans } from "@lingui/react/macro";
import { useEffect, useState } from "react";
import { Logger } from "@/core/util/Logger";
import { Button } from "@/uikit/buttons/Button";
import { postAuth } from "../loginRequests";
import styles from "./RegisterForm.module.css";

interface UsernameSuggestionsProps {
  displayName: string;
  onSelect: (username: string) => void;
}

const PAUSE_MS = 300;
const log = new Logger("AuthService");

/** Suggests available usernames that match the display name. */
export function UsernameSuggestions({ displayName, onSelect }: UsernameSuggestionsProps) {
  const [suggestions, setSuggestions] = useState<readonly string[]>([]);

  useEffect(() => {
    let isCurrent = true;
    const show = (names: readonly string[]) => isCurrent && setSuggestions(names);
    const timer = setTimeout(async () => {
      if (!displayName.trim()) return show([]);
      try {
        const answer = await postAuth<{ suggestions?: string[] }>("/auth/username-suggestions", {
          global_name: displayName,
        });
        show(answer.suggestions ?? []);
      } catch (error) {
        log.error("Failed to fetch username suggestions", error);
        show([]);
      }
    }, PAUSE_MS);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [displayName]);

  if (suggestions.length === 0) return null;
  return (
    <div className={styles.suggestions}>
      <Trans>Suggested usernames:</Trans>
      {suggestions.map((username, index) => (
        <Button
          key={username}
          variant="secondary"
          superCompact
          tabIndex={-1} // Tab leads from the username to the password
          className={styles.suggestion}
          style={{ animationDelay: `${50 * index}ms` }}
          onClick={() => onSelect(username)}
        >
          {username}
        </Button>
      ))}
    </div>
  );
}
