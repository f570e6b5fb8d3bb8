/** The short key under which a built catalog holds the translation of a message id: its FNV-1a hash. */
export function getTranslationKey(id: string): string {
  let hash = 0x811c9dc5;
  for (let index = 0; index < id.length; index++) hash = Math.imul(hash ^ id.charCodeAt(index), 0x01000193);
  return (hash >>> 0).toString(36);
}
