import { useEffect, useState } from "react";
import { formatDuration } from "@/core/util/formatDuration";

/** The time since a moment, as "05:12" or "1:05:12". */
export function ConnectedTimer({ since }: { since: number }) {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, []);
  return formatDuration((now - since) / 1000).padStart(5, "0");
}
