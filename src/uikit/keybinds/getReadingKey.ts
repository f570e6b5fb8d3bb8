const MIRRORED: Readonly<Record<string, string>> = { ArrowLeft: "ArrowRight", ArrowRight: "ArrowLeft" };

/** Swaps "ArrowLeft" and "ArrowRight" in right-to-left layouts, so that "ArrowRight" always means forward. */
export const getReadingKey = (key: string): string => (document.dir === "rtl" && MIRRORED[key]) || key;
