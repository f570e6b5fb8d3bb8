const MIRRORED: Readonly<Record<string, string>> = { ArrowLeft: "ArrowRight", ArrowRight: "ArrowLeft" };

/** The key as it is meant from left to right, where "ArrowRight" leads onward: languages that run the other way swap the two. */
export const getReadingKey = (key: string): string => (document.dir === "rtl" && MIRRORED[key]) || key;
